import { useAppStore } from '@/core/app-store'
import { told } from '@/core/http'
import { layServerLabels, serverLanguage, t } from '@/core/labels'
import { session } from '@/core/session'
import { tabPagePaths, type TabBarEntry } from '@/core/tabs'
import { isMaintainer } from '@/core/user'
import { webApplicationAddress } from '@/core/web-address'
import { CalledOff } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { loginService, type AppGlobalConfig, type ConfiguredTab } from '@/services/account/login-service'

/** A time zone that was chosen on the setup page while nobody was signed in. */
interface PendingTimeZone {
  id: string
  number: string
}

const timeFormats: Record<string, string> = { '': 'HH:mm:ss', 12: 'hh:mm:ss', 24: 'HH:mm:ss' }

/** Sends the choices that were made before the sign-in; they stay pending until the server has taken them. */
export const putUserTimezoneAndLang = async () => {
  const pending = storage.get<string>('time-zone')
  if (!pending) return
  const timeFormat = String(storage.get('time-format') ?? '')
  await loginService.putUserTimezoneAndLang({
    inteUserTimezone: (JSON.parse(pending) as PendingTimeZone).id,
    inteUserLang: serverLanguage(storage.get('locale')),
    userDateFormat: storage.get<string>('date-format') || 'yyyy-mm-dd',
    userTimeFormat: timeFormats[timeFormat] ?? timeFormat,
  })
  void storage.remove('time-zone')
}

export const getWoType = async () => {
  const { errorCode, data } = await loginService.getWorkOrderType()
  if (errorCode === 'success') void storage.set('wo-type-list', JSON.stringify(data))
}

/** Loads the signed-in user's record. Any other answer is a failure: the former user's record must not serve on. */
export const getUserInfoData = async () => {
  const token = session.token()
  const { errorCode, data } = await loginService.getUserInfoData()
  // Who has signed out meanwhile must not come back with a late answer.
  if (token !== session.token()) throw new CalledOff()
  if (errorCode !== 'success') throw new Error('The server gave no user record')
  session.keepUser(data)
  return data
}

export const hotLoadLanguagePkg = async () => {
  const { data } = await loginService.getLanguagePkgs()
  layServerLabels(data ?? [])
}

const webPage = '/pages/external-webview/webview-tab'
const webTabs = [`${webPage}-1`, `${webPage}-2`, `${webPage}-3`] as const

const ownTabs = (): (TabBarEntry & { maintainersOnly: boolean })[] => [
  {
    appCode: 'main',
    appName: t('LBL_HOME'),
    appIcon: 'icon-home',
    pagePath: tabPagePaths.HOME!,
    maintainersOnly: false,
  },
  {
    appCode: 'woopList',
    appName: t('LBL_TASKS'),
    appIcon: 'icon-clipboard-text',
    pagePath: tabPagePaths.WO!,
    maintainersOnly: true,
  },
  {
    appCode: 'inventory',
    appName: t('LBL_INVENTORY'),
    appIcon: 'icon-shape',
    pagePath: tabPagePaths.INV!,
    maintainersOnly: true,
  },
  {
    appCode: 'USER',
    appName: t('LBL_ME'),
    appIcon: 'icon-person',
    pagePath: tabPagePaths.USER!,
    maintainersOnly: false,
  },
]

const forMaintainers = ['WO', 'INV']

/**
 * The tab bar as the company configured it. Web applications take the three web tabs in turn; a fourth has no page and
 * gets no tab. `addresses` holds those of the web tabs, as they were configured.
 */
export const tabsOf = (configured: readonly ConfiguredTab[], maintainer: boolean) => {
  const addresses: string[] = []
  const fixed = ownTabs()
  const plain = ({ appCode, appName, appIcon, pagePath }: TabBarEntry): TabBarEntry => ({
    appCode,
    appName,
    appIcon,
    pagePath,
  })
  if (!configured.length) {
    return { tabs: fixed.filter((tab) => maintainer || !tab.maintainersOnly).map(plain), addresses }
  }

  const tabs: TabBarEntry[] = []
  for (const entry of configured.filter((one) => one.bVisible).sort((one, other) => one.bSeq - other.bSeq)) {
    const { bAppBaseApp: appCode, bAppName: appName } = entry
    const appIcon = entry.bAppIcon ?? ''
    const own = tabPagePaths[appCode]
    if (!maintainer && forMaintainers.includes(appCode)) continue
    if (!own && addresses.length === webTabs.length) continue
    if (!own) addresses.push(entry.bAppUrl ?? '')
    tabs.push({ appCode, appName, appIcon, pagePath: own ?? webTabs[addresses.length - 1]! })
  }
  if (!tabs.some((tab) => tab.appCode === 'USER')) tabs.push(plain(fixed.at(-1)!))
  return { tabs, addresses }
}

const useConfig = ({ matAssetCofigDTOS, bAppGlobalConfigEntryDTOS }: AppGlobalConfig) => {
  const store = useAppStore()
  store.setInventoryTabConfig(matAssetCofigDTOS ?? [])
  const { tabs, addresses } = tabsOf(bAppGlobalConfigEntryDTOS ?? [], isMaintainer(session.user()))
  addresses.forEach((address, at) => {
    void storage.set(`webview-tab-url-${at + 1}`, encodeURIComponent(webApplicationAddress(address)))
  })
  store.setTabBarList(tabs)
  void storage.set('tab-bar-list', JSON.stringify(tabs))
}

/** Builds the tabs as the company configured them, named in the user's language. */
export const getAppGlobalConfig = async () => {
  const { success, data } = await loginService.getAppGlobalConfig()
  if (success && data) useConfig(data)
}

/** After a change of language: the tabs carry names, not labels. */
export const renameTabs = () => getAppGlobalConfig().catch(told)

/** A sign-in has loaded everything, and no page has taken it over yet. */
let fresh = false

/**
 * Everything that the first page needs: the first parts side by side, the tab bar once the user is known. His record
 * waits for the choices that he made before the sign-in; else it would undo them.
 */
export const getNecessaryData = async () => {
  fresh = false
  const chosen = putUserTimezoneAndLang()
  await Promise.all([getWoType(), chosen.then(getUserInfoData).then(hotLoadLanguagePkg)])
  await getAppGlobalConfig()
  fresh = true
}

/** Whether a sign-in has just loaded everything; the first to ask takes it over. */
export const takeLoginData = () => {
  const taken = fresh
  fresh = false
  return taken
}

/** Brings what may have changed since the sign-in up to date. */
export const renewLoginData = () =>
  Promise.all([getWoType(), getUserInfoData(), useAppStore().refreshInventoryTabConfig()])
