import { onScopeDispose } from 'vue'

/** Timers that end with the component, and so with the page, that starts them. */
export const useTimers = () => {
  const running = new Set<ReturnType<typeof setTimeout>>()
  const stop = (timer: ReturnType<typeof setTimeout> | undefined) => {
    if (timer === undefined) return
    clearTimeout(timer)
    running.delete(timer)
  }
  onScopeDispose(() => running.forEach(stop))
  return {
    after(ms: number, work: () => void) {
      const timer = setTimeout(() => {
        running.delete(timer)
        work()
      }, ms)
      running.add(timer)
      return timer
    },
    every(ms: number, work: () => void) {
      const timer = setInterval(work, ms)
      running.add(timer)
      return timer
    },
    stop,
  }
}

/** One timer, whose next start takes the place of the one before. After the end of the component it starts no more. */
export const useSingleTimer = () => {
  let timer: ReturnType<typeof setTimeout> | undefined
  let ended = false
  const stop = () => clearTimeout(timer)
  onScopeDispose(() => {
    ended = true
    stop()
  })
  return {
    after(ms: number, work: () => void) {
      stop()
      if (!ended) timer = setTimeout(work, ms)
    },
    stop,
  }
}
