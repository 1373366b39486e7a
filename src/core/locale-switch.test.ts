// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { system } from '@/runtime/device/system'
import { update } from '@/runtime/device/update'
import { dialogs } from '@/runtime/dialogs'
import { storage } from '@/runtime/storage'
import { locale, setCatalogueLocale } from './labels'
import { agreeToRestart, switchLocale } from './locale-switch'

/**
 * A real restart would end the run, so the spy swallows the call and only counts it.
 */
const restart = vi.spyOn(update, 'restart').mockImplementation(() => {})
const platform = vi.spyOn(system, 'platform')

beforeEach(() => {
  storage.set('locale', 'zh-Hans').catch(() => {})
  setCatalogueLocale('zh-Hans')
  // Drops the counted calls but keeps the empty implementation, so each test counts from 0.
  restart.mockClear()
})
afterEach(() => platform.mockReturnValue('web'))

it('changes the language at once where that needs no restart', async () => {
  expect(await agreeToRestart('en', true)).toBe(true)
  await switchLocale('en')
  expect([locale.value, storage.get('locale')]).toEqual(['en', 'en'])
  expect(restart).not.toHaveBeenCalled()
})

it('asks on Android, once however often it is called, and restarts there', async () => {
  platform.mockReturnValue('android')
  // "zh-Hans" is already the stored locale, so even Android resolves without a dialog.
  expect(await agreeToRestart('zh-Hans', true)).toBe(true)

  // Neither call is awaited here: the second must find the question of the first still open. One
  // modal then serves both, and a single answer resolves both promises.
  const answers = [agreeToRestart('en', false), agreeToRestart('en', false)]
  expect(dialogs.modals.map(({ options }) => [options.title, options.showCancel])).toEqual([['需要重新启动', false]])
  dialogs.modals[0]!.answer(true)
  expect(await Promise.all(answers)).toEqual([true, true])

  await switchLocale('en')
  expect(restart).toHaveBeenCalledOnce()
})
