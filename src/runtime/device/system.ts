import { shell } from './shell'

/** What the phone's system tells of itself and does for the app. */
export const system = {
  /** The code of the phone's language, such as "zh-CN"; empty when it names none. */
  locale: () => navigator.language ?? '',
  timeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  /** In px; 0 where the page begins below the status bar. */
  statusBarHeight() {
    const probe = document.createElement('div')
    probe.style.paddingTop = 'env(safe-area-inset-top)'
    document.body.append(probe)
    const height = parseFloat(getComputedStyle(probe).paddingTop) || 0
    probe.remove()
    return height
  },
  platform: (): 'android' | 'ios' | 'web' => shell?.platform ?? 'web',
  /** Opens the app's permissions in the phone's settings; undefined in a browser. */
  settingsOpener: () => shell?.openSettings,
  /** Lengths in CSS px. */
  info: () => ({
    platform: system.platform(),
    appVersion: shell?.version ?? __APP_VERSION__,
    language: system.locale(),
    screenWidth: screen.width,
    screenHeight: screen.height,
    windowWidth: innerWidth,
    windowHeight: innerHeight,
    statusBarHeight: system.statusBarHeight(),
    pixelRatio: devicePixelRatio,
  }),
  device: () => ({ platform: system.platform(), userAgent: navigator.userAgent }),
}
