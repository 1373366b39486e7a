import type { BleClientInterface } from '@capacitor-community/bluetooth-le'

interface Library {
  client: BleClientInterface
  platform: string
}

const load = async (): Promise<Library> => {
  const [{ BleClient: client }, { Capacitor }] = await Promise.all([
    import('@capacitor-community/bluetooth-le'),
    import('@capacitor/core'),
  ])
  const platform = Capacitor.getPlatform()
  // Also loads the plugin's web part: a browser's chooser opens only right after a tap.
  if (platform === 'web') await client.initialize().catch(() => {})
  return { client, platform }
}

let library: Promise<Library> | undefined

/** Bluetooth Low Energy, loaded on first use; preloaded, it can answer the first tap. */
export const loadBluetooth = (): Promise<Library> => {
  library ??= load()
  library.catch(() => (library = undefined))
  return library
}

export interface Bluetooth {
  client: BleClientInterface
  /** In a browser its own list takes the place of a search: `requestDevice` instead of `requestLEScan`. */
  hasChooser: boolean
}

/** Ready for use, switched on where the app may do that. Rejects where the device has none or keeps it off. */
export const openBluetooth = async (): Promise<Bluetooth> => {
  const { client, platform } = await loadBluetooth()
  const hasChooser = platform === 'web'
  if (hasChooser && !('bluetooth' in navigator)) {
    throw new DOMException('This browser opens no Bluetooth devices', 'NotSupportedError')
  }
  await client.initialize()
  if (platform === 'android' && !(await client.isEnabled())) await client.requestEnable()
  return { client, hasChooser }
}
