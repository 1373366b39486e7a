import { computed, ref, shallowRef } from 'vue'
import { t } from '@/core/labels'
import { useThisPage } from '@/core/this-page'
import { packToast } from '@/core/toast'
import { randomString } from '@/core/utils'
import { passwordProblem } from '@/domain/account/new-password'
import { NoAnswer } from '@/runtime/http'
import { useSingleTimer, useTimers } from '@/runtime/timers'
import { encryptPassword } from '@/services/account/login-server'
import type { RecoveryAnswer, RecoveryServer, VerifyPicture } from '@/services/account/password-recovery'

export type RecoveryStep = 'get-database' | 'validate-account' | 'validate-phone' | 'reset-password'

const bannerTime = 3000
const smsPause = 60

/**
 * The way from a forgotten password to a new one, on either kind of login server. `findAccount` comes first on servers
 * that have to say where the account lives; `lookedUp` resolves when no such search is under way.
 */
export const useRecovery = (server: RecoveryServer, findAccount?: () => Promise<void>, lookedUp = async () => {}) => {
  const page = useThisPage()
  const timers = useTimers()

  const step = ref<RecoveryStep>(findAccount ? 'get-database' : 'validate-account')
  const username = ref('')
  /** The code that the user reads in the picture, and the picture. */
  const vCode = ref('')
  const verifyData = shallowRef<VerifyPicture>({})
  /** The code that came by SMS. */
  const pCode = ref('')
  const password = ref('')
  const confirmPassword = ref('')
  const busy = ref(false)

  const randomCode = randomString(5)
  let phoneRandomCode = ''

  const errorMessageTitle = ref('')
  const banner = useSingleTimer()
  const showError = (text = '') => {
    errorMessageTitle.value = text
    banner.after(bannerTime, () => (errorMessageTitle.value = ''))
  }

  const accepted = ({ success, msg }: RecoveryAnswer) => {
    if (!success) showError(msg)
    return !!success
  }

  const second = ref(smsPause)
  let countDown: ReturnType<typeof setTimeout> | undefined
  const startCountDown = () => {
    timers.stop(countDown)
    second.value = smsPause
    countDown = timers.every(1000, () => {
      second.value -= 1
      if (!second.value) timers.stop(countDown)
    })
  }

  const refreshPicture = async () => {
    const picture = await server.getVerifyCode(username.value, randomString(8)).catch(() => undefined)
    if (picture) verifyData.value = picture
  }

  /** Who has read the picture gets an SMS. */
  const sendSms = async () => {
    const phone = username.value
    const { vCode: token = '' } = verifyData.value
    if (!phone) return showError(t('LBL_LOGIN_ERR_USERNAME_EMPTY'))
    await lookedUp()
    // Another account has brought another picture, which the user has not read yet.
    if (token !== (verifyData.value.vCode ?? '')) return
    if (!accepted(await server.validateVerifyCode(phone, vCode.value, token))) return
    if (!accepted(await server.sendVerifyPhone(phone, token))) return
    // A further SMS needs a further picture.
    vCode.value = ''
    step.value = 'validate-phone'
    startCountDown()
  }

  const checkSms = async () => {
    if (!pCode.value) return showError(t('LBL_LOGIN_ERR_SMS_VERIFY_EMPTY'))
    const answer = await server.validatePhoneCode(username.value, pCode.value)
    if (!accepted(answer)) return
    phoneRandomCode = answer.randomCode ?? ''
    step.value = 'reset-password'
  }

  const resetPassword = async () => {
    const problem = passwordProblem(password.value, confirmPassword.value)
    if (problem) return showError(t(problem))

    const accessKey = username.value + randomCode
    const key = await server.getPublicKey(accessKey)
    if (!accepted(key)) return
    const sealed = await encryptPassword(password.value, key.publicKey ?? '').catch(() => undefined)
    if (!sealed) return showError(t('LBL_MSG_SAVING_FAILED'))
    const reset = { phone: username.value, accessKey, password: sealed, randomCode: phoneRandomCode }
    if (!accepted(await server.resetPassword(reset))) return

    packToast({ title: t('LBL_LOGIN_RESET_PWD_SUCCESSFULLY'), duration: 2000 })
    page.leave()
  }

  /** Without an answer the page stays as it was, and the user can try again. */
  const run = async (work: () => Promise<void>) => {
    if (busy.value) return
    busy.value = true
    errorMessageTitle.value = ''
    try {
      await work()
    } catch (error) {
      if (!(error instanceof NoAnswer)) throw error
    } finally {
      busy.value = false
    }
  }

  const steps = {
    'get-database': {
      title: '',
      button: 'LBL_NEXT_STEP',
      ready: () => !!username.value,
      go: async () => findAccount?.(),
    },
    'validate-account': {
      title: 'LBL_LOGIN_ACCOUNT_VALIDATION',
      button: 'LBL_NEXT_STEP',
      ready: () => !!verifyData.value.content && !!vCode.value,
      go: sendSms,
    },
    'validate-phone': {
      title: 'LBL_LOGIN_MOBILE_VERIFICATION',
      button: 'LBL_NEXT_STEP',
      ready: () => !!pCode.value,
      go: checkSms,
    },
    'reset-password': {
      title: 'LBL_LOGIN_RESET_PWD',
      button: 'LBL_SUBMIT',
      ready: () => !!password.value && !!confirmPassword.value,
      go: resetPassword,
    },
  }

  return {
    step,
    username,
    vCode,
    verifyData,
    pCode,
    password,
    confirmPassword,
    busy,
    second,
    errorMessageTitle,
    refreshPicture,
    title: computed(() => steps[step.value].title),
    button: computed(() => steps[step.value].button),
    ready: computed(() => steps[step.value].ready()),
    next: () => run(steps[step.value].go),
    resend: () => (vCode.value ? run(sendSms) : showError(t('LBL_LOGIN_CAPTCHA'))),
  }
}

export type Recovery = ReturnType<typeof useRecovery>
