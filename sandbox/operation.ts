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
  run: (call: Call) => unknown
}

const operation =
  (method: Operation['method']) =>
  <Sent = Record<string, unknown>>(area: string, name: string, run: (call: Call<Sent>) => unknown): Operation => ({
    method,
    area,
    name,
    run: run as Operation['run'],
  })

/** An operation's result is the payload of a successful envelope; a `Refusal` that it throws is a failed one. */
export const get = operation('GET')
export const post = operation('POST')
