/**
 * Server times are wall-clock texts. Here they become dates whose universal fields (getUTC…) are the text's own, so
 * that neither the zone of the device nor an hour that its clocks skip can change what is shown.
 */
export type WallClock = Date

const serverForm = /^\s*(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[ T]+(\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)?/

/** A server text, or a date object by the clock of the device; undefined for anything that is no date. */
export const wallClock = (value: string | Date | null | undefined): WallClock | undefined => {
  if (value instanceof Date) {
    return Number.isNaN(value.getTime()) ? undefined : new Date(value.getTime() - value.getTimezoneOffset() * 60_000)
  }
  const fields = serverForm
    .exec(value ?? '')
    ?.slice(1)
    .map((field) => Number(field ?? 0))
  if (!fields) return undefined
  const [year = 0, month = 0, day, hour, minute, second] = fields
  return new Date(Date.UTC(year, month - 1, day, hour, minute, second))
}
