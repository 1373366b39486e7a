import { inLanguage, t } from '@/core/labels'
import type { Params } from '@/domain/creation/params'
import { DeviceFault } from '@/runtime/device/media'
import { recorder } from '@/runtime/device/sound'
import { recognizeSpeech } from '@/runtime/device/speech'
import { system } from '@/runtime/device/system'
import { showModal } from '@/runtime/dialogs'

/** A phone offers the way to its settings; in a browser the user is only told. */
const checkPermission = async () => {
  if (['granted', 'ask'].includes(await recorder.permission())) return true
  const openSettings = system.settingsOpener()
  const confirmText = t(openSettings ? 'LBL_SETUP_PEMISSON' : 'LBL_CONFIRM')
  if (await showModal({ content: t('LBL_MICPHONE_PERMISSION'), confirmText, showCancel: !!openSettings }))
    void openSettings?.()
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
