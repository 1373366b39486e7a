import type { Language } from './data/values'

/** What every operation answers with. */
export interface Envelope {
  success: boolean
  errorCode: string
  message: string
  error_code?: number
  error_desc?: string
  data?: unknown
}

export const done = (data: unknown = null): Envelope => ({ success: true, errorCode: 'success', message: '', data })

export const failed = (message: string, more: Partial<Envelope> = {}): Envelope => ({
  success: false,
  errorCode: 'fail',
  message,
  ...more,
})

export const expired = (): Envelope => failed('登录已失效', { error_code: 1 })

/** Thrown by an operation that says no; the envelope in the user's language is the answer. */
export class Refusal extends Error {
  readonly envelopes: Record<Language, Envelope>

  constructor(zh: string, en: string, more: Partial<Envelope> = {}) {
    super(zh)
    this.envelopes = { zh_CN: failed(zh, more), en_US: failed(en, more) }
  }
}

/** The app has asked for a form or a field that the sandbox lacks: a refusal that makes a walk fail. */
export class Unknown extends Refusal {}
