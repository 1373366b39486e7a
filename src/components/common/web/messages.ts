import { isKnownAddress } from '@/core/web-address'
import { isRecord } from '@/domain/json'

type Params = Readonly<Record<string, unknown>>

/** What a page may ask for, by the names it uses; a web view does only what its list holds. */
export type PageActions = Readonly<Record<string, (params: Params) => unknown>>

export interface WebPageMessage {
  action: string
  command: string
  params: Params
  /** The page's own mark for the answer. */
  key: unknown
}

/** A message as a page has posted it, alone or as the first of a list; whatever else it posts is none. */
export const readMessage = (data: unknown): WebPageMessage | undefined => {
  const message: unknown = Array.isArray(data) ? data[0] : data
  if (!isRecord(message)) return undefined
  const { action, command, params, key } = message
  if (typeof action !== 'string' && typeof command !== 'string') return undefined
  return { action: String(action ?? ''), command: String(command ?? ''), params: isRecord(params) ? params : {}, key }
}

/** Whether a message was posted by the page in a frame, and that page may be listened to. */
export const isHeard = (
  frame: Window | null | undefined,
  { source, origin }: Pick<MessageEvent, 'source' | 'origin'>,
) => !!source && source === frame && isKnownAddress(origin)
