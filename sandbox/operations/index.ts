import type { Operation } from '../operation'
import { setup } from './setup'
import { user } from './user'

/** Every business operation that the data centres know. */
export const operations: Operation[] = [...user, ...setup]
