import { hasInjectionContext, inject, onScopeDispose } from 'vue'
import { pageKey, type PageEvents } from './page'

/** The page that the component stands on. */
export const usePage = () => {
  const page = inject(pageKey)
  if (!page) throw new Error('This component stands on no page')
  return page
}

const useHandler =
  <Event extends keyof PageEvents>(event: Event) =>
  (handler: (payload: PageEvents[Event]) => void) => {
    const { handlers } = usePage()
    handlers[event].add(handler)
    // The page's own unload comes before its components are unmounted.
    onScopeDispose(() => handlers[event].delete(handler))
  }

/** Once, when the page is mounted. */
export const onPageLoad = useHandler('load')
/** Each time the page comes to the front, the first time included. */
export const onPageShow = useHandler('show')
/** The user is back from another page or app, where he may have changed what this one shows. */
export const onReturn = (read: () => unknown) =>
  onPageShow((reason) => void ((reason === 'returned' || reason === 'front') && read()))
/**
 * A save without an answer may have changed what the page shows. Lists and record sessions read again by themselves;
 * whoever reads otherwise does it here. The user may be in the middle of something: what he has entered or chosen stays.
 * Where there is no page, nothing happens.
 */
export const onDoubt = (read: () => unknown) => {
  if (hasInjectionContext() && inject(pageKey, undefined)) onPageShow((reason) => void (reason === 'unsure' && read()))
}
/** Each time the page is covered or the app leaves the front. */
export const onPageHide = useHandler('hide')
/** Once, when the page closes, before the page below shows. */
export const onPageUnload = useHandler('unload')
/** The page's scroll offset in px, at most once a frame. */
export const onPageScroll = useHandler('scroll')
/** The user has pulled the page down; `stopPullDown` takes the indicator away. */
export const onPullDown = useHandler('pullDown')

/** Asked when Back would leave the page: answer true to stay. `beforeOverlays` asks before open overlays close. */
export const onBackPress = (back: () => boolean | undefined, { beforeOverlays = false } = {}) => {
  const { backHandlers } = usePage()
  const mine = { back, beforeOverlays }
  backHandlers.push(mine)
  onScopeDispose(() => backHandlers.splice(backHandlers.indexOf(mine), 1))
}
