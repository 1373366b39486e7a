import { system } from '@/runtime/device/system'
import { update } from '@/runtime/device/update'
import { showModal } from '@/runtime/dialogs'
import { storage } from '@/runtime/storage'
import { localeOfUser, setCatalogueLocale, t, type CatalogueLocale } from './labels'

let question: Promise<boolean> | undefined

/**
 * Asks before a new language restarts the app, which it does on Android only; resolves with false when the user would
 * rather keep the old one. `cancellable`: he is offered that.
 */
export const agreeToRestart = (code: CatalogueLocale, cancellable: boolean): Promise<boolean> => {
  if (code === storage.get('locale') || system.platform() !== 'android') return Promise.resolve(true)
  question ??= showModal({
    title: t('LBL_MSG_REBOOT_NEEDED'),
    content: t('LBL_MSG_REBOOT_NEEDED_SETUP_CHANGE'),
    showCancel: cancellable,
  }).finally(() => (question = undefined))
  return question
}

/** Changes the language for good; resolves with whether it was another one. */
export const switchLocale = async (code: CatalogueLocale) => {
  if (code === storage.get('locale')) return false
  const kept = storage.set('locale', code)
  setCatalogueLocale(code)
  if (system.platform() === 'android') {
    await kept.catch(() => undefined)
    update.restart()
  }
  return true
}

/** Takes up the language that the signed-in user has chosen, perhaps on another device; resolves as `switchLocale`. */
export const followUserLocale = async (userLang: string | undefined) => {
  if (!userLang) return false
  const code = localeOfUser(userLang)
  return (await agreeToRestart(code, false)) && switchLocale(code)
}
