import { leavePage, pages, type Query } from '@/runtime/pages'
import { storage } from '@/runtime/storage'

/** The app runs in a frame of the host's web client. */
export const isInHost = () => storage.get('is-from-kingdee') === 'yes'

/** The host's page that holds the frame; empty outside the host. */
export const hostPageId = () => storage.get<string>('kingdee-page-id') ?? ''

/** Asks the host to close its page. The message holds nothing that another origin must not read. */
export const closePageFromKingdee = (pageId: string) =>
  parent.postMessage({ pageId, type: 'invokeCustomEvent', content: { methodName: 'closeWindow' } }, '*')

/**
 * The arrow of a page that the host's web client may have opened. As the first page in the host's frame it has nothing
 * to go back to, and asks the host to go back.
 */
export const leaveHostedPage = ({ routeSource }: Query) => {
  if (routeSource !== 'webview' || pages.length > 1 || parent === window) return void leavePage()
  parent.postMessage({ action: 'navigateBack', params: {} }, '*')
}

interface HostPage {
  forceRefreshPageData?: unknown
  proxy?: HostPage
}

/** A window of another origin tells nothing of itself. */
const refresherIn = (host: Window | null) => {
  try {
    const page = host as HostPage | null
    return [page?.proxy, page].find((each) => typeof each?.forceRefreshPageData === 'function')
  } catch {
    return undefined
  }
}

/** Asks the host's page to read its data again, where it can be reached. */
export const refreshHost = () => {
  const page = (refresherIn(top) ?? refresherIn(parent)) as { forceRefreshPageData: () => void } | undefined
  page?.forceRefreshPageData()
}
