const edge = 50
const wayNeeded = 50
const timeLimit = 1000

/** Tells a quick drag to the right from the left edge of the element that listens, which may itself stand in a frame. */
export const createEdgeSwipe = (swiped: () => void) => {
  let start: { x: number; time: number } | undefined
  return {
    begin(event: TouchEvent) {
      const x = event.touches[0]!.clientX
      const { left } = (event.currentTarget as Element).getBoundingClientRect()
      start = x - left <= edge ? { x, time: event.timeStamp } : undefined
    },

    move(event: TouchEvent) {
      if (!start || event.timeStamp - start.time > timeLimit) return
      if (event.touches[0]!.clientX - start.x <= wayNeeded) return
      start = undefined
      swiped()
    },

    end() {
      start = undefined
    },
  }
}
