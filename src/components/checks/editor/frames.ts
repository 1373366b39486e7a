import { effect, shallowRef, watch, type WatchSource } from 'vue'

/**
 * All that follows from one answer is too much for one frame of a slow phone. The tap's own frame shows the answer; the
 * rest is drawn piece by piece in the frames after it. Only the screen waits: what is saved never does.
 */
const waiting = new Set<() => void>()

const afterPaint = () =>
  requestAnimationFrame(() =>
    setTimeout(() => {
      const [work] = waiting
      waiting.delete(work!)
      if (waiting.size) afterPaint()
      work!()
    }),
  )

const inOwnFrame = (work: () => void) => {
  if (!waiting.size) afterPaint()
  waiting.add(work)
}

/** Like `computed`, but recomputed in an animation frame of its own; at once only when `atOnce` changes. */
export const useTrailing = <Value>(source: () => Value, atOnce: WatchSource) => {
  const shown = shallowRef<Value>(undefined as Value)
  const catchUp: () => void = effect(() => (shown.value = source()), { scheduler: () => inOwnFrame(catchUp) })
  watch(atOnce, () => catchUp())
  return shown
}

/** How many of its `parts` something shows: one more in each frame as it opens, all if it starts open. */
export const useUnfolding = (isOpen: () => boolean, parts: number) => {
  const shown = shallowRef(isOpen() ? parts : 0)
  const step = () => {
    shown.value = isOpen() ? Math.min(shown.value + 1, parts) : 0
    if (shown.value && shown.value < parts) inOwnFrame(step)
  }
  watch(isOpen, () => inOwnFrame(step))
  return shown
}
