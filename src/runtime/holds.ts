import { appLayer, layOver } from './overlays'
import { untilGivenUp } from './pages'

/** In ms: from then on Back aborts a request that the user waits for. On slow lines, too, most answers come sooner. */
const patience = 8000

interface Wait {
  since: number
  end: AbortController
}

interface Hold {
  waits: Set<Wait>
  /** There while the work reads what it needs for a save. */
  callOff?: () => void
}

/** Each work that holds Back, the newest last. */
const holds: Hold[] = []

/** A browser's second Back leaves without asking the app; `beforeunload` makes the browser ask the user. */
const stay = (event: BeforeUnloadEvent) => event.preventDefault()

/**
 * Until the work has ended, Back leaves nothing: what the user sees at its end is what he saw at its start. Where an
 * answer is long in coming, Back aborts the request, as a time-out would.
 */
export const holdingBack = async <Result>(work: () => Promise<Result>): Promise<Result> => {
  const hold: Hold = { waits: new Set() }
  holds.push(hold)
  const endLong = () => hold.waits.forEach(({ since, end }) => Date.now() - since >= patience && end.abort())
  const leave = layOver(appLayer, {
    back: () => (hold.callOff ?? endLong)(),
    leavesInUse: 'page',
  })
  addEventListener('beforeunload', stay)
  try {
    return await work()
  } finally {
    holds.splice(holds.indexOf(hold), 1)
    leave()
    if (!holds.length) removeEventListener('beforeunload', stay)
  }
}

/** Sends a request; Back can abort one that begins while it is held. */
export const endable = async <Answer>(send: (signal?: AbortSignal) => Promise<Answer>): Promise<Answer> => {
  const waits = holds.at(-1)?.waits
  if (!waits) return send()
  const wait = { since: Date.now(), end: new AbortController() }
  waits.add(wait)
  try {
    return await send(wait.end.signal)
  } finally {
    waits.delete(wait)
  }
}

/** What a work reads before it sends. Back calls it off there at once, and what was to follow is not sent. */
export const readFirst = async <Answer>(read: () => Promise<Answer>): Promise<Answer> => {
  const hold = holds.at(-1)
  if (!hold) return read()
  return untilGivenUp(read, (callOff) => {
    hold.callOff = callOff
    return () => (hold.callOff = undefined)
  })
}
