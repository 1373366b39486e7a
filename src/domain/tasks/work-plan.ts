/** The dates of a work order as moments in milliseconds: undefined without a date, NaN for one that can't be read. */
export interface PlannedWork {
  plannedStart?: number
  plannedFinish?: number
  actualStart?: number
  actualFinish?: number
}

const isBefore = (one: number | undefined, other: number | undefined) =>
  one !== undefined && other !== undefined && one < other

/** Where a work order is behind its plan. Before the start only the start can be late. */
export const planDelays = ({ plannedStart, plannedFinish, actualStart, actualFinish }: PlannedWork, now: number) => {
  const started = actualStart !== undefined
  const finished = actualFinish !== undefined
  return {
    outTimeStart: isBefore(plannedStart, actualStart),
    outTimeFinish: isBefore(plannedFinish, actualFinish),
    outTimeNotStart: !started && !finished && isBefore(plannedStart, now),
    outTimeNotFinish: started && !finished && isBefore(plannedFinish, now),
  }
}
