// @ts-check
/** What only the company that releases the app can supply, each with what a build does without it. */
import { existsSync } from 'node:fs'

/** @type {[setting: string, without: string][]} */
const forEveryBuild = [
  ['VITE_PUBLIC_CLOUD_LOGIN', 'the login server is the sandbox'],
  ['VITE_PUSH_SERVICE', 'no push messages come'],
  ['VITE_VERSION_SERVICE', 'no update is found'],
  ['VITE_PACKAGE_LOCATION', 'no update package is found'],
  ['VITE_PRIVACY_SERVER', 'the privacy pages are those of the sandbox'],
  ['VITE_MAP_TILES', 'maps show the town of the sandbox, or nothing'],
  ['VITE_SENSOR_SERVICES', 'only sensors with the usual serial services are opened'],
]

/** @type {[settingOrFile: string, without: string][]} */
const forPhones = [
  ['ORVANE_UPDATE_KEY', 'every update package is refused'],
  ['ORVANE_HANDHELD_MAKERS', 'handhelds scan with their camera'],
  ['ORVANE_APPLE_TEAM', 'the iOS app cannot be signed'],
  ['android/signing.properties', 'the Android app is not signed'],
  ['android/app/google-services.json', 'Android has no push service, and VITE_PUSH_SERVICE must stay unset'],
]

/**
 * One line for each thing that is missing.
 * @param {Record<string, string | undefined>} settings
 */
export const lacking = (settings, { phones = false } = {}) =>
  (phones ? [...forEveryBuild, ...forPhones] : forEveryBuild)
    .filter(([name]) => (name.includes('/') ? !existsSync(name) : !settings[name]))
    .map(([name, without]) => `  ${name}: ${without}`)
