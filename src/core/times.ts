import dayjs, { type Dayjs } from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { userClock, wallClock } from './clock'

dayjs.extend(utc)

/**
 * Wall-clock times to reckon with: zonedNow().add(30, 'minute').format('YYYY-MM-DD HH:mm:ss'). Both count in the
 * library's universal mode, clear of the device's zone, so compare them with each other and not with dayjs().
 */
export const zonedNow = (): Dayjs => dayjs.utc(userClock())

/** An invalid time for a text that is no date. */
export const serverTime = (text: string): Dayjs => dayjs.utc(wallClock(text) ?? NaN)
