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

/** Thrown by an operation that says no; its envelope is the answer. */
export class Refusal extends Error {
  readonly envelope: Envelope

  constructor(message: string, more: Partial<Envelope> = {}) {
    super(message)
    this.envelope = failed(message, more)
  }
}

/** The app has asked for a form or a field that the sandbox lacks: a refusal that makes a walk fail. */
export class Unknown extends Refusal {}
