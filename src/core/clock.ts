import { wallClock, type WallClock } from '@/domain/wall-clock'
import { presentMoment } from '@/runtime/ticker'
import { userZone } from './zone'

export { wallClock, type WallClock }

/** Calendar days from one date to the other, whatever the hours. */
export const dayStep = (from: WallClock, to: WallClock) =>
  Math.floor(to.getTime() / 86_400_000) - Math.floor(from.getTime() / 86_400_000)

const clockFormat = (timeZone: string) =>
  new Intl.DateTimeFormat('en-US', {
    timeZone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  })

// Making a format takes far longer than using it, and lists ask for every row.
let known: { zone: string; format: Intl.DateTimeFormat } | undefined

const formatOfZone = () => {
  const zone = userZone()
  if (known?.zone !== zone) {
    try {
      known = { zone, format: clockFormat(zone) }
    } catch {
      // A zone that this device doesn't know must not break every list.
      known = { zone, format: clockFormat('Asia/Shanghai') }
    }
  }
  return known.format
}

/** The UTC offset of the user's time zone at an instant, in milliseconds. */
const offsetAt = (instant: number) => {
  const [month = 0, day, year = 0, ...time] = formatOfZone().format(instant).match(/\d+/g)!.map(Number)
  return Date.UTC(year, month - 1, day, ...time) - Math.floor(instant / 1000) * 1000
}

/** An instant as wall-clock time in the user's time zone. */
export const clockAt = (instant: number): WallClock => new Date(instant + offsetAt(instant))

/** The present wall-clock time in the user's time zone. */
export const userClock = (): WallClock => clockAt(presentMoment())

/** A server time, read in the user's time zone, as an instant comparable with Date.now(); NaN for no date. */
export const serverInstant = (value: string | null | undefined): number => {
  const clock = wallClock(value)?.getTime()
  if (clock === undefined) return NaN
  return clock - offsetAt(clock - offsetAt(clock))
}
