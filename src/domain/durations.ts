const second = 1000
const minute = 60 * second
const hour = 60 * minute
const day = 24 * hour

/** A figure with the label of its unit; a part without a figure is its label alone. */
export type DurationPart = readonly [figure: number | string, unit: string]

interface Split {
  days: number
  hours: number
  minutes: number
  seconds: number
}

const split = (length: number): Split => ({
  days: Math.floor(length / day),
  hours: Math.floor(length / hour) % 24,
  minutes: Math.floor(length / minute) % 60,
  seconds: Math.floor(length / second) % 60,
})

const counted = (figure: number, unit: string): DurationPart[] => (figure > 0 ? [[figure, unit]] : [])
const daysOf = (days: number) => counted(days, days > 1 ? 'LBL_TIME_DAYS_SHORT' : 'LBL_TIME_DAY_SHORT')
const clockOf = (hours: number, minutes: number) => [
  ...counted(hours, 'LBL_TIME_HOUR_SHORT'),
  ...counted(minutes, 'LBL_TIME_MINITE_SHORT'),
]
const orLess = (parts: DurationPart[]): DurationPart[] => (parts.length ? parts : [['', 'LBL_LESS_THAN_1_MIN']])

const inDays = ({ days, hours, minutes }: Split): DurationPart[] =>
  days >= 100 ? [['99+', 'LBL_TIME_DAYS_SHORT']] : orLess([...daysOf(days), ...clockOf(hours, minutes)])

const styles = {
  /** Time worked, on a panel: hours however many, and minutes. */
  worked: (length: number) => orLess(length > 0 ? clockOf(Math.floor(length / hour), split(length).minutes) : []),
  /** One stay on site; one that has not begun has no length. */
  stay: (length: number) => (length >= 0 ? inDays(split(length)) : []),
  /** The sum of stays. */
  total: (length: number) => inDays(split(Math.max(0, length))),
  /** The distance to a target, before or behind it, to the second. */
  distance: (length: number): DurationPart[] => {
    const { days, hours, minutes, seconds } = split(Math.abs(length))
    const last: DurationPart[] = seconds ? [[String(seconds).padStart(2, '0'), 'LBL_TIME_SECOND_SHORT']] : []
    return [...daysOf(days), ...clockOf(hours, minutes), ...last]
  },
  /** The same in a row of a list: its two largest units, and from three days on the days alone. */
  countdown: (length: number): DurationPart[] => {
    const { days, hours, minutes, seconds } = split(Math.abs(length))
    if (days) return [[days, 'LBL_TIME_DAYS_SHORT'], ...clockOf(days < 3 ? hours : 0, 0)]
    const last: DurationPart[] = seconds && !hours ? [[String(seconds).padStart(2, '0'), 'LBL_TIME_SECOND_SHORT']] : []
    return [...clockOf(hours, minutes), ...last]
  },
}

export type DurationStyle = keyof typeof styles

/** The parts in which a length of time, given in milliseconds, is told. */
export const durationParts = (length: number, style: DurationStyle): DurationPart[] => styles[style](length)

export interface Delay {
  figure: number
  unit: 'day' | 'hour' | 'minute'
}

/** A delay in its largest unit, cut and never rounded up; hours keep one decimal. Under a minute is no delay. */
export const delayOf = (length: number): Delay | undefined => {
  if (length >= day) return { figure: Math.floor(length / day), unit: 'day' }
  if (length >= hour) return { figure: Math.floor(length / (hour / 10)) / 10, unit: 'hour' }
  return length >= minute ? { figure: Math.floor(length / minute), unit: 'minute' } : undefined
}
