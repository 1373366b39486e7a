export type Json = Record<string, unknown>

/** Whether what came from outside has members to read: it is neither null, nor a list, nor a plain value. */
export const isRecord = (value: unknown): value is Json =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
