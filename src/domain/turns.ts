/**
 * Lets only the newest question's answer count: `const isLatest = turns.begin()` before asking, `isLatest()` when the
 * answer has come.
 */
export const createTurns = () => {
  let turn = 0

  /** For work that belongs to the turn under way, and begins none of its own. */
  const join = () => {
    const mine = turn
    return () => mine === turn
  }

  /** Whatever is still on its way counts no longer. */
  const end = () => void turn++

  const begin = () => {
    end()
    return join()
  }

  return { begin, join, end }
}
