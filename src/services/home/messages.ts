import { http } from '@/core/http'

const area = '/kapi/app/tova_base_data'

export interface MessageRecord {
  id: string
  title: string
  content: string
  /** "sys" for the system. */
  sendername: string
  tag: string
  readstate: 'read' | 'unread'
  createdate: string
}

export const messageService = {
  /** The rows from `start` to before `limit`; `title` is what titles and texts hold, between two "%". */
  getMessageList: (query: { start: number; limit: number; title: string }) =>
    http.get<MessageRecord[] | null>(`${area}/GetMessageList`, query),

  changeAllMessageStatus: () => http.post(`${area}/ChangeAllMessageStatus`),
}
