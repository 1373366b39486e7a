import { withLoading, type MaskText } from '../dialogs'
import { appFront, frontPage } from './stack'

/** The user has gone back from what he waited for. Nothing that was to follow it happens. */
export class CalledOff extends Error {}

interface Wait {
  givenUp: boolean
}

/** What the user waits for at this moment, the newest last. */
const waits: Wait[] = []
/** The wait to which the code belongs that runs now: it follows from an answer that has just come. */
let followed: Wait | undefined

/**
 * Runs work that the user can give up. `offer` is handed the way to do so, and answers how to take it back. Then this
 * rejects, and whatever the work still asks for fails in silence and masks nothing.
 */
export const untilGivenUp = async <Result>(
  work: () => Promise<Result>,
  offer: (giveUp: () => void) => () => void,
): Promise<Result> => {
  if (followed?.givenUp) throw new CalledOff()
  followed = undefined
  const wait: Wait = { givenUp: false }
  let end = () => {}
  const givenUp = new Promise<never>((_resolve, reject) => {
    end = offer(() => {
      wait.givenUp = true
      reject(new CalledOff())
    })
  })
  waits.push(wait)
  try {
    return await Promise.race([givenUp, work()])
  } finally {
    waits.splice(waits.indexOf(wait), 1)
    end()
    if (!wait.givenUp) followed = undefined
  }
}

/** Begins work for which the user waits no more already: it fails in silence. */
export const unawaited = <Result>(work: () => Promise<Result>): Promise<Result> => {
  followed = { givenUp: true }
  const running = work()
  followed = undefined
  return running
}

/**
 * Sends a request that is no save, and tells it whether the user still hears of its failure: not once he has given up the
 * waiting for it, nor after he has left the page, unless the request `stores` something.
 */
export const unlessGivenUp = async <Answer>(
  send: (isHeard: () => boolean) => Promise<Answer>,
  stores = false,
): Promise<Answer> => {
  const wait = followed ?? waits.at(-1)
  const page = frontPage()
  try {
    return await send(() => (page?.closed ? stores : !wait?.givenUp))
  } finally {
    // All that follows from the answer runs before the browser turns to anything else.
    followed = wait
    setTimeout(() => followed === wait && (followed = undefined))
  }
}

/**
 * Masks the page in front, and no other, while the work runs. Back gives it up, and does nothing else unless the page or
 * its sheet has only just opened and waits to be filled. Whoever waits here is told `CalledOff` then, and also when
 * another page stands in front at the end. What the work does by itself still happens.
 */
export const givingWay = async <Result>(text: MaskText, work: () => Promise<Result>): Promise<Result> => {
  const page = frontPage()
  if (!page) return withLoading(text, work)
  const sheet = page.overlays.at(-1)
  // What a visit to the camera brings may come before the app is in front again.
  const isEmpty = sheet ? !!sheet.appearing : !page.shown && appFront.value
  const offer = (giveUp: () => void) => {
    const wait = { giveUp, isEmpty }
    page.waits.add(wait)
    return () => void page.waits.delete(wait)
  }
  const answer = await withLoading(text, () => untilGivenUp(work, offer), page)
  if (page !== frontPage()) throw new CalledOff()
  return answer
}
