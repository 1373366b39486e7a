import {
  computed,
  inject,
  nextTick,
  onScopeDispose,
  provide,
  shallowReactive,
  shallowRef,
  type InjectionKey,
  type ShallowRef,
} from 'vue'

/** Something open on top of a page: a sheet, a prompt, a menu. Back goes to the newest one first. */
export interface Overlay {
  back(): void
  /** The page behind it still scrolls and takes taps and keys, or its bars do. */
  leavesInUse?: 'page' | 'bars'
  /** It has only just opened, and shows nothing yet. */
  appearing?: boolean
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

/** Whether something else has the screen to itself: what lies behind it is then `inert`. */
export const isBehind = (overlays: readonly Overlay[]) => overlays.some(({ leavesInUse }) => !leavesInUse)

/** Where the focus is about to return to: what opens in this moment gives it back there, too. */
let returning: Element | null | undefined

/** Puts an overlay on top of a layer. The answer takes it away, gives the focus back, and tells whether it still lay there. */
export const layOver = (layer: Layer, overlay: Overlay) => {
  const before = returning ?? document.activeElement
  const ringed = before?.matches(':focus-visible')
  layer.overlays.push(overlay)
  return () => {
    const at = layer.overlays.indexOf(overlay)
    if (at < 0) return false
    layer.overlays.splice(at, 1)
    returning = before
    void nextTick(() => {
      returning = undefined
      if (!document.querySelector(':focus:not([inert], [inert] *)'))
        (before as HTMLElement | null)?.focus({ preventScroll: true, focusVisible: ringed })
    })
    return true
  }
}

/** An overlay's place on the popup stack; it leaves with the component at the latest. */
export const useOverlay = (overlay: Overlay) => {
  const layer = useLayer()
  provide(overlayKey, overlay)
  let leave = () => false
  const enter = () => {
    leave()
    leave = layOver(layer, overlay)
  }
  onScopeDispose(() => leave())
  /** It has closed, or another one lies over it. */
  const behind = computed(() => {
    const at = layer.overlays.indexOf(overlay)
    return at < 0 || isBehind(layer.overlays.slice(at + 1))
  })
  return { layer, enter, leave: () => leave(), behind }
}
