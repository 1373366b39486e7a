/*
 * Lists, counts and marks as read the messages of the current user. All operations start from own,
 * which keeps other people's messages out of reach.
 */
import { inLanguage } from '../../data/texts'
import { parseFilter } from '../../filter'
import { get, post, type Call } from '../../operation'
import { sorted } from '../lists'

const area = 'tova_base_data'

/**
 * The filter returns the stored message objects themselves, so setting readstate on them changes
 * the store.
 */
const own = ({ data, user }: Pick<Call, 'data' | 'user'>) =>
  data.messages.filter(({ personId }) => personId === user.id)

/** The user's messages. */
export const operations = [
  get(area, 'UnreadMessageCount', [], (call) => own(call).filter(({ readstate }) => readstate === 'unread').length),

  get(area, 'GetMessageList', ['start', 'limit', 'title'], (call) => {
    const { start, limit, title = '' } = call.sent
    // A quote in the title is doubled to keep it inside the quoted text of the filter: it's
    // becomes 'it''s'.
    const matches = parseFilter(`text CS '${title.replaceAll("'", "''")}'`)
    return sorted(own(call), ({ createdate }) => createdate, 'desc')
      .filter(({ title, content }) =>
        matches(() => [title, content].flatMap((text) => [text, inLanguage(text, 'en_US')])),
      )
      .slice(Number(start) || 0, limit ? Number(limit) : undefined)
      .map(({ personId: _, ...message }) => message)
  }),

  post<{ msgid: string }>(area, 'ChangeMessageStatus', (call) => {
    // An id that is unknown or belongs to someone else matches nothing, and nothing changes.
    own(call)
      .filter(({ id }) => id === call.sent.msgid)
      .forEach((message) => (message.readstate = 'read'))
  }),

  post(area, 'ChangeAllMessageStatus', (call) => own(call).forEach((message) => (message.readstate = 'read'))),
]
