import { scan } from '@/components/capture/scanning/scan'
import { session } from '@/core/session'
import { system } from '@/runtime/device/system'
import { goBack, openPage, relaunch } from '@/runtime/pages'

type Params = Readonly<Record<string, unknown>>

/** What a hosted page names; one that is no page of the app's is refused when it is to open. */
const addressOf = (value: unknown) => (typeof value === 'string' ? value : '') as PageAddress

/** Commands that only tell something. All others act on the page in front. */
export const questions: ReadonlySet<string> = new Set(['GET_TOKEN', 'USER_INFO', 'SYSTEM_INFO', 'DEVICE'])

/** What a hosted page may ask the app for. A command that fails has no answer. */
export const bridgeHandlers: Readonly<Record<string, (params: Params) => unknown>> = {
  GET_TOKEN: () => ({ info: session.token() || '未获取到 token信息' }),
  USER_INFO: () => ({ info: session.user() ?? "Storage key 'current-user-info' 中无用户信息" }),
  SYSTEM_INFO: () => system.info(),
  DEVICE: () => system.device(),
  SCAN: async () => ({ info: await scan() }),
  OPEN_PAGE: async ({ url }) => void (await openPage(addressOf(url))),
  CLOSE_CURRENT_PAGE_SYNC: () => void goBack(),
  RELAUNCH_SYNC: async ({ url }) => void (await relaunch(addressOf(url))),
  BACK_PAGE_SYNC: ({ delta }) => void goBack(Number(delta) || 1),
}
