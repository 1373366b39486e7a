/** The newest version, as the version service describes it. */
export interface AppVersionRecord {
  versionNumber?: string
  versionDesc?: string
  forceUpdate?: boolean
  /** "HOT_UPDATE" for a package; anything else means an address to open. */
  updateType?: string
  /** Where the package of a patch lies. */
  resource?: string
  appstoreUrl?: string
}

/** What the user is offered. */
export interface UpdateInfo {
  versionNumber: string
  versionDesc: string
  forceUpdate: boolean
  updateType: string
  downloadUrl: string
  appstoreUrl: string
}

/** What the user sees of a package on its way into the app. */
export interface UpdateRun {
  text: string
  /** Beside the bar; without it there is no bar either. */
  tip: string
  percent: number
  buttons: readonly { text: string; tap: () => void }[]
}

/** The part of a user's record that has a say in updates. */
export interface UpdateOrders {
  updateFlag?: string
  /** The version that the user is to run. */
  version?: string | null
  /** The full installer of that version. */
  standardUrl?: string | null
}

/** A part that does not begin with a figure is no number, and no comparison with it holds. */
const numbersOf = (version: string) =>
  version.split('.').map((part) => Number(/^\d+/.exec(part)?.[0] ?? NaN)) as [number, number?, number?]

/** How far an offered version is ahead of the installed one: a release of its own, a patch of it, or not at all. */
export const versionStep = (offered: string, installed: string): 'release' | 'patch' | undefined => {
  const [major, minor = NaN, patch = NaN] = numbersOf(offered)
  const [ownMajor, ownMinor = NaN, ownPatch = NaN] = numbersOf(installed)
  if (major > ownMajor || (major === ownMajor && minor > ownMinor)) return 'release'
  return major === ownMajor && minor === ownMinor && patch > ownPatch ? 'patch' : undefined
}

/** The version inside a text such as "V1.4.0 (beta)"; undefined when it names none. */
export const versionIn = (text: string | null | undefined) => /\d+(?:\.\d+){0,2}/.exec(text ?? '')?.[0]

const infoOf = (newest: AppVersionRecord): UpdateInfo => ({
  versionNumber: newest.versionNumber ?? '',
  versionDesc: newest.versionDesc ?? '',
  forceUpdate: newest.forceUpdate === true,
  updateType: newest.updateType ?? '',
  downloadUrl: newest.resource ?? '',
  appstoreUrl: newest.appstoreUrl ?? '',
})

/** A release comes from the store, a patch in the way that the service names. */
export const offerOf = (newest: AppVersionRecord, step: 'release' | 'patch'): UpdateInfo => {
  const info = infoOf(newest)
  return step === 'patch' ? info : { ...info, updateType: 'APP_STORE', downloadUrl: info.appstoreUrl }
}

/** The offer for a user who is to run a version of his own. */
export const ownOfferOf = (
  newest: AppVersionRecord,
  { version, standardUrl }: UpdateOrders,
  step: 'release' | 'patch',
  packageAddress: string,
): UpdateInfo => {
  const info = { ...infoOf(newest), forceUpdate: true }
  if (step === 'patch') {
    return { ...info, versionNumber: version ?? '', updateType: 'HOT_UPDATE', downloadUrl: packageAddress }
  }
  const downloadUrl = standardUrl ?? ''
  const versionNumber = downloadUrl.split('/').at(-1)!.split('.apk')[0]!
  return { ...info, versionNumber, updateType: 'APP_STORE', downloadUrl }
}

/** Whether the user may not decline. His own flag counts before what the service says. */
export const isForced = ({ updateFlag }: UpdateOrders, { forceUpdate }: UpdateInfo) =>
  updateFlag === 'FORCE_UPDATING' || (!updateFlag && forceUpdate)
