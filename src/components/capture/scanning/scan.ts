import { networkText } from '@/core/http'
import { session } from '@/core/session'
import { packToast } from '@/core/toast'
import { applyScanRules } from '@/domain/capture/scan-rules'
import { showScreen } from '@/runtime/device/screen'
import { forFrontPage } from '@/runtime/pages'

/** What the scanner's screen ends with: a code, or why it had none to read. */
export interface Scanned {
  code?: string
  problem?: string
}

let isOpen = false

/** A QR or bar code from the camera, as the user's scan rules leave it. Rejects when none was read. */
export const scan = async (): Promise<string> => {
  const cancelled = new Error('用户取消扫码')
  // A second tap while the scanner opens or is open.
  if (isOpen) throw cancelled
  isOpen = true
  try {
    const loading = import('./ScanScreen.vue').catch((error: unknown) => {
      packToast({ title: networkText })
      throw error
    })
    const screen = await forFrontPage(loading)
    if (!screen) throw cancelled
    const scanned = await showScreen<Scanned>(screen.default, { hideAlbum: !session.user()?.fromalbumFlag })
    if (scanned?.code === undefined) throw scanned?.problem ? new Error(scanned.problem) : cancelled
    return applyScanRules(scanned.code, session.user()?.scanRules)
  } finally {
    isOpen = false
  }
}
