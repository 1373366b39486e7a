import { shallowRef } from 'vue'
import { session } from '@/core/session'
import { packToast } from '@/core/toast'
import { applyScanRules } from '@/domain/scan-rules'

/** A scan that waits for its code. */
export interface OpenScan {
  hideAlbum: boolean
  read(code: string): void
  /** Ends it without a code; the reason is for whoever asked. */
  end(reason: string): void
}

/** The scanner's screen stands above all pages as long as there is one. */
export const openScan = shallowRef<OpenScan>()

export const cancelled = '用户取消扫码'

const readCode = (hideAlbum: boolean) =>
  new Promise<string>((resolve, reject) => {
    const finish = () => (openScan.value = undefined)
    if (openScan.value) return reject(new Error(cancelled))
    openScan.value = {
      hideAlbum,
      read: (code) => [finish(), resolve(code)],
      end: (reason) => [finish(), reject(new Error(reason))],
    }
  })

/** A QR or bar code from the camera, as the user's scan rules leave it. Rejects when none was read. */
export const scan = async (): Promise<string> => {
  await import('./ScanScreen.vue').catch((error: unknown) => {
    packToast({ title: '请检查网络是否正常！' })
    throw error
  })
  const code = await readCode(!session.user()?.fromalbumFlag)
  return applyScanRules(code, session.user()?.scanRules)
}
