/**
 * The transport under the request client and the direct calls to the login servers. In the shell `fetch` is native
 * HTTP, which needs no CORS headers from the server.
 */
import { shell } from './device/shell'

export interface HttpCall {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'
  query?: object
  /** Sent as JSON; form data and form fields go as they are. */
  body?: unknown
  headers?: Record<string, string>
  timeout?: number
  /** Upload progress, from 0 to 1. With it the time-out starts anew whenever bytes move. */
  onSent?: (share: number) => void
  /** Aborts the call, which then fails as by a time-out. */
  signal?: AbortSignal
}

/** Any answer of a server, whatever its status. */
export interface HttpAnswer {
  status: number
  /** The parsed JSON, else the text; '' for an empty body. */
  body: unknown
}

/** No answer came: no connection, or the time ran out. */
export class NoAnswer extends Error {
  constructor(readonly timedOut: boolean) {
    super(timedOut ? 'timeout' : 'no connection')
  }
}

const defaultTimeout = 60_000

export const isFullAddress = (address: string) => /^https?:\/\//i.test(address)

/** Base and path with exactly one "/" between them; a full address stands for itself. */
export const joinAddress = (base: string, path: string) =>
  isFullAddress(path) ? path : `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`

const encode = (text: string) =>
  encodeURIComponent(text)
    .replace(/%(3A|24|2C|5B|5D)/g, (code) => decodeURIComponent(code))
    .replace(/%20/g, '+')

const valueText = (value: unknown) =>
  value instanceof Date ? value.toISOString() : typeof value === 'object' ? JSON.stringify(value) : String(value)

/** The query as servers read it: null and undefined left out, a list as repeated "key[]". */
export const queryText = (query: object) =>
  Object.entries(query)
    .flatMap(([key, value]: [string, unknown]) =>
      Array.isArray(value)
        ? value.map((item: unknown): [string, unknown] => [`${key}[]`, item])
        : [[key, value] as const],
    )
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([key, value]) => `${encode(key)}=${encode(valueText(value))}`)
    .join('&')

export const withQuery = (address: string, query: object = {}) => {
  const text = queryText(query)
  return text ? `${address}${address.includes('?') ? '&' : '?'}${text}` : address
}

const parsed = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

interface Sending {
  method: string
  body?: BodyInit
  headers: Record<string, string>
}

const fetched = async (address: string, call: Sending, timeout: number, signal?: AbortSignal): Promise<HttpAnswer> => {
  const abort = new AbortController()
  let timedOut = false
  const giveUp = () => {
    timedOut = true
    abort.abort()
  }
  const timer = setTimeout(giveUp, timeout)
  signal?.addEventListener('abort', giveUp)
  try {
    // With the HTTP cache, a browser queues a request behind an identical one that still hangs: a retry would not help.
    const asked = fetch(address, { ...call, cache: 'no-store', signal: abort.signal })
    // Native HTTP ignores the signal.
    const answer = await Promise.race([asked, new Promise<never>((_, reject) => (abort.signal.onabort = reject))])
    return { status: answer.status, body: parsed(await answer.text()) }
  } catch {
    throw new NoAnswer(timedOut)
  } finally {
    clearTimeout(timer)
  }
}

/** How many bytes of a body may be in the device's send buffer, reported as sent, and the slowest line that must do. */
const buffer = 4_000_000
const bytesPerMs = 16

/** `fetch` has no upload progress; XMLHttpRequest has. */
const sent = (address: string, call: Sending, timeout: number, onSent: (share: number) => void) =>
  new Promise<HttpAnswer>((resolve, reject) => {
    const http = new XMLHttpRequest()
    let timer: ReturnType<typeof setTimeout>
    const wait = (ms: number) => {
      clearTimeout(timer)
      timer = setTimeout(() => http.abort(), ms)
    }
    const lost = (timedOut: boolean) => () => reject(new NoAnswer(timedOut))

    http.open(call.method, address)
    Object.entries(call.headers).forEach(([name, value]) => http.setRequestHeader(name, value))
    http.upload.onprogress = ({ loaded, total }) => {
      wait(timeout + Math.min(total, buffer) / bytesPerMs)
      onSent(total ? loaded / total : 1)
    }
    http.onload = () => resolve({ status: http.status, body: parsed(http.responseText) })
    http.onerror = lost(false)
    http.onabort = lost(true)
    http.onloadend = () => clearTimeout(timer)
    http.send(call.body as XMLHttpRequestBodyInit | undefined)
    wait(timeout)
  })

const sizeOf = (body: unknown) =>
  (body instanceof FormData ? [...body.values()] : [String(body)]).reduce(
    (sum, part) => sum + (typeof part === 'string' ? part.length : part.size),
    0,
  )

export const request = (address: string, call: HttpCall = {}): Promise<HttpAnswer> => {
  const { method = 'GET', query, body, headers = {}, timeout = defaultTimeout, onSent, signal } = call
  const asItIs = body === undefined || body instanceof FormData || body instanceof URLSearchParams
  const sending = {
    method,
    headers: asItIs ? headers : { 'Content-Type': 'application/json', ...headers },
    body: asItIs ? body : JSON.stringify(body),
  }
  const target = withQuery(address, query)
  // Native HTTP has no upload progress either: the time-out allows for the slowest line.
  if (onSent && shell) return fetched(target, sending, timeout + sizeOf(sending.body) / bytesPerMs)
  return onSent ? sent(target, sending, timeout, onSent) : fetched(target, sending, timeout, signal)
}
