/** Recorder and player of voice notes. This device has no recorder yet. */
export const recorder = {
  available: () => false,
}

export const player = {
  stop: () => {},
}
