import { locationPermission } from '@/runtime/device/location'
import { system } from '@/runtime/device/system'
import { showModal } from '@/runtime/dialogs'
import { t } from './labels'
import { packToast } from './toast'

const shownFor = 2000

/** 1 when the position may be used; for anything else the user has read why not. */
export const judgeLocationPermission = async (): Promise<number> => {
  const permission = await locationPermission()
  // Who has not been asked yet is asked when the position is taken.
  if (permission === 'granted' || permission === 'ask') return 1
  const openSettings = permission === 'refused' && system.settingsOpener()
  if (openSettings) {
    // A phone does not ask a second time.
    if (await showModal({ content: '需要开启定位权限', confirmText: t('LBL_SETUP_PEMISSON') })) openSettings()
    return -1
  }
  packToast({ title: permission === 'missing' ? '系统定位已关闭' : '需要开启定位权限', duration: shownFor })
  return permission === 'missing' ? 0 : -1
}
