import { Unsettled, type Proof } from '@/core/saves'

/**
 * Finds a save whose answer is missing in a list that the server keeps. What the list held before the first try proves
 * nothing, however often it is tried. Without a `held` list nothing is proven.
 */
export const createEvidence = <Row>(
  held: () => readonly Row[] | undefined,
  read: () => Promise<readonly Row[]>,
  idOf: (row: Row) => string | undefined,
) => {
  let before: Set<string | undefined> | undefined
  return async <Answer>(isIt: (row: Row) => boolean, send: (proof: Proof) => Promise<Answer>): Promise<Answer> => {
    const known = (before ??= held() && new Set(held()!.map(idOf)))
    const proof = async () => !!known && (await read()).some((row) => !known.has(idOf(row)) && isIt(row))
    try {
      const answer = await send(proof)
      before = undefined
      return answer
    } catch (failure) {
      if (!(failure instanceof Unsettled)) before = undefined
      throw failure
    }
  }
}
