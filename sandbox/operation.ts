import type { Data } from './data'
import type { Centre } from './data/centres'
import type { Person } from './data/people/people'
import type { World } from './world'

/** One call as an operation sees it: what was sent, who sent it, and the data to read and change. */
export interface Call<Sent = Record<string, unknown>> {
  /** The query of a GET, the JSON body of a write; anything may be missing. */
  sent: Partial<Sent>
  user: Person
  data: Data
  centre: Centre
  world: World
  /** Scheme and host that the caller used, without a path. */
  origin: string
  token: string
}

export interface Operation {
  method: 'GET' | 'POST'
  area: string
  name: string
  /** What its address may ask by. */
  query: readonly string[]
  run: (call: Call) => unknown
}

/** What many reads have in common. */
export const paged = ['page', 'size'] as const
export const searched = ['keywords', ...paged] as const
export const ofTask = ['woId', 'woopId'] as const

/** What a query with these members is read as. */
export type Asked<Members extends readonly string[]> = Record<Members[number], string>

/**
 * An operation's result is the payload of a successful envelope; a `Refusal` that it throws is a failed one. Whatever
 * the address of a read holds beyond its `query` is a fault of the caller.
 */
export const get = <const Member extends string>(
  area: string,
  name: string,
  query: readonly Member[],
  run: (call: Call<Record<Member, string>>) => unknown,
): Operation => ({ method: 'GET', area, name, query, run: run as Operation['run'] })

export const post = <Sent = Record<string, unknown>>(
  area: string,
  name: string,
  run: (call: Call<Sent>) => unknown,
): Operation => ({ method: 'POST', area, name, query: [], run: run as Operation['run'] })
