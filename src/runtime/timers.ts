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

/** One timer, whose next start takes the place of the one before. It ends with the component, too. */
export const useSingleTimer = () => {
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(timer)
  onScopeDispose(stop)
  return {
    after(ms: number, work: () => void) {
      stop()
      timer = setTimeout(work, ms)
    },
    stop,
  }
}
