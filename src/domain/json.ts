export type Json = Record<string, unknown>

/** Whether what came from outside has members to read: it is neither null, nor a list, nor a plain value. */
export const isRecord = (value: unknown): value is Json =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** A record that travels whole in a page's query; undefined where the text is none. */
export const handedRecord = <Handed>(text: string | undefined) => {
  try {
    const record: unknown = JSON.parse(text ?? '')
    return isRecord(record) ? (record as Handed) : undefined
  } catch {
    return undefined
  }
}
