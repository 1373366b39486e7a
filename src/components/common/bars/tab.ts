import { inject, watch, type InjectionKey } from 'vue'
import { onPullDown, onReturn } from '@/runtime/pages'
import { usePageScroll } from '@/runtime/scrolling'

export const tabKey: InjectionKey<() => boolean> = Symbol('tab')

interface TabReading {
  /** Never rejects. */
  reload(): Promise<unknown> | undefined
  /** Its latest load has failed: it tries again when it is next shown. */
  failing(): boolean | undefined
  /** The indicator of a pull turns until the answer is there. */
  holdsPull?: boolean
  /** The pages that open from here change what it shows: it is read again after a return, as soon as it is in sight. */
  followsReturns?: boolean
  /** Another tab has taken its place. */
  onLeave?(): unknown
}

/** For what stands in a tab of `TabHost`: only the tab in sight is read again when the page is pulled. */
export const useTab = ({ reload, failing, holdsPull, followsReturns, onLeave }: TabReading) => {
  const isActive = inject(tabKey)!
  const { stopPullDown } = usePageScroll()
  let outdated = false

  const read = () => {
    outdated = false
    return reload()
  }

  onPullDown(async () => {
    if (!isActive()) return
    const reading = read()
    if (holdsPull) await reading
    stopPullDown()
  })

  onReturn(() => {
    if (!followsReturns) return
    if (isActive()) void read()
    else outdated = true
  })

  watch(isActive, (active) => {
    if (!active) onLeave?.()
    else if (outdated || failing()) void read()
  })
}
