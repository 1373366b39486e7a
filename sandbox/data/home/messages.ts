import type { Person } from '../people/people'
import { clock, id } from '../values'
import type { Task, WorkOrder } from '../tasks/work'

export interface Message {
  id: string
  personId: string
  title: string
  content: string
  sendername: string
  tag: string
  readstate: 'read' | 'unread'
  createdate: string
}

type Template = [title: string, content: (task: string) => string, sender: string, tag: string]

const templates: Template[] = [
  ['新任务已分派', (task) => `任务“${task}”已分派给您，请按计划时间到场。`, 'sys', '任务'],
  [
    '任务即将超时',
    (task) => `任务“${task}”将在 30 分钟后超时 & 影响服务承诺。\n请尽快处理，或联系 100% 授权的计划员。`,
    'sys',
    '提醒',
  ],
  ['备件已到库', (task) => `“${task}”所需备件已到达随身库 #3，可以领取。`, '陈静', '物料'],
  ['Safety briefing', (task) => `Please read the safety notes before you begin "${task}".`, 'Jing Chen', 'HSE'],
]

const perPerson = 45

/** Enough for three pages each, the newest first and the first few unread. */
export const seedMessages = (people: Person[], orders: WorkOrder[], tasks: Task[], now: Date): Message[] =>
  people
    .filter(({ login }) => login)
    .flatMap((person, p) =>
      Array.from({ length: perPerson }, (_, n): Message => {
        const [title, content, sendername, tag] = templates[n % templates.length]!
        const task = tasks[(n + p) % tasks.length]!
        return {
          id: id('messages', p * perPerson + n + 1),
          personId: person.id,
          title: `${title} ${orders.find((order) => order.id === task.woId)!.number}`,
          content: content(task.name),
          sendername,
          tag,
          readstate: n < 5 ? 'unread' : 'read',
          createdate: clock(new Date(now.getTime() - (n * 7 + 1) * 3_600_000)),
        }
      }),
    )
