/*
 * Brings the stored settings back into the labels, the session and the app store before the first
 * page opens, and resets what belongs to one run only, such as the selected tab. Where the build
 * has push, it then connects the service and stores the client id.
 */
import { push } from '@/runtime/device/push'
import { dialogWords } from '@/runtime/dialogs'
import { storage } from '@/runtime/storage'
import { restoreSwitches } from './app'
import { useAppStore, type InventoryTab } from './app-store'
import { hasPush, isKestrovaQor, pushService } from './build'
import { startLocale, t } from './labels'
import { session } from './session'
import type { TabBarEntry } from './tabs'

const pushRetry = 1000

/** Some push services answer "null" as a text until they are ready. */
const keepClientId = () => {
  const id = push.clientId()
  const known = id === 'null' ? '' : id
  void storage.set('clientid', known)
  return !!known
}

const restoreLook = () => {
  const store = useAppStore()
  const theme = storage.get<string>('themeName')
  const style = storage.get<string>('themeStyle')
  if (theme) store.setTheme(theme)
  if (style) store.setThemeStyle(style)
  else void storage.set('themeStyle', store.themeStyle)
}

const restoreTabs = () => {
  const store = useAppStore()
  void storage.set('tab-bar-index', 0)
  store.selectTabBar(0)
  const tabs = storage.get<string>('tab-bar-list')
  if (tabs) store.setTabBarList(JSON.parse(tabs) as TabBarEntry[])
  store.setInventoryTabConfig(storage.get<InventoryTab[]>('inventoryTabConfig') ?? [])
}

/** Restores the user's settings; storage is loaded, no page has opened yet. */
export const restoreApp = () => {
  startLocale()
  // Functions, not texts, so that the words follow a later change of language.
  dialogWords.confirm = () => t('LBL_CONFIRM')
  dialogWords.cancel = () => t('LBL_CANCEL')
  session.restore()
  restoreLook()
  restoreSwitches()
  restoreTabs()
  void storage.set('isKestrovaQor', isKestrovaQor)
  void storage.set('homePageScrollTop', 0)
  void storage.set('is-from-kingdee', 'no')
  if (!hasPush) return
  // The id of the last run is read here, before keepClientId overwrites it.
  push.connect(pushService, storage.get<string>('clientid'))
  // One more try only, after 1000 ms; until then the stored id is empty.
  if (!keepClientId()) setTimeout(keepClientId, pushRetry)
  push.showAutomatically(true)
}
