import { inject, onScopeDispose, provide, shallowReactive, shallowRef, type InjectionKey, type ShallowRef } from 'vue'

/** Something open on top of a page: a sheet, a prompt, a menu. Back goes to the newest one first. */
export interface Overlay {
  back(): void
  /** The page behind it still scrolls. */
  leavesPageInUse?: boolean
}

/** Where overlays stand: every page is such a layer, and the app has one above all pages. */
export interface Layer {
  /** The popup stack, newest last. Entries leave by identity. */
  overlays: Overlay[]
  /** The element that overlays are drawn into. */
  root: ShallowRef<HTMLElement | undefined>
}

export const createLayer = (): Layer => ({ overlays: shallowReactive([]), root: shallowRef() })

export const layerKey: InjectionKey<Layer> = Symbol('layer')
export const appLayer = createLayer()

/** The overlay that the component stands in. */
export const overlayKey: InjectionKey<Overlay | undefined> = Symbol('overlay')

/** The layer of the enclosing page, or the app's own for what stands in no page. */
export const useLayer = () => inject(layerKey, appLayer)

/** An overlay's place on the popup stack; it leaves with the component at the latest. */
export const useOverlay = (overlay: Overlay) => {
  const layer = useLayer()
  provide(overlayKey, overlay)
  const leave = () => {
    const at = layer.overlays.indexOf(overlay)
    if (at >= 0) layer.overlays.splice(at, 1)
  }
  const enter = () => {
    leave()
    layer.overlays.push(overlay)
  }
  onScopeDispose(leave)
  return { layer, enter, leave }
}
