import { withLoading, type MaskText } from '../dialogs'
import { frontPage } from './stack'

/** The user has gone back from what he waited for. Nothing that was to follow it happens. */
export class CalledOff extends Error {}

/**
 * Masks the page in front, and no other, while the work runs. Back takes the mask away and does what it does without
 * one. Whoever waits here is told `CalledOff` then, and also when another page stands in front at the end. What the work
 * does by itself still happens.
 */
export const givingWay = async <Result>(text: MaskText, work: () => Promise<Result>): Promise<Result> => {
  const page = frontPage()
  if (!page) return withLoading(text, work)
  let giveUp = () => {}
  const givenUp = new Promise<never>((_resolve, reject) => (giveUp = () => reject(new CalledOff())))
  page.waits.add(giveUp)
  try {
    const answer = await withLoading(text, () => Promise.race([givenUp, work()]), page)
    if (page !== frontPage()) throw new CalledOff()
    return answer
  } finally {
    page.waits.delete(giveUp)
  }
}
