/** The phone saves faster than a finger taps twice: a screen that changes with a save waits this out first. */
export const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
