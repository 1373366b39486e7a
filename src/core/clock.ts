import { userZone } from './zone'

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
  const fields = serverForm.exec(value ?? '')?.slice(1).map((field) => Number(field ?? 0))
  if (!fields) return undefined
  const [year = 0, month = 0, day, hour, minute, second] = fields
  return new Date(Date.UTC(year, month - 1, day, hour, minute, second))
}

/** Calendar days from one date to the other, whatever the hours. */
export const dayStep = (from: WallClock, to: WallClock) =>
  Math.floor(to.getTime() / 86_400_000) - Math.floor(from.getTime() / 86_400_000)

const offsetFormat = (timeZone: string) => new Intl.DateTimeFormat('en-US', { timeZone, timeZoneName: 'longOffset' })

// Making a format takes far longer than using it, and lists ask for every row.
let known: { zone: string; format: Intl.DateTimeFormat } | undefined

const formatOfZone = () => {
  const zone = userZone()
  if (known?.zone !== zone) {
    try {
      known = { zone, format: offsetFormat(zone) }
    } catch {
      // A zone that this device has never heard of must not take every list with it.
      known = { zone, format: offsetFormat('Asia/Shanghai') }
    }
  }
  return known.format
}

/** How far the user's clocks are ahead of universal time at an instant, in milliseconds. */
const offsetAt = (instant: number) => {
  const [, sign, hours, minutes] = /GMT([+-])(\d+):(\d+)/.exec(formatOfZone().format(instant)) ?? []
  return (sign === '-' ? -1 : 1) * (Number(hours ?? 0) * 60 + Number(minutes ?? 0)) * 60_000
}

/** What the user's clocks show at an instant. */
export const clockAt = (instant: number): WallClock => new Date(instant + offsetAt(instant))

/** What the user's clocks show now. */
export const userClock = (): WallClock => clockAt(Date.now())

/** The instant at which the user's clocks show a server time, comparable with Date.now(); NaN for no date. */
export const serverInstant = (value: string | null | undefined): number => {
  const clock = wallClock(value)?.getTime()
  if (clock === undefined) return NaN
  return clock - offsetAt(clock - offsetAt(clock))
}
