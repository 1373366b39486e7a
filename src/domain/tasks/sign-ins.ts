/** How somebody has signed in for a start of work. */
export interface SignInRecord {
  type: string
  /** The ordinal of that start, 0 for the first. */
  seq?: number | string | null
  createTime?: string
  attachmentList?: readonly { url: string; previewurl?: string }[]
  scanResult?: string
  mapLocationDetail?: { mapLat: number | string; mapLng: number | string; description?: string }
}

/** In place of an ordinal: whatever start a sign-in belongs to. */
export const anyStart = 99999

/** The ways that are shown, in their order. Safety confirmations are not among them. */
const shownTypes = ['PHOTO', 'SCAN', 'POSITION']

/** One sign-in of each way, the first that the server names. */
export const signInsOfStart = (records: readonly SignInRecord[], start: number): SignInRecord[] => {
  const belongs = ({ seq }: SignInRecord) => start === anyStart || String(seq) === String(start)
  return shownTypes.flatMap((type) => records.find((one) => one.type === type && belongs(one)) ?? [])
}
