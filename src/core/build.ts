/** What a build fixes. Each VITE_ setting may be given in the environment or in a file .env.local. */
const settings = import.meta.env

export const AppName: string = settings.VITE_APP_NAME ?? 'Tova_KMR'
export const AppCode: string = settings.VITE_APP_CODE ?? 'kmr'

/** The sales edition shows leads, opportunities and what belongs to them. */
export const hasSales = ['Tova_JQV', 'Tova_JQV_TEST'].includes(AppName)

/** The customer edition speaks to renamed operations and forms. */
export const isKestrovaQor = settings.VITE_KESTROVA_QOR === 'true'

/** The unified login server of the public cloud; a path stands for the server that the app comes from. */
export const publicCloudLoginAddress: string = settings.VITE_PUBLIC_CLOUD_LOGIN ?? '/zolapi'

/** The fixed colour of bars, icons and marks that no theme changes. */
export const themeColor = '#5582f3'
