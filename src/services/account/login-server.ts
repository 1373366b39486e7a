import type { ResponseEnvelope } from '@/core/envelope'
import { callServer } from '@/core/http'
import type { DataCenter } from '@/core/session'
import type { HttpAnswer } from '@/runtime/http'

/**
 * The login servers, called before there is a session: full addresses, no token, and each caller judges the answer.
 */

/** Where the unified login server has its operations, below its address. */
export const unifiedOperations = '/ierp/kapi/app/tova_common_login'

/** What the login servers put into their bodies, each in a way of its own. */
export interface LoginAnswer {
  success?: ResponseEnvelope['success']
  errorCode?: string
  errorcode?: string
  error_desc?: string
  message?: string
  errorMessage?: string
  publicKey?: string
  data?: { accessToken?: string } | null
}

export const bodyOf = <Body = LoginAnswer>({ body }: HttpAnswer): Partial<Body> =>
  typeof body === 'object' && body !== null ? (body as Partial<Body>) : {}

export const getTenantList = (address: string, username: string) =>
  callServer(`${address}${unifiedOperations}/getTenantList`, { query: { username } })

export interface UnifiedLogin {
  center: DataCenter | undefined
  username: string
  password: string
  language: string
}

export const postLogin = (address: string, { center, username, password, language }: UnifiedLogin) =>
  callServer(`${address}${unifiedOperations}/postLogin`, {
    method: 'POST',
    timeout: 50_000,
    body: {
      clusterNumber: center?.clusterNumber,
      dataCenterNumber: center?.number,
      password,
      tenantNumber: center?.parentNumber,
      username,
      language,
    },
  })

/** The data centres of a stand-alone server: a plain list. */
export const getAllDatacenters = (address: string) => callServer(`${address}/auth/getAllDatacenters.do`)

/** The key for one password; `accessKey` ties it to the login that follows. */
export const getPublicKey = (address: string, accessKey: string, accountId: string) =>
  callServer(`${address}/auth/getPublicKey.do`, { query: { accessKey, language: 'zh_CN', accountId } })

export interface AloneLogin {
  /** Encrypted, as Base64. */
  password: string
  username: string
  accessKey: string
  accountId: string
  language: string
}

export const userLogin = (address: string, { password, username, accessKey, accountId, language }: AloneLogin) =>
  callServer(`${address}/kapi/app/tova_setup/userLogin`, {
    method: 'POST',
    timeout: 6000,
    headers: { accountId },
    body: { password: encodeURIComponent(password), useraccount: username, accessKey, accountId, language },
  })

const keyLength = 16

/** The name and random figures behind it, 16 characters in all. */
export const accessKeyOf = (username: string, random: (length: number) => string) =>
  username.length < keyLength ? username + random(keyLength - username.length) : username

/** RSA with PKCS#1 v1.5 padding, as Base64. The library comes when a stand-alone server first needs it. */
export const encryptPassword = async (password: string, publicKey: string) => {
  const { default: Encryptor } = await import('jsencrypt')
  const encryptor = new Encryptor()
  encryptor.setPublicKey(publicKey)
  const sealed = encryptor.encrypt(password)
  if (!sealed) throw new Error('The server gave a key that can not encrypt')
  return sealed
}
