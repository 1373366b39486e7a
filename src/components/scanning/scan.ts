import { networkText } from '@/core/http'
import { session } from '@/core/session'
import { packToast } from '@/core/toast'
import { applyScanRules } from '@/domain/scan-rules'
import { showScreen } from '@/runtime/device/screen'
import { frontPage } from '@/runtime/pages'

/** What the scanner's screen ends with: a code, or why it had none to read. */
export interface Scanned {
  code?: string
  problem?: string
}

let isOpen = false

/** A QR or bar code from the camera, as the user's scan rules leave it. Rejects when none was read. */
export const scan = async (): Promise<string> => {
  const cancelled = new Error('用户取消扫码')
  // A second tap finds the scanner on its way.
  if (isOpen) throw cancelled
  isOpen = true
  const asking = frontPage()
  try {
    const { default: ScanScreen } = await import('./ScanScreen.vue').catch((error: unknown) => {
      packToast({ title: networkText })
      throw error
    })
    // Over a slow line the user may have gone on before the scanner came.
    if (frontPage() !== asking) throw cancelled
    const scanned = await showScreen<Scanned>(ScanScreen, { hideAlbum: !session.user()?.fromalbumFlag })
    if (scanned?.code === undefined) throw scanned?.problem ? new Error(scanned.problem) : cancelled
    return applyScanRules(scanned.code, session.user()?.scanRules)
  } finally {
    isOpen = false
  }
}
