import { nextTick } from 'vue'
import { emit, usePage, type Page } from './pages'

const frame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))

const eased = (done: number) => (done < 0.5 ? 2 * done * done : 1 - 2 * (1 - done) ** 2)

const targetTop = (page: Page, target: number | string | Element) => {
  const scroller = page.scroller.value
  if (!scroller || typeof target === 'number') return target as number
  const element = typeof target === 'string' ? scroller.querySelector(target) : target
  if (!element) return scroller.scrollTop
  return scroller.scrollTop + element.getBoundingClientRect().top - scroller.getBoundingClientRect().top
}

/** Shows the pull-to-refresh indicator and starts the page's refresh; without one nobody would take it away. */
export const startPullDown = (page: Page) => {
  if (page.pullDown.turning || !page.handlers.pullDown.size) return
  page.pullDown.turning = true
  emit(page, 'pullDown', undefined)
}

/** Reads and moves the scroll position of the page that the calling component stands on. */
export const usePageScroll = () => {
  const page = usePage()
  return {
    offset: () => page.scroller.value?.scrollTop ?? 0,

    /** Moves to an offset in px or to an element, over `ms`; resolves when it is there. */
    async scrollTo(target: number | string | Element, ms = 300) {
      await nextTick()
      const scroller = page.scroller.value
      if (!scroller) return
      const from = scroller.scrollTop
      const way = Math.max(0, Math.min(targetTop(page, target), scroller.scrollHeight - scroller.clientHeight)) - from
      const start = performance.now()
      for (let done = ms > 0 ? 0 : 1; done < 1 && way !== 0;) {
        done = Math.min(1, Math.max(0, (await frame()) - start) / ms)
        scroller.scrollTop = from + way * eased(done)
      }
      scroller.scrollTop = from + way
    },

    /** Where an element stands on the page once the present changes are drawn; px from the page's top left corner. */
    async measure(target: string | Element) {
      await nextTick()
      const scroller = page.scroller.value
      const element = typeof target === 'string' ? scroller?.querySelector(target) : target
      if (!scroller || !element) return undefined
      const place = element.getBoundingClientRect()
      const origin = scroller.getBoundingClientRect()
      return { top: place.top - origin.top, left: place.left - origin.left, width: place.width, height: place.height }
    },

    stopPullDown: () => void (page.pullDown.turning = false),
    enablePullDown: (enabled: boolean) => void (page.pullDown.enabled = enabled),
  }
}
