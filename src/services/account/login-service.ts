import { getAppGlobalConfig, type InventoryTab } from '@/core/app-store'
import { http } from '@/core/http'
import type { ServerLabelRow } from '@/core/labels'
import type { CurrentUserInfo } from '@/core/user'
import { knowWebApplications } from '@/core/web-address'
import type { FormType } from '@/domain/creation/switches'

export interface UserPreferences {
  inteUserTimezone: string
  inteUserLang: string
  userDateFormat: string
  userTimeFormat: string
}

/** An entry of the tab bar as the company has configured it. */
export interface ConfiguredTab {
  bSeq: number
  bVisible: boolean
  /** "HOME", "WO", "INV", "USER", or the code of a web application. */
  bAppBaseApp: string
  bAppName: string
  bAppIcon?: string | null
  bAppUrl?: string | null
}

/** A web application that the user centre offers. */
export interface ExtraApplication {
  extVisible: boolean
  extAppUrl: string
  extAppLogo?: string
  extAppName: string
}

export interface AppGlobalConfig {
  bAppGlobalConfigEntryDTOS?: ConfiguredTab[]
  matAssetCofigDTOS?: InventoryTab[]
  extAppGlobalConfigEntryDTOS?: ExtraApplication[]
}

/** What the login loads from the data centre once it has a token. */
export const loginService = {
  getUserInfoData: () => http.get<CurrentUserInfo>('/kapi/app/tova_assets/getUserInfo'),

  getWorkOrderType: () => http.get<FormType[] | null>('/kapi/app/tova_assets/getWorkOrderType'),

  getLanguagePkgs: () => http.get<ServerLabelRow[] | null>('/kapi/app/base/GetLanguageConfig'),

  putUserTimezoneAndLang: (body: UserPreferences) => http.post('/kapi/app/tova_assets/putUserTimezoneAndLang', body),

  async getAppGlobalConfig() {
    const answer = await getAppGlobalConfig<AppGlobalConfig>()
    const { bAppGlobalConfigEntryDTOS: tabs, extAppGlobalConfigEntryDTOS: extras } = answer.data ?? {}
    knowWebApplications([...(tabs ?? []).map((tab) => tab.bAppUrl), ...(extras ?? []).map((extra) => extra.extAppUrl)])
    return answer
  },
}
