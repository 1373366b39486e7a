import { goBack, pages } from './stack'

/** A sign-in page stands before the user, or below what he has opened from there. */
export const isSigningIn = () => pages.some(({ settings }) => settings.quits)

/** How many pages, from the lowest, wait for their user to sign in again: nothing leads to them, and only he gets them back. */
export const keptPages = () => pages.filter(({ keptFor }) => keptFor !== undefined).length

/** His login has ended. Where that happens during a sign-in, what was kept before stays so. */
export const keepPagesFor = (owner: string) => {
  if (!isSigningIn()) for (const page of pages) page.keptFor = owner
}

/**
 * Somebody has signed in. True when the kept pages are his: they stand there as he left them, and read again. Those of
 * anybody else close with the next start.
 */
export const returnToKept = (owner: string) => {
  const count = pages.filter(({ keptFor }) => keptFor === owner).length
  for (const page of pages) Object.assign(page, { doubted: true, keptFor: undefined })
  return count > 0 && goBack(pages.length - count)
}
