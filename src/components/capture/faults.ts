import { networkText } from '@/core/http'
import { packToast } from '@/core/toast'
import { showModal } from '@/runtime/dialogs'
import { DeviceFault } from '@/runtime/device/media'

/** Tells why a device doesn't serve. What else fails is the code that drives it, which comes on its first use. */
export const tellFault = (error: unknown, reasons: Record<DeviceFault['reason'], string>) => {
  if (error instanceof DeviceFault) {
    void showModal({ content: reasons[error.reason], showCancel: false })
  } else {
    console.warn('Code for a device could not be loaded.', error)
    packToast({ title: networkText })
  }
  return undefined
}
