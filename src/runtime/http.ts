/** The transport under the request client and the direct calls to the login servers. */

export interface HttpCall {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'
  query?: object
  /** Sent as JSON; form data and form fields go as they are. */
  body?: unknown
  headers?: Record<string, string>
  timeout?: number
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
      Array.isArray(value) ? value.map((item: unknown): [string, unknown] => [`${key}[]`, item]) : [[key, value] as const],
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

export const request = async (address: string, call: HttpCall = {}): Promise<HttpAnswer> => {
  const { method = 'GET', query, body, headers = {}, timeout = defaultTimeout } = call
  const form = body instanceof FormData || body instanceof URLSearchParams
  const abort = new AbortController()
  let timedOut = false
  const timer = setTimeout(() => {
    timedOut = true
    abort.abort()
  }, timeout)
  try {
    const answer = await fetch(withQuery(address, query), {
      method,
      headers: body === undefined || form ? headers : { 'Content-Type': 'application/json', ...headers },
      body: body === undefined || form ? body : JSON.stringify(body),
      signal: abort.signal,
    })
    return { status: answer.status, body: parsed(await answer.text()) }
  } catch {
    throw new NoAnswer(timedOut)
  } finally {
    clearTimeout(timer)
  }
}
