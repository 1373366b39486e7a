/*
 * Builds the sample inbox of each person who can log in, out of the seeded tasks and work orders.
 * For one person it cycles through the templates and, side by side, through the tasks; the task
 * gives the name in the content, and its work order the number in the title. Work must therefore
 * be seeded first, and the list of tasks must not be empty.
 */
import type { Person } from '../people/people'
import type { Task, WorkOrder } from '../tasks/work'
import { inLanguage, text } from '../texts'
import { id, words, type Calendar, type Words } from '../values'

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

const jing = text('陈静', 'Jing Chen')

/**
 * The content is a function because the task's name, in both languages, goes into the middle of
 * the sentence.
 */
type Template = [title: Words, content: (zh: string, en: string) => string, sender: string, tag: string]

const templates: Template[] = [
  [
    words('新任务已分派', 'New task'),
    (zh, en) =>
      text(`任务“${zh}”已分派给您，请按计划时间到场。`, `“${en}” is yours. Please be there at the planned time.`),
    'sys',
    text('任务', 'Task'),
  ],
  [
    words('任务即将超时', 'Task soon late'),
    (zh, en) =>
      text(
        `任务“${zh}”将在 30 分钟后超时 & 影响服务承诺。\n请尽快处理，或联系 100% 授权的计划员。`,
        `“${en}” is due in 30 minutes & has a service promise.\nPlease hurry, or ask a planner with 100% authority.`,
      ),
    'sys',
    text('提醒', 'Reminder'),
  ],
  [
    words('备件已到库', 'Spares are here'),
    (zh, en) =>
      text(`“${zh}”所需备件已到达随身库 #3，可以领取。`, `The spares for “${en}” are in the carried stock #3.`),
    jing,
    text('物料', 'Material'),
  ],
  [
    words('安全交底', 'Safety briefing'),
    (zh, en) => text(`开始“${zh}”前，请先阅读安全须知。`, `Please read the safety notes before you begin “${en}”.`),
    jing,
    'HSE',
  ],
]

/**
 * Also the stride of the ids: the person at index 1 gets 46 to 90, so no two people share one.
 */
const perPerson = 45

/** Enough for three pages each, the newest first and the first few unread. */
export const seedMessages = (people: Person[], orders: WorkOrder[], tasks: Task[], { ago }: Calendar): Message[] =>
  people
    .filter(({ login }) => login)
    .flatMap((person, p) =>
      Array.from({ length: perPerson }, (_, n): Message => {
        const [title, content, sendername, tag] = templates[n % templates.length]!
        // Adding the person's index makes neighbours start one task apart: with 10 tasks, n = 12
        // and p = 3 give index 5.
        const task = tasks[(n + p) % tasks.length]!
        // Destructuring throws at once if a task names a work order that is not in the list.
        const { number } = orders.find((order) => order.id === task.woId)!
        return {
          id: id('messages', p * perPerson + n + 1),
          personId: person.id,
          title: text(`${title.zh_CN} ${number}`, `${title.en_US} ${number}`),
          content: content(task.name, inLanguage(task.name, 'en_US')),
          sendername,
          tag,
          readstate: n < 5 ? 'unread' : 'read',
          createdate: ago((n * 7 + 1) * 60),
        }
      }),
    )
