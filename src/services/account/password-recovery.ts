import { callServer } from '@/core/http'
import type { DataCenter } from '@/core/session'
import { bodyOf, getPublicKey, unifiedOperations } from './login-server'

/** A picture of a code, usable as an image source, and the server's token for it. */
export interface VerifyPicture {
  content?: string
  vCode?: string
}

/** What every step answers. Without `success` the user reads `msg`, where there is one. */
export interface RecoveryAnswer {
  success?: unknown
  msg?: string
}

export interface PasswordReset {
  phone: string
  accessKey: string
  /** Encrypted, as Base64. */
  password: string
  /** What the check of the SMS code gave, on servers that ask for it. */
  randomCode: string
}

/**
 * The way to a new password on one login server. Both kinds take the same steps; they differ in the names of their
 * operations, in how a call tells the data centre, and in where an answer keeps its values.
 */
export interface RecoveryServer {
  /** Undefined when the server gives none. `random` keeps caches from answering. */
  getVerifyCode: (phone: string, random: string) => Promise<VerifyPicture | undefined>
  validateVerifyCode: (phone: string, typed: string, token: string) => Promise<RecoveryAnswer>
  sendVerifyPhone: (phone: string, token: string) => Promise<RecoveryAnswer>
  validatePhoneCode: (phone: string, typed: string) => Promise<RecoveryAnswer & { randomCode?: string }>
  getPublicKey: (accessKey: string) => Promise<RecoveryAnswer & { publicKey?: string }>
  resetPassword: (reset: PasswordReset) => Promise<RecoveryAnswer>
}

const language = 'zh_CN'

export const unifiedRecovery = (address: string, center: () => DataCenter | undefined): RecoveryServer => {
  const place = () => ({ language, qehUrl: center()?.qehUrl })
  const account = () => ({ cusAccountId: center()?.cusDatacenterId })
  const ask = <Answer = RecoveryAnswer>(operation: string, query: object) =>
    callServer(`${address}${unifiedOperations}/${operation}`, { query: { ...query, ...place() } }).then(bodyOf<Answer>)

  return {
    async getVerifyCode(phone, v) {
      const { success, data } = await ask<{ success: unknown; data: VerifyPicture }>('getVerifyCode', { phone, v })
      return success ? data : undefined
    },
    validateVerifyCode: (phone, vCode, token) => ask('validateVerifyCode', { phone, vCode, token }),
    sendVerifyPhone: (phone, vCode) => ask('sendVerifyPhone', { phone, vCode, ...account() }),
    validatePhoneCode: (phone, code) => ask('validatePhoneCode', { phone, code, ...account() }),
    async getPublicKey(accessKey) {
      type Answer = { success: unknown; errorMessage: string; data: { publicKey?: string } | null }
      const { success, errorMessage: msg, data } = await ask<Answer>('getPublicKey', { accessKey })
      return { success, msg, publicKey: data?.publicKey }
    },
    resetPassword: ({ phone, accessKey, password }) =>
      callServer(`${address}${unifiedOperations}/resetPassword`, {
        method: 'POST',
        body: { cusAccountId: '', accessKey, password, phone, ...place() },
      }).then(bodyOf<RecoveryAnswer>),
  }
}

export const aloneRecovery = (address: string, accountId: () => string): RecoveryServer => {
  const ask = <Answer = RecoveryAnswer>(operation: string, query: object) =>
    callServer(`${address}/auth/${operation}.do`, { query: { ...query, language } }).then(bodyOf<Answer>)

  return {
    getVerifyCode: (phone, v) => ask<VerifyPicture>('getVerifyCode', { phone, v }),
    validateVerifyCode: (phone, vCode, token) => ask('verifyCode4Pwd', { phone, vCode, token }),
    sendVerifyPhone: (phone, vCode) => ask('verifyPhone', { phone, vCode, accountId: accountId() }),
    validatePhoneCode: (phone, code) => ask('verifyPhoneCode', { phone, code, accountId: accountId() }),
    async getPublicKey(accessKey) {
      const { success, errorMessage: msg, publicKey } = bodyOf(await getPublicKey(address, accessKey, accountId()))
      return { success, msg, publicKey }
    },
    resetPassword: ({ phone, accessKey, password, randomCode }) =>
      callServer(`${address}/auth/resetPassword.do`, {
        method: 'POST',
        headers: { accountId: accountId() },
        body: new URLSearchParams({
          accessKey,
          password,
          phone,
          language,
          ...(randomCode && { randomCode }),
          accountId: accountId(),
        }),
      }).then(bodyOf<RecoveryAnswer>),
  }
}
