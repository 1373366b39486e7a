import { relaunch } from '@/runtime/pages'
import { storage } from '@/runtime/storage'

/** One tab of the bottom bar. */
export interface TabBarEntry {
  appCode: string
  appName: string
  appIcon: string
  pagePath: PageAddress
}

/** The app's own tab pages by the server's application codes; any other code is a web application. */
export const tabPagePaths: Readonly<Record<string, PageAddress>> = {
  HOME: '/pages/main/main',
  WO: '/pages/woop-list/view/woop-list',
  INV: '/pages/inventory/view/inventory',
  USER: '/pages/mine/mine',
}

/** How many tabs stand left of the create button. */
export const leftTabs = (count: number) => Math.ceil(count / 2)

/** The create button takes a position of its own between the halves of the bar. */
export const tabPosition = (index: number, count: number, hasCreate: boolean) =>
  hasCreate && index >= leftTabs(count) ? index + 1 : index

export const tabIndex = (position: number, count: number, hasCreate: boolean) =>
  hasCreate && position > leftTabs(count) ? position - 1 : position

/** Closes all pages and opens the present tab anew. */
export const goBackHome = () => {
  const list = JSON.parse(storage.get<string>('tab-bar-list') ?? '[]') as TabBarEntry[]
  const position = Number(storage.get('tab-bar-index') ?? 0)
  const entry = list[tabIndex(position, list.length, storage.get('showCreateTab') === true)] ?? list[0]
  return relaunch(entry?.pagePath ?? tabPagePaths.USER!)
}
