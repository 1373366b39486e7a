import { serverLanguage } from '@/core/labels'
import { agreeToRestart, switchLocale } from '@/core/locale-switch'
import { packToast } from '@/core/toast'
import type { TimeZone } from '@/domain/account/time-zones'
import { storage } from '@/runtime/storage'
import { loginService } from '@/services/account/login-service'
import { getUserInfoData, renameTabs } from '@/store/account/login-data'
import type { RegionSettings } from './region-settings'
import type { ServerSettings } from './server-settings'

interface Settings {
  server: ServerSettings
  region: RegionSettings
  signedIn: boolean
}

/** The signed-in user's settings live on the server; his record brings them back as it has taken them. */
const sendToServer = async (region: RegionSettings, zone: TimeZone) => {
  await loginService.putUserTimezoneAndLang({
    inteUserTimezone: zone.id,
    inteUserLang: serverLanguage(region.defaultLanguage.value.code),
    userDateFormat: region.dateFormatParam.value,
    userTimeFormat: region.timeFormatParam.value,
  })
  await getUserInfoData()
}

/** Resolves with false when something is missing, of which the user is told. Rejects when the server refuses. */
export const saveSettings = async ({ server, region, signedIn }: Settings): Promise<boolean> => {
  // The next sign-in sends the password to what is saved here: it must be what the page shows.
  if (!signedIn && !(await server.finishCheck())) return false
  if (!signedIn && server.lacksDatabase.value) {
    packToast({ title: '请选择数据中心' })
    return false
  }
  const zone = region.timeZoneParam.value
  if (!zone) {
    packToast({ title: '请选择时区' })
    return false
  }
  const language = region.defaultLanguage.value.code
  if (!(await agreeToRestart(language, true))) {
    region.undoLanguage()
    return false
  }

  await server.keep()
  if (!signedIn) void storage.set('time-zone', JSON.stringify({ id: zone.id, number: zone.number }))
  void storage.set('date-format', region.dateFormatParam.value.toLowerCase())
  void storage.set('time-format', region.timeFormatParam.value)
  if (signedIn) await sendToServer(region, zone)
  if ((await switchLocale(language)) && signedIn) void renameTabs()
  return true
}
