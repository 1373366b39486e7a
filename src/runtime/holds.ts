import { appLayer, layOver } from './overlays'

/** In ms: from then on Back aborts a request that the user waits for. On slow lines, too, most answers come sooner. */
const patience = 8000

interface Wait {
  since: number
  end: AbortController
}

/** The requests of each work that holds Back, the newest work last. */
const holds: Set<Wait>[] = []

/** A browser's second Back leaves without asking the app; `beforeunload` makes the browser ask the user. */
const stay = (event: BeforeUnloadEvent) => event.preventDefault()

/**
 * Until the work has ended, Back leaves nothing: what the user sees at its end is what he saw at its start. Where an
 * answer is long in coming, Back aborts the request, as a time-out would.
 */
export const holdingBack = async <Result>(work: () => Promise<Result>): Promise<Result> => {
  const waits = new Set<Wait>()
  holds.push(waits)
  const leave = layOver(appLayer, {
    back: () => waits.forEach(({ since, end }) => Date.now() - since >= patience && end.abort()),
    leavesInUse: 'page',
  })
  addEventListener('beforeunload', stay)
  try {
    return await work()
  } finally {
    holds.splice(holds.indexOf(waits), 1)
    leave()
    if (!holds.length) removeEventListener('beforeunload', stay)
  }
}

/** Sends a request; Back can abort one that begins while it is held. */
export const endable = async <Answer>(send: (signal?: AbortSignal) => Promise<Answer>): Promise<Answer> => {
  const waits = holds.at(-1)
  if (!waits) return send()
  const wait = { since: Date.now(), end: new AbortController() }
  waits.add(wait)
  try {
    return await send(wait.end.signal)
  } finally {
    waits.delete(wait)
  }
}
