import { leavePage, pages, type Query } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { decoded } from './utils'

/**
 * All that the app says to the host's web client, and all that it reads there. Outside a frame, or in a cross-origin
 * one, all of that is undefined; nothing here throws.
 */

interface HostFunctions {
  openExtWebviewModal: (address: string, title: string) => void
  forceRefreshPageData: () => void
}

type HostWindow = Partial<HostFunctions> & { proxy?: Partial<HostFunctions> }

const reach = <Value>(read: () => Value) => {
  try {
    return parent === window ? undefined : read()
  } catch {
    return undefined
  }
}

/** Calls a function of the host on the first window that has it. False when none has, or when it failed. */
const call = <Name extends keyof HostFunctions>(name: Name, ...values: Parameters<HostFunctions[Name]>) => {
  const holder = [top, parent, window]
    .flatMap((each) => reach(() => [(each as HostWindow).proxy, each as HostWindow]) ?? [])
    .find((each) => reach(() => typeof each?.[name] === 'function'))
  if (!holder) return false
  const called = reach(() => {
    Reflect.apply(holder[name]!, holder, values)
    return true
  })
  return !!called
}

/** The messages hold nothing that another origin must not read. */
const post = (message: object) => void reach(() => parent.postMessage(message, '*'))

const stored = (key: string) => reach(() => parent.localStorage.getItem(key)) ?? ''

/** Where the host's user is signed in, and with what; undefined when he is not. */
export const hostLogin = () => {
  const [address, token] = [decoded(stored('api-url')), stored('current-access-token')]
  return address && token ? { address, token } : undefined
}

/** Notes that the app runs in the host. The page id is read now: the host's next frame writes its own there. */
export const joinHost = (pageId?: string) => {
  void storage.set('is-from-kingdee', 'yes')
  void storage.set('kingdee-page-id', pageId || stored('kingdee-page-id'))
}

/** The app runs in a frame of the host's web client. */
export const isInHost = () => storage.get('is-from-kingdee') === 'yes'

/** The host's page that holds the frame; empty outside the host. */
export const hostPageId = () => (isInHost() && storage.get<string>('kingdee-page-id')) || ''

/** Asks the host to close its page. */
export const closeHostPage = (pageId: string) =>
  post({ pageId, type: 'invokeCustomEvent', content: { methodName: 'closeWindow' } })

/**
 * The arrow or the cross of a page. The first page in a frame has nothing to go back to: it asks the web view that
 * shows it to go back, as hosted pages ask ours, or the host to close.
 */
export const leaveHostedPage = ({ routeSource }: Query = pages.at(-1)?.query ?? {}) => {
  if (leavePage()) return
  if (routeSource === 'webview' || routeSource === 'appraisal') post({ action: 'goBack', params: {} })
  else if (hostPageId()) closeHostPage(hostPageId())
}

/** Asks the host's page to read its data again. */
export const refreshHost = () => void call('forceRefreshPageData')

/** Shows a form of the host in its modal web view, which has an exit of its own; without one, in a new window. */
export const openHostForm = (address: string, title: string) => {
  if (!call('openExtWebviewModal', `${address}&hideExitBtn=true`, title)) open(address, '_blank', 'noopener')
}
