import type { HttpBindings } from '@hono/node-server'
import type { Context, MiddlewareHandler } from 'hono'
import { inLanguage } from './data/texts'
import type { Language } from './data/values'

export interface Env {
  Bindings: HttpBindings
  Variables: {
    /** Scheme and host that the caller used. */
    origin: string
    /** The query, with a body's members over it. */
    sent: Record<string, unknown>
  }
}

export const textOf = (value: unknown) => (typeof value === 'string' ? value : value == null ? '' : String(value))

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const originOf = (c: Context<Env>) => {
  const url = new URL(c.req.url)
  return `${c.req.header('x-forwarded-proto') ?? url.protocol.slice(0, -1)}://${c.req.header('host') ?? url.host}`
}

/** The body by its content type: a record for JSON or form fields, a text for anything else. */
export const bodyOf = async (c: Context<Env>): Promise<unknown> => {
  if (c.req.method === 'GET' || c.req.method === 'HEAD') return null
  const kind = c.req.header('content-type') ?? ''
  if (/multipart\/form-data|x-www-form-urlencoded/.test(kind)) return c.req.parseBody()
  const text = await c.req.text()
  try {
    return text ? JSON.parse(text) : null
  } catch {
    return text
  }
}

/** A repeated key has the list of its values. */
export const queryOf = (c: Context<Env>) =>
  Object.fromEntries(
    Object.entries(c.req.queries()).map(([key, values]) => [key, values.length > 1 ? values : values[0]!]),
  )

/** The language of who has not signed in yet: that of the login page where it tells, or else the browser's. */
export const languageOf = (c: Context<Env>): Language => {
  const told = textOf(c.get('sent').language) || (c.req.header('accept-language') ?? '')
  return /^(zh|\*|$)/i.test(told) ? 'zh_CN' : 'en_US'
}

/** Answers in that language. */
export const translated: MiddlewareHandler<Env> = async (c, next) => {
  await next()
  c.res = c.json(inLanguage(await c.res.json(), languageOf(c)))
}

export const sentOf = (query: object, body: unknown) => ({ ...query, ...(isRecord(body) ? body : {}) })
