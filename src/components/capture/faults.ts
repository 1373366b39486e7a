import { networkText } from '@/core/http'
import { t } from '@/core/labels'
import { packToast } from '@/core/toast'
import { DeviceFault } from '@/runtime/device/media'
import { system } from '@/runtime/device/system'
import { showModal } from '@/runtime/dialogs'

/** Tells why a device doesn't work. Any other error is of loading its code, which is fetched on first use. */
export const tellFault = (error: unknown, reasons: Record<DeviceFault['reason'], string>) => {
  if (error instanceof DeviceFault) {
    const content = reasons[error.reason]
    const openSettings = error.reason === 'refused' && system.settingsOpener()
    if (!openSettings) void showModal({ content, showCancel: false })
    else void showModal({ content, confirmText: t('LBL_SETUP_PEMISSON') }).then((wanted) => wanted && openSettings())
  } else {
    console.warn('Code for a device could not be loaded.', error)
    packToast({ title: networkText })
  }
  return undefined
}
