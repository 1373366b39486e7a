/** A text per language, as the server sends names and statuses. */
export interface Words {
  zh_CN: string
  en_US: string
}

export type Language = keyof Words

export const words = (zh_CN: string, en_US: string): Words => ({ zh_CN, en_US })

const areas = {
  people: 1,
  sites: 2,
  locations: 3,
  assets: 4,
  workCentres: 5,
  members: 6,
  workOrderTypes: 7,
  departments: 8,
  workOrders: 10,
  tasks: 11,
  requests: 12,
  requestTypes: 13,
  priorities: 14,
  classes: 15,
  projects: 16,
  projectTasks: 17,
  activities: 18,
  commitments: 19,
  alerts: 20,
  alertTypes: 21,
  messages: 22,
  groups: 23,
  articles: 24,
  customers: 25,
  faults: 26,
  appraisals: 27,
  questions: 28,
  forms: 30,
} as const

export type Area = keyof typeof areas

/**
 * Ids have 19 figures, more than a number holds, and neighbours differ by one:
 * a client that reads them as numbers mixes records up at once.
 */
export const id = (area: Area, n: number) =>
  String(1_680_000_000_000_000_000n + BigInt(areas[area]) * 1_000_000_000_000n + BigInt(n))

/** Wall-clock text of the company's zone, eight hours ahead of UTC all year. */
export const clock = (moment: Date) =>
  new Date(moment.getTime() + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')

export const daysFrom = (moment: Date, days: number) => new Date(moment.getTime() + days * 86_400_000)

/** Times around a day: `at(-1, '08:30')` is yesterday morning. */
export const calendar = (today: Date) => (days: number, time: string) =>
  `${clock(daysFrom(today, days)).slice(0, 10)} ${time}:00`

export type Calendar = ReturnType<typeof calendar>
