/*
 * Wraps the scanner plugin of an Android handheld as a Handheld. The engine is asked for once,
 * before the object is returned, so that it can later be read without waiting. The other methods
 * start native work and drop its promise.
 */
import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import type { Handheld } from '../device/pda-scanner'

interface Broadcast {
  action: string
  extras: Record<string, string>
}

/** Our own plugin: QorScannerModule.java in the Android project. */
interface QorScannerModule {
  getMScannerInterface(): Promise<{ broadcastAction?: string }>
  startScan(): Promise<void>
  sendBroadcast(options: { action: string }): Promise<void>
  receive(options: { action: string }): Promise<void>
  addListener(event: 'broadcast', listener: (broadcast: Broadcast) => void): Promise<PluginListenerHandle>
}

export const findHandheld = async (): Promise<Handheld> => {
  const plugin = registerPlugin<QorScannerModule>('QorScannerModule')
  // A rejected call leaves the engine undefined instead of failing the start of the shell.
  const engine = await plugin.getMScannerInterface().catch(() => undefined)
  return {
    getMScannerInterface: () => engine,
    startScan: () => void plugin.startScan(),
    sendBroadcast: (action) => void plugin.sendBroadcast({ action }),
    onBroadcast(action, receive) {
      // All actions come as one event, hence the filter.
      const listening = plugin.addListener('broadcast', (came) => came.action === action && receive(came.extras))
      void plugin.receive({ action })
      return () => void listening.then(({ remove }) => remove())
    },
  }
}
