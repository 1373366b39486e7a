/**
 * A server may write some of its ids as numbers. Within the app every id is a text, so that those of all sources
 * compare; on their way back they are what they were.
 */

/** "id", "woId", "sitp_id", "parent.id", and lists such as "siteIds". */
const idName = /(^|[._])ids?$|Ids?$/

/** Changes a value with all that it holds, in place. */
const changeIds = (value: unknown, change: (id: unknown) => unknown, isId = false): unknown => {
  if (typeof value !== 'object' || value === null) return isId ? change(value) : value
  const members = value as Record<string, unknown>
  for (const name of Object.keys(members)) {
    members[name] = changeIds(members[name], change, Array.isArray(value) ? isId : idName.test(name))
  }
  return value
}

/** Those that came as numbers, by their texts. A 0 stands for no reference, as "0" does. */
const numbers = new Map<string, number>()

export const withTextIds = <Answer>(answer: Answer) =>
  changeIds(answer, (id) => {
    if (typeof id !== 'number') return id
    if (id) numbers.set(String(id), id)
    return String(id)
  }) as Answer

/** What a request sends, with the ids as the server writes them. */
export const withOwnIds = (body: unknown) =>
  numbers.size && body ? changeIds(JSON.parse(JSON.stringify(body)), (id) => numbers.get(id as string) ?? id) : body
