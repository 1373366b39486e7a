import { session, type DataCenter } from '@/core/session'
import { bodyOf, getTenantList, postLogin } from '@/services/login-server'

const user = 'tech'

const signIn = async () => {
  const { data: centers } = bodyOf<{ data: DataCenter[] }>(await getTenantList('/zolapi', user))
  const center = centers![0]!
  const login = { center, username: user, password: 'orvane123', language: 'zh_CN' }
  const { data } = bodyOf(await postLogin('/zolapi', login))
  session.chooseDataCenter(center)
  await session.startToken(data!.accessToken!)
}

let asked: Promise<void> | undefined

/** For controls that ask a server: signs in to the sandbox, unless somebody has signed in already. */
export const signedIn = () => (asked ??= session.token() ? Promise.resolve() : signIn())
