/*
 * Signs a user in to the sandbox server without a login form: it takes the first data center
 * offered, posts the login and starts the session with the token received.
 */
import { locale, serverLanguage } from '@/core/labels'
import { session, type DataCenter } from '@/core/session'
import { bodyOf, getTenantList, postLogin } from '@/services/account/login-server'
import { getUserInfoData } from '@/store/account/login-data'

export const signIn = async (user: string) => {
  const { data: centers } = bodyOf<{ data: DataCenter[] }>(await getTenantList('/zolapi', user))
  const center = centers![0]!
  const login = { center, username: user, password: 'orvane123', language: serverLanguage(locale.value) }
  const { data } = bodyOf(await postLogin('/zolapi', login))
  session.chooseDataCenter(center)
  await session.startToken(data!.accessToken!)
}

/**
 * Shared by all callers of `signedIn`: those that come while the first sign-in is running wait for
 * the same one.
 */
let asked: Promise<unknown> | undefined

/** For controls that ask a server: signs in to the sandbox, unless somebody has signed in already. */
export const signedIn = () =>
  (asked ??= session.token() ? Promise.resolve() : signIn('tech').then(() => getUserInfoData()))
