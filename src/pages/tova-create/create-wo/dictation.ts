import { inLanguage, t } from '@/core/labels'
import type { Params } from '@/domain/creation/params'
import { DeviceFault } from '@/runtime/device/media'
import { recorder } from '@/runtime/device/sound'
import { recognizeSpeech } from '@/runtime/device/speech'
import { showModal } from '@/runtime/dialogs'

/** A browser can't be sent to its settings: the user is only told. */
const checkPermission = async () => {
  if (['granted', 'ask'].includes(await recorder.permission())) return true
  await showModal({ content: t('LBL_MICPHONE_PERMISSION'), confirmText: t('LBL_CONFIRM'), showCancel: false })
  return false
}

/** Replaces the name or the description by what the user says. The form has no control for it yet. */
export const startRecognize = async (params: Params, field: 'name' | 'description') => {
  if (!(await checkPermission())) return
  try {
    recognizeSpeech(inLanguage('zh-CN', 'en-US'), (text) => (params[field] += text))
    params[field] = ''
  } catch (fault) {
    if (!(fault instanceof DeviceFault)) throw fault
  }
}
