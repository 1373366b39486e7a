import { onMounted, shallowRef, watch, type ShallowRef } from 'vue'

interface Host {
  open: () => void
  close: () => void
}

/** Opens an overlay while there is something to show, and keeps that on it until it has gone from the screen. */
export const useShownOverlay = <Shown>(source: () => Shown | undefined, host: Readonly<ShallowRef<Host | null>>) => {
  const shown = shallowRef(source())
  const follow = () => {
    const next = source()
    if (next) {
      shown.value = next
      host.value?.open()
    } else {
      host.value?.close()
    }
  }
  onMounted(follow)
  watch(source, follow, { flush: 'post' })
  return shown
}
