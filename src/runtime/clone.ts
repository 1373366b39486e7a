const isRecord = (value: unknown): value is Record<string, unknown> => {
  if (typeof value !== 'object' || value === null) return false
  const prototype: unknown = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

/** An independent copy of records and lists at every depth, also out of Vue's proxies; anything else stays itself. */
export const deepClone = <T>(value: T): T => {
  if (Array.isArray(value)) return value.map((item: unknown) => deepClone(item)) as T
  if (isRecord(value)) {
    return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, deepClone(item)])) as T
  }
  return value
}
