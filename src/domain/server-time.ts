import dayjs, { type Dayjs } from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { wallClock, type WallClock } from './wall-clock'

dayjs.extend(utc)

/** How the server writes and takes times; each operation has its own form. */
export const dashed = { day: 'YYYY-MM-DD', minute: 'YYYY-MM-DD HH:mm', second: 'YYYY-MM-DD HH:mm:ss' }
export const slashed = { day: 'YYYY/MM/DD', minute: 'YYYY/MM/DD HH:mm', second: 'YYYY/MM/DD HH:mm:ss' }

/**
 * A wall-clock time to reckon with: serverTime(text).add(30, 'minute').format(dashed.second). It counts in the
 * library's universal mode, clear of the device's zone: compare it with its like, and not with dayjs(). A text that is
 * no date gives an invalid time.
 */
export const serverTime = (value: string | WallClock | null | undefined): Dayjs =>
  dayjs.utc((value instanceof Date ? value : wallClock(value)) ?? NaN)

/** A time as the server's writes take it, to the second; null for none. */
export const sentSecond = (text: string | null | undefined) => (text ? serverTime(text).format(slashed.second) : null)
