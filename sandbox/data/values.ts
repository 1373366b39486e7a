/** A text per language, as the server sends names and statuses. */
export interface Words {
  zh_CN: string
  en_US: string
}

export type Language = keyof Words

export const words = (zh_CN: string, en_US: string): Words => ({ zh_CN, en_US })

/** A number of six figures for each name, so that no two tables share an id and no list of tables must be kept. */
const numberOf = (table: string) => [...table].reduce((sum, letter) => (sum * 131 + letter.charCodeAt(0)) % 999_983, 7)

/**
 * Ids have 19 figures, more than a number holds, and neighbours differ by one:
 * a client that reads them as numbers mixes records up at once.
 */
export const id = (table: string, n: number) =>
  String(1_680_000_000_000_000_000n + BigInt(numberOf(table)) * 1_000_000_000n + BigInt(n))

/** Wall-clock text of the company's zone, eight hours ahead of UTC all year. */
export const clock = (moment: Date) =>
  new Date(moment.getTime() + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')

export const daysFrom = (moment: Date, days: number) => new Date(moment.getTime() + days * 86_400_000)

const [minute, hour, day] = [60_000, 3_600_000, 86_400_000]

/** The times of the company's books, around the moment at which they begin. */
export const calendarOf = (now: Date) => {
  const sinceMidnight = (now.getTime() + 8 * hour) % day
  const lastHour = Math.max(0, sinceMidnight - hour)
  const ago = (minutes: number) => clock(new Date(now.getTime() - minutes * minute))

  /** What is planned: `at(-1, '08:30')` is yesterday morning. */
  const at = (days: number, time: string) => `${clock(daysFrom(now, days)).slice(0, 10)} ${time}:00`

  /** What has happened. Today's times that still lie ahead are drawn into the last hour, in their order. */
  const past = (days: number, time: string) => {
    const [hours = 0, minutes = 0] = time.split(':').map(Number)
    const planned = hours * hour + minutes * minute
    if (days || planned < lastHour) return at(days, time)
    const left = (day - planned) / (day - lastHour)
    return ago((left * (sinceMidnight - lastHour)) / minute)
  }

  return { at, past, ago }
}

export type Calendar = ReturnType<typeof calendarOf>

/** The id of the next row of a table: one above the highest. */
export const nextId = (table: string, rows: readonly { id: string }[]) =>
  String(
    rows.reduce((highest, row) => (BigInt(row.id) > highest ? BigInt(row.id) : highest), BigInt(id(table, 0))) + 1n,
  )
