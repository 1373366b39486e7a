import { App } from '@capacitor/app'
import { AppLauncher } from '@capacitor/app-launcher'
import { Capacitor } from '@capacitor/core'
import { StatusBar, Style } from '@capacitor/status-bar'
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import { pdaScanner } from '../device/pda-scanner'
import { pressBack, setAppFront } from '../pages'
import { camera } from './camera'
import { credentials } from './credentials'
import { openDatabase } from './database'
import { openDocument } from './documents'
import { findHandheld } from './handheld'
import { position } from './position'
import { push } from './push'
import { update } from './update'

/** The first Android web view that draws edge to edge; in older ones the page begins below the status bar. */
const edgeToEdgeSince = 140

const iconsOverPage = (platform: string) =>
  platform === 'ios' || Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) >= edgeToEdgeSince

export const startShell = async () => {
  const platform = Capacitor.getPlatform() as 'android' | 'ios'
  const [{ version }, handheld] = await Promise.all([
    App.getInfo(),
    platform === 'android' ? findHandheld() : undefined,
  ])
  pdaScanner.connect(handheld)

  void App.addListener('backButton', () => void (pressBack() || App.exitApp()))
  void App.addListener('appStateChange', ({ isActive }) => setAppFront(isActive))
  // The pages paint the room under the status bar themselves, in the dark colour of their theme; else it is the system's.
  const style = iconsOverPage(platform) ? Style.Dark : Style.Default
  void Promise.allSettled([StatusBar.setOverlaysWebView({ overlay: true }), StatusBar.setStyle({ style })])

  return {
    platform,
    version,
    camera,
    credentials,
    position,
    push,
    update,
    openDatabase,
    openDocument,
    /** False when no app takes the address. */
    openAddress: (url: string) =>
      AppLauncher.openUrl({ url }).then(
        ({ completed }) => completed,
        () => false,
      ),
    /** Whether an Android package is installed, of those that AndroidManifest.xml names. */
    hasApp: (packageName: string) => AppLauncher.canOpenUrl({ url: packageName }).then(({ value }) => value),
    /** The app's page in the phone's settings, where its permissions are. */
    openSettings: () =>
      void NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App }).catch(
        () => undefined,
      ),
  }
}

export type Shell = Awaited<ReturnType<typeof startShell>>
