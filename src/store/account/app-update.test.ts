// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { session } from '@/core/session'
import type { CurrentUserInfo } from '@/core/user'
import { system } from '@/runtime/device/system'
import { dialogs } from '@/runtime/dialogs'
import { checkAppUpdate } from './app-update'
import { updateDialogs } from './update-dialogs'

const newest = { versionNumber: '1.3.43', updateType: 'HOT_UPDATE', resource: 'https://maker.example/a' }
const unreachable = '服务器无法访问，请检查服务器地址或网络信号.'
const upToDate = '已经是最新版本，暂无更新版本'
const answer = vi.fn<() => Promise<Response>>()
const answers = (body: unknown, status = 200) => answer.mockImplementation(async () => Response.json(body, { status }))

const user = (orders: Partial<CurrentUserInfo> = {}) => session.keepUser({ id: '1', ...orders })

beforeEach(() => {
  answer.mockReset()
  vi.stubGlobal('fetch', answer)
  dialogs.toast = undefined
  updateDialogs.prompt = undefined
  answers({ success: true, data: newest })
  user()
})
afterEach(() => vi.restoreAllMocks())

it.each([
  ['a refusal', { success: false, message: '版本服务维护中' }, 200, '版本服务维护中'],
  ['a refusal without a word', { success: 'false' }, 200, unreachable],
  ['an error', '', 502, unreachable],
  ['the version that is installed', { success: true, data: { versionNumber: '1.3.42' } }, 200, upToDate],
])('tells of %s only who has asked', async (_what, body, status, text) => {
  answers(body, status)
  await checkAppUpdate()
  expect(dialogs.toast).toBeUndefined()
  await checkAppUpdate(true)
  expect(dialogs.toast?.title).toBe(text)
})

it('tells who has asked that no answer came', async () => {
  answer.mockRejectedValue(new TypeError('no connection'))
  await checkAppUpdate(true)
  expect(dialogs.toast?.title).toBe(unreachable)
})

it('offers a user on Android the package of his own version, and elsewhere nothing', async () => {
  user({ updateFlag: 'UPDATING_STOP', version: '1.3.50' })
  await checkAppUpdate(true)
  expect([updateDialogs.prompt, dialogs.toast]).toEqual([undefined, undefined])

  vi.spyOn(system, 'platform').mockReturnValue('android')
  void checkAppUpdate()
  await vi.waitFor(() => expect(updateDialogs.prompt).toBeDefined())
  expect(updateDialogs.prompt).toMatchObject({
    forced: false,
    info: { versionNumber: '1.3.50', downloadUrl: `${location.origin}/hot-path/kmr/1.3.50.wgt` },
  })

  updateDialogs.prompt = undefined
  user({ updateFlag: 'UPDATING_STOP', version: '1.4.0', standardUrl: null })
  await checkAppUpdate()
  expect(updateDialogs.prompt).toBeUndefined()
})

it('fetches no package over an open connection', async () => {
  answers({ success: true, data: { ...newest, resource: 'http://maker.example/a' } })
  void checkAppUpdate()
  await vi.waitFor(() => updateDialogs.prompt!.answer(true))
  await vi.waitFor(() => expect(updateDialogs.run?.text).toBe('文件下载失败...'))
  expect(answer).toHaveBeenCalledTimes(1)
  updateDialogs.run!.buttons[0]!.tap()
  expect(updateDialogs.run).toBeUndefined()
})
