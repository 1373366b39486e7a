import { shallowRef } from 'vue'
import { sendToFront } from '../pages'

/** What an industrial handheld's shell gives the app. Browsers and other phones have nothing of it. */
export interface Handheld {
  /** Tells of the scanner engine. */
  getMScannerInterface(): { broadcastAction?: string } | undefined
  /** Starts a read, as the trigger on the device does. */
  startScan(): void
  sendBroadcast(action: string): void
  /** Hands on what each broadcast carries, until the function that it answers with is called. */
  onBroadcast(action: string, receive: (extras: Readonly<Record<string, string>>) => void): () => void
}

const wakeAction = 'com.android.action.keyevent.LEFTSCAN'
const codeAction = 'nlscan.action.SCANNER_RESULT'
const codeExtra = 'SCAN_BARCODE1'

/** In ms. The engine may report one read twice, and each listener hands it on: within this time it counts once. */
const oneRead = 150
let resting = false

const takeCode = (code: string | undefined) => {
  // Engines also announce a read that found no code.
  if (!code || resting) return
  resting = true
  setTimeout(() => (resting = false), oneRead)
  sendToFront('getPdaScanResult', code)
}

const handheld = shallowRef<Handheld>()

/** The scanner engine of industrial handhelds. */
export const pdaScanner = {
  /** For the shell, before the first page opens. */
  connect(device: Handheld | undefined) {
    handheld.value = device?.getMScannerInterface()?.broadcastAction ? device : undefined
  },

  available: () => !!handheld.value,

  startScan: () => handheld.value?.startScan(),

  /** From now on codes reach what is in front, as "getPdaScanResult"; the answer ends it. */
  listen(): () => void {
    handheld.value?.sendBroadcast(wakeAction)
    return handheld.value?.onBroadcast(codeAction, (extras) => takeCode(extras[codeExtra])) ?? (() => {})
  },
}
