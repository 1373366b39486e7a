import { wallClock, type WallClock } from '@/domain/wall-clock'
import { userZone } from './zone'

export { wallClock, type WallClock }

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
