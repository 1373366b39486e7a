import { onScopeDispose, readonly, shallowRef } from 'vue'

/** How much of the app's lower end the soft keyboard covers, in px; 0 where the browser makes the window smaller. */
export const useKeyboardHeight = () => {
  const height = shallowRef(0)
  const viewport = window.visualViewport
  // Pinch zoom makes the visual viewport smaller, too.
  const measure = () =>
    (height.value = viewport ? Math.max(0, Math.round(window.innerHeight - viewport.height * viewport.scale)) : 0)
  viewport?.addEventListener('resize', measure)
  onScopeDispose(() => viewport?.removeEventListener('resize', measure))
  return readonly(height)
}
