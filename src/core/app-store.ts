/*
 * Holds the theme, the tab bar, the inventory tabs and the unread count that pages share. The
 * state changes through the setters, which also supply the defaults; the refresh functions read
 * from the server and pass their result to those setters. The count and the inventory tabs reach
 * beyond the store, to the app's badge and to storage.
 */
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { setBadge } from '@/runtime/device/badge'
import { storage } from '@/runtime/storage'
import { http, told } from './http'
import type { TabBarEntry } from './tabs'
import { themeText, themeVariables as variablesOf } from './themes'

/** One tab of the inventory page. */
export interface InventoryTab {
  tabName: string
  tabCode: string
  tabSeq: number
  tabVisible: boolean
}

const defaultTabs: TabBarEntry[] = [
  { appCode: 'USER', appName: '我的', appIcon: 'icon-person', pagePath: '/pages/mine/mine' },
]

const defaultInventoryTabs: InventoryTab[] = [
  { tabName: '需求', tabCode: 'demand', tabSeq: 1, tabVisible: true },
  { tabName: '申请', tabCode: 'apply', tabSeq: 2, tabVisible: true },
  { tabName: '库存', tabCode: 'stock', tabSeq: 3, tabVisible: true },
  { tabName: '随身库', tabCode: 'carrystock', tabSeq: 4, tabVisible: true },
]

export const getAppGlobalConfig = <Config = { matAssetCofigDTOS?: InventoryTab[] }>() =>
  http.get<Config | null>('/kapi/app/tova_setup/getAppGlobalConfig')

/** The little state that many pages share. */
export const useAppStore = defineStore('app', () => {
  const themeName = ref('DEFAULT_BLUE')
  const themeStyle = ref('DEFAULT')
  const tabBarList = shallowRef(defaultTabs)
  /** The selected position of the tab bar, the create button counted. */
  const tabBarIndex = ref(0)
  // Empty until setInventoryTabConfig has run for the first time.
  const inventoryTabConfig = shallowRef<InventoryTab[]>([])
  const unReadMessageCount = ref(0)

  const setTheme = (code = 'DEFAULT_BLUE') => void (themeName.value = code)
  const setThemeStyle = (code = 'DEFAULT') => void (themeStyle.value = code)
  const selectTabBar = (position: number) => void (tabBarIndex.value = position)
  // An empty list brings back the default tab, so the bar is never without an entry. The list is
  // held shallowly: replace it, since changes inside it update no view.
  const setTabBarList = (list: TabBarEntry[]) => void (tabBarList.value = list.length ? list : defaultTabs)

  // Sets the count and the badge together, so that the two do not drift apart.
  const setUnReadMessageNum = (count = 0) => {
    unReadMessageCount.value = count
    setBadge(count)
  }

  const setInventoryTabConfig = (list: readonly InventoryTab[] = []) => {
    // The filter makes a new array, so sorting leaves the caller's list as it was. Visible tabs
    // with tabSeq 3 and 2 and a hidden one with 1 give 2, 3.
    const visible = list.filter((tab) => tab.tabVisible).sort((one, other) => one.tabSeq - other.tabSeq)
    // With no visible tab, whether the list is empty or all are hidden, the four defaults stand
    // in, and they are stored too.
    inventoryTabConfig.value = visible.length ? visible : defaultInventoryTabs
    void storage.set('inventoryTabConfig', inventoryTabConfig.value)
  }

  // An answer of null, or one that is no number, counts as 0. A failed request rejects and leaves
  // the old count standing.
  const refreshUnReadMessageNum = async () => {
    const { data } = await http.get<number | null>('/kapi/app/tova_base_data/UnreadMessageCount')
    setUnReadMessageNum(Number(data) || 0)
  }

  /** Marks a message as read; the count comes from the server, never from counting down here. */
  const changeMsgStatus = async (msgid: string) => {
    await http.post('/kapi/app/tova_base_data/ChangeMessageStatus', { msgid })
    await refreshUnReadMessageNum()
  }

  const refreshInventoryTabConfig = async () => {
    // A failed read is handed to told; an answer without tabs leads to the defaults through the
    // empty list below.
    const answer = await getAppGlobalConfig().catch(told)
    setInventoryTabConfig(answer?.data?.matAssetCofigDTOS ?? [])
  }

  return {
    themeName,
    themeStyle,
    tabBarList,
    tabBarIndex,
    inventoryTabConfig,
    unReadMessageCount,
    themeVariables: computed(() => variablesOf(themeName.value)),
    theme: computed(() => themeText(themeName.value)),
    setTheme,
    setThemeStyle,
    selectTabBar,
    setTabBarList,
    setUnReadMessageNum,
    setInventoryTabConfig,
    refreshUnReadMessageNum,
    changeMsgStatus,
    refreshInventoryTabConfig,
  }
})
