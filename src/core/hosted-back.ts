import { leavePage, pages, type Query } from '@/runtime/pages'

/**
 * The arrow of a page that the host's web client may have opened. As the first page in the host's frame it has nothing
 * to go back to, and asks the host to go back.
 */
export const leaveHostedPage = ({ routeSource }: Query) => {
  if (routeSource !== 'webview' || pages.length > 1 || parent === window) return void leavePage()
  // The message holds nothing that another origin must not read.
  parent.postMessage({ action: 'navigateBack', params: {} }, '*')
}
