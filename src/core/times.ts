import { serverTime } from '@/domain/server-time'
import { userClock } from './clock'

/** What the user's clock shows now, to be compared with `serverTime`. Rules get it handed in. */
export const zonedNow = () => serverTime(userClock())
