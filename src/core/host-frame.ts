import { storage } from '@/runtime/storage'

/** The app runs in a frame of the host's web client. */
export const isInHost = () => storage.get('is-from-kingdee') === 'yes'

/** The host's page that holds the frame; empty outside the host. */
export const hostPageId = () => storage.get<string>('kingdee-page-id') ?? ''

/** Asks the host to close its page. The message holds nothing that another origin must not read. */
export const closePageFromKingdee = (pageId: string) =>
  parent.postMessage({ pageId, type: 'invokeCustomEvent', content: { methodName: 'closeWindow' } }, '*')
