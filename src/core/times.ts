import { serverTime } from '@/domain/server-time'
import { userClock } from './clock'

/** The present time in the user's time zone, to be compared with `serverTime`. Rules get it handed in. */
export const zonedNow = () => serverTime(userClock())
