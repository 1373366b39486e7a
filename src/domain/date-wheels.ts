export type WheelType = 'date' | 'time' | 'datetime'

/** From the most significant on: what a limit leaves of a field depends on all fields before it. */
const fields = ['year', 'month', 'day', 'half', 'hour', 'minute'] as const
export type WheelField = (typeof fields)[number]

/** A wall-clock time as wheels show it. With 12 hours the half of the day, 0 or 1, stands apart from the hour. */
export type Picked = Readonly<Record<WheelField, number>>

/** What one opening of the wheels keeps to. */
export interface WheelRules {
  type: WheelType
  twelveHours: boolean
  first: Picked
  last: Picked
}

const fieldsOf: Record<WheelType, readonly WheelField[]> = {
  date: ['year', 'month', 'day'],
  time: ['half', 'hour', 'minute'],
  datetime: fields,
}

const dateOrders: Record<string, readonly WheelField[]> = {
  'yyyy-mm-dd': ['year', 'month', 'day'],
  'mm/dd/yyyy': ['month', 'day', 'year'],
  'dd/mm/yyyy': ['day', 'month', 'year'],
}

/** The wheels from left to right. */
export const wheelOrder = (type: WheelType, dateFormat: string, twelveHours: boolean): readonly WheelField[] => [
  ...(type === 'time' ? [] : (dateOrders[dateFormat] ?? fieldsOf.date)),
  ...(type === 'date' ? [] : (['hour', 'minute'] as const)),
  ...(type === 'date' || !twelveHours ? [] : (['half'] as const)),
]

const written = /^\s*(?:(\d{4})[-/](\d{1,2})[-/](\d{1,2}))?[ T]*(?:(\d{1,2}):(\d{1,2}))?/

const moment = (year: number, month: number, day: number, hours: number, minute: number, twelveHours: boolean) => {
  const half = twelveHours && hours >= 12 ? 1 : 0
  return { year, month, day, half, hour: hours - 12 * half, minute }
}

/** Reads "YYYY-MM-DD", "YYYY/MM/DD HH:mm" or "HH:mm"; a date alone means the hour and minute of `dayTime`. */
const read = (text: string | undefined, type: WheelType, twelveHours: boolean, dayTime: readonly [number, number]) => {
  const [year, month, day, hour, minute] = written.exec(text ?? '')?.slice(1) ?? []
  if ((type === 'time' ? hour : year) === undefined) return undefined
  const [hours, minutes] = hour === undefined ? dayTime : [Number(hour), Number(minute)]
  return moment(Number(year ?? 0), Number(month ?? 1), Number(day ?? 1), hours, minutes, twelveHours)
}

const startOfDay = [0, 0] as const
const endOfDay = [23, 59] as const

const compare = (one: Picked, other: Picked, type: WheelType) => {
  const differing = fieldsOf[type].find((field) => one[field] !== other[field])
  return differing ? one[differing] - other[differing] : 0
}

const usualRange = (field: WheelField, { year, month }: Picked, twelveHours: boolean): [number, number] => {
  switch (field) {
    case 'month':
      return [1, 12]
    case 'day':
      return [1, new Date(Date.UTC(year, month, 0)).getUTCDate()]
    case 'half':
      return [0, twelveHours ? 1 : 0]
    case 'hour':
      return [0, twelveHours ? 11 : 23]
    case 'minute':
      return [0, 59]
    default:
      return [year, year]
  }
}

/** What a wheel offers beside the present choice on the others: nothing outside the limits. */
export const wheelEntries = (field: WheelField, picked: Picked, rules: WheelRules): number[] => {
  const { type, twelveHours, first, last } = rules
  const relevant = fieldsOf[type]
  const before = relevant.slice(0, relevant.indexOf(field))
  const isOn = (limit: Picked) => before.every((each) => picked[each] === limit[each])
  const [lowest, highest] = usualRange(field, picked, twelveHours)
  const from = isOn(first) ? first[field] : lowest
  const to = isOn(last) ? last[field] : highest
  // Limits that exclude each other still leave a wheel something to show.
  return Array.from({ length: Math.max(1, to - from + 1) }, (_, step) => from + step)
}

/** A field that its wheel no longer offers takes the wheel's first entry. */
const settled = (picked: Picked, rules: WheelRules) =>
  fieldsOf[rules.type].reduce((fitting, field) => {
    const entries = wheelEntries(field, fitting, rules)
    return entries.includes(fitting[field]) ? fitting : { ...fitting, [field]: entries[0]! }
  }, picked)

export const turnWheel = (picked: Picked, field: WheelField, entry: number, rules: WheelRules) =>
  settled({ ...picked, [field]: entry }, rules)

const yearsAround = 60

interface Opening {
  type: WheelType
  twelveHours: boolean
  /** Texts as the forms hold them; '' or nothing for no value and no limit. */
  value?: string
  start?: string
  end?: string
  /** The present moment with date and time. */
  now: string
}

/** The wheels as they open: on the value or on now, moved into the limits. */
export const openWheels = ({ type, twelveHours, value, start, end, now }: Opening) => {
  const at = (text: string | undefined, dayTime: readonly [number, number] = startOfDay) =>
    read(text, type, twelveHours, dayTime)
  const wanted = at(value) ?? at(now)!
  const earliest = at(start)
  const latest = at(end)
  const opened =
    earliest && compare(wanted, earliest, type) < 0
      ? earliest
      : latest && compare(wanted, latest, type) > 0
        ? latest
        : wanted
  const rules: WheelRules = {
    type,
    twelveHours,
    first: earliest ?? moment(opened.year - yearsAround, 1, 1, ...startOfDay, twelveHours),
    last: at(end, endOfDay) ?? moment(opened.year + yearsAround, 12, 31, ...endOfDay, twelveHours),
  }
  return { rules, picked: settled(opened, rules) }
}

const two = (figure: number) => String(figure).padStart(2, '0')

/** The result, whatever format the user reads dates in: "YYYY/MM/DD", "HH:mm" or both. */
export const pickedText = ({ year, month, day, half, hour, minute }: Picked, type: WheelType) => {
  const date = `${year}/${two(month)}/${two(day)}`
  const time = `${two(hour + 12 * half)}:${two(minute)}`
  return { date, time, datetime: `${date} ${time}` }[type]
}
