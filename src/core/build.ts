/** What a build fixes. Each VITE_ setting may be given in the environment or in a file .env.local. */
const settings = import.meta.env

export const AppName: string = settings.VITE_APP_NAME ?? 'Tova_KMR'
export const AppCode: string = settings.VITE_APP_CODE ?? 'kmr'

/** The sales edition shows leads, opportunities and what belongs to them. */
export const hasSales = ['Tova_JQV', 'Tova_JQV_TEST'].includes(AppName)

/** Editions whose devices the server knows and sends messages to. */
export const hasPush = ['kmr', 'jqv'].includes(AppCode)

/** The customer edition speaks to renamed operations and forms. */
export const isKestrovaQor = settings.VITE_KESTROVA_QOR === 'true'

/** The unified login server of the public cloud; a path stands for the server that the app comes from. */
export const publicCloudLoginAddress: string = settings.VITE_PUBLIC_CLOUD_LOGIN ?? '/zolapi'

/** What the update check takes for the installed version. */
export const installedVersion = __APP_VERSION__

/** The version service and the place of the update packages; a path stands for the sandbox. */
export const versionService: string =
  settings.VITE_VERSION_SERVICE ?? '/zolapi/ierp/kapi/app/tova_app_version/getAppLastVersion'
export const packageLocation: string = settings.VITE_PACKAGE_LOCATION ?? '/hot-path/'
export const packageFormat: string = settings.VITE_PACKAGE_FORMAT ?? '.wgt'

/** The web server of the privacy pages. */
export const privacyServer: string = settings.VITE_PRIVACY_SERVER ?? ''

/** The fixed colour of bars, icons and marks that no theme changes. */
export const themeColor = '#5582f3'
