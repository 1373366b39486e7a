/** A downtime of an asset in server times; without an end it lasts. */
export interface ShutdownRecord {
  startTime?: string | null
  endTime?: string | null
  shutTypeName?: string | null
}

/** What the shutdown card shows of a downtime. Every figure is '' where there is none. */
export interface ShutdownTimeInfo {
  startDate: string
  startTime: string
  endDate: string
  endTime: string
  /** The downtime is planned and has not begun. */
  isFuture: boolean
  /** Whole days, counted from two on; `hh` holds their hours too. */
  day: number | ''
  hh: number | ''
  mm: number | string
  ss: number | string
  nozeromm: number | ''
  nozeross: number | ''
}

/** How server times are read; this rule knows neither zones nor formats. */
export interface TimeReader {
  /** Comparable with Date.now(); NaN for no date. */
  instant: (text: string | null | undefined) => number
  format: (text: string | null | undefined, pattern: string) => string
}

const padded = (figure: number) => (figure >= 1 && figure <= 9 ? `0${figure}` : figure)

/** Hours, minutes and seconds between two moments in milliseconds; without an end, up to now. */
export const getWithCurrentTime = (start: number, now: number, end = now) => {
  const seconds = Math.floor(end / 1000) - Math.floor(start / 1000)
  const h = Math.trunc(seconds / 3600)
  const nozerominute = Math.trunc((seconds - h * 3600) / 60)
  const nozerosecond = seconds - h * 3600 - nozerominute * 60
  return { h, m: padded(nozerominute), s: padded(nozerosecond), nozerominute, nozerosecond, isFuture: start > now }
}

const noFigures = { day: '', hh: '', mm: '', ss: '', nozeromm: '', nozeross: '' } as const

const figures = (start: number, now: number, end: number) => {
  const { h, m, s, nozerominute, nozerosecond, isFuture } = getWithCurrentTime(start, now, end)
  const day = h >= 48 ? Math.trunc(h / 24) : 0
  return { day, hh: h, mm: m, ss: s, nozeromm: nozerominute, nozeross: nozerosecond, isFuture }
}

/** How long an asset has been down at a moment, or was down in all. */
export const getShutdownDuration = (
  { startTime, endTime }: ShutdownRecord = {},
  now: number,
  read: TimeReader,
): ShutdownTimeInfo => {
  const start = read.instant(startTime)
  const end = read.instant(endTime)
  /** With a blank in front: date and time are joined as they stand. */
  const timeOf = (text: typeof startTime) => {
    const time = read.format(text, 'HH:mm')
    return time && ` ${time}`
  }
  return {
    startDate: read.format(startTime, 'yyyy-MM-dd'),
    startTime: timeOf(startTime),
    endDate: read.format(endTime, 'yyyy-MM-dd'),
    endTime: timeOf(endTime),
    isFuture: false,
    ...(Number.isNaN(start) ? noFigures : figures(start, now, Number.isNaN(end) ? now : end)),
  }
}

/** A figure with the label of its unit. */
export type DurationPart = readonly [figure: number, unit: string]

/** The parts of a downtime's length: 30 hours stay hours, 50 hours are 2 days and 2 hours. */
export const shutdownParts = ({ day, hh, nozeromm, nozeross }: Partial<ShutdownTimeInfo>): DurationPart[] => {
  const parts: DurationPart[] = []
  if (day) parts.push([day, 'LBL_TIME_DAYS_SHORT'])
  if (hh) parts.push([day ? hh % 24 : hh, 'LBL_TIME_HOUR_SHORT'])
  if (nozeromm || hh) parts.push([nozeromm || 0, 'LBL_TIME_MINITE_SHORT'])
  if (nozeross) parts.push([nozeross, 'LBL_TIME_SECOND_SHORT'])
  return parts
}

/** The state of a recorded downtime as the labels of its title, joined as they stand. */
export const shutdownTitle = (isFuture: boolean, hasEnd: boolean): string[] => {
  if (hasEnd) return [isFuture ? 'LBL_SHUTDOWN_PLANNED' : 'LBL_SHUTDOWN_FAILURE', 'LBL_SHUTDOWN_RECOVERED']
  return [isFuture ? 'LBL_SHUTDOWN_PLAN_TO_DOWN' : 'LBL_SHUTDOWN_FAILURE']
}
