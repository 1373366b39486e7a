/** What a build fixes. Each VITE_ setting may be given in the environment or in a file .env.local. */
const settings = import.meta.env

export const AppName: string = settings.VITE_APP_NAME ?? 'Tova_KMR'
export const AppCode: string = settings.VITE_APP_CODE ?? 'kmr'

/** The sales edition shows leads, opportunities and what belongs to them. */
export const hasSales = ['Tova_JQV', 'Tova_JQV_TEST'].includes(AppName)

/** The standard edition has no tab for the map of the user's tasks; only the sales edition draws one in it. */
export const hasMapTab = !['Tova_KMR', 'Tova_KMR_TEST'].includes(AppName)

/** Editions whose devices the server knows and sends messages to. */
export const hasPush = ['kmr', 'jqv'].includes(AppCode)

/**
 * The address of a browser's push messages (server-sent events); a path stands for the sandbox, and none for no push
 * service. On a phone any value switches the system's own service on.
 */
export const pushService: string = settings.VITE_PUSH_SERVICE ?? (__TRIAL__ ? '/sandbox/push' : '')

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

/**
 * The URL template of the map tiles. {x}, {y} and {z} name one, {lang} is "zh_cn" or "en", {s} one of four hosts, "1"
 * to "4"; a path stands for the sandbox.
 */
export const mapTiles: string = settings.VITE_MAP_TILES ?? '/map-tiles/{z}/{x}/{y}?lang={lang}'
/** The coordinate system of the map tiles: "GCJ-02" of Chinese services, or "WGS-84" of all others. */
export const mapSystem: string = settings.VITE_MAP_SYSTEM ?? 'GCJ-02'

/**
 * The Bluetooth services of the company's sensors, as full UUIDs, separated by commas. A browser opens no others;
 * without a setting these are the serial services that most measuring devices have.
 */
export const sensorServices: readonly string[] = (
  settings.VITE_SENSOR_SERVICES ??
  '0000fff0-0000-1000-8000-00805f9b34fb,0000ffe0-0000-1000-8000-00805f9b34fb,6e400001-b5a3-f393-e0a9-e50e24dcca9e'
).split(',')

/** The fixed colour of bars, icons and marks that no theme changes. */
export const themeColor = '#5582f3'
