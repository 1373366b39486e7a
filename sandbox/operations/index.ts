import type { Operation } from '../operation'
import { appraisal } from './appraisal'
import { baseData } from './baseData'
import { files } from './files'
import { home } from './home'
import { knowledge } from './knowledge'
import { map } from './map'
import { messages } from './messages'
import { setup } from './setup'
import { tasks } from './tasks'
import { user } from './user'

/** Every business operation that the data centres know. */
export const operations: Operation[] = [
  ...user,
  ...setup,
  ...baseData,
  ...home,
  ...tasks,
  ...appraisal,
  ...messages,
  ...knowledge,
  ...files,
  ...map,
]
