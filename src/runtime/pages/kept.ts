import { frontPage, goBack, pages } from './stack'

/** The lowest pages, while their user has to sign in again: nothing leads to them, and only he gets them back. */
let kept: { owner: string; count: number } | undefined

/** How many pages stay when the app starts anew. */
export const keptPages = () => kept?.count ?? 0

/** His login has ended. Where that happens during a sign-in, what was kept before stays so. */
export const keepPagesFor = (owner: string) => {
  if (!frontPage()?.settings.quits) kept ??= { owner, count: pages.length }
}

/**
 * Somebody has signed in. True when the kept pages are his: they stand there as he left them, and read again. Those of
 * anybody else close with the next start.
 */
export const returnToKept = (owner: string) => {
  const count = kept?.owner === owner ? kept.count : 0
  kept = undefined
  if (!count) return false
  for (const page of pages) page.doubted = true
  return goBack(pages.length - count)
}
