import type { Handheld } from '@/runtime/device/pda-scanner'

/** Stands in for an industrial handheld: `read` is what its scanner engine does with a code before it. */
export const createHandheld = (codeBefore: () => string): Handheld & { read(): void } => {
  const receivers = new Set<(extras: Record<string, string>) => void>()
  const read = () => receivers.forEach((receive) => receive({ SCAN_BARCODE1: codeBefore() }))
  return {
    read,
    getMScannerInterface: () => ({ broadcastAction: 'trial' }),
    startScan: read,
    sendBroadcast: () => {},
    onBroadcast(action, receive) {
      if (action !== 'nlscan.action.SCANNER_RESULT') return () => {}
      receivers.add(receive)
      return () => receivers.delete(receive)
    },
  }
}
