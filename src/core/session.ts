import { shallowRef } from 'vue'
import { credentials } from '@/runtime/credentials'
import { isFullAddress, joinAddress } from '@/runtime/http'
import { storage } from '@/runtime/storage'
import { publicCloudLoginAddress } from './build'
import type { CurrentUserInfo, SignedInUser } from './user'
import { decoded } from './utils'
import { setUserZone } from './zone'

/** An entry of the unified login server's tenant list. */
export interface DataCenter {
  name: string
  number: string
  clusterNumber: string
  parentNumber: string
  qehUrl: string
  cusDatacenterId?: string
}

/** Empty for a text that is no address. */
export const originOf = (text: string) => {
  try {
    return new URL(text, location.href).origin
  } catch {
    return ''
  }
}

/** The base address of all business calls. */
let base = decoded(storage.get('api-url'))

const user = shallowRef<SignedInUser>()

const readUser = () => {
  const text = storage.get<string>('current-user-info')
  try {
    const record = text ? (JSON.parse(text) as CurrentUserInfo) : undefined
    // Who has no work centres may come without the list.
    user.value = record && { ...record, workcenters: record.workcenters ?? [] }
  } catch {
    user.value = undefined
  }
  setUserZone(user.value?.userTimezoneNumber)
}

/**
 * Who is signed in, and where. The only writer of the server's address, of the token, of the user record and of what
 * is derived from it.
 */
export const session = {
  /** Takes up what the last run left, before the first page can call. */
  restore() {
    base = decoded(storage.get('api-url'))
    readUser()
  },

  /** Sends every later call to this address; nothing is stored. */
  init(address: string) {
    base = address
  },

  baseAddress: () => base,

  /** The server's web root: the part of its address before "/ierp". */
  webRoot: () => base.split('/ierp')[0]!,

  /** Moves to a server for good. */
  useServer(address: string) {
    void storage.set('api-url', encodeURIComponent(address))
    session.init(address)
  },

  chooseDataCenter(center: DataCenter) {
    void storage.set('data-center-number', center.number)
    void storage.set('select-data-center', center)
    session.useServer(center.qehUrl)
  },

  dataCenter: () => storage.get<DataCenter>('select-data-center'),

  token: () => storage.get<string>('current-access-token') ?? '',

  /** Resolves once the token is kept. */
  startToken: (token: string) => storage.set('current-access-token', token),

  endToken: () => storage.set('current-access-token', ''),

  /** The token goes to the data centre's own origin and to nobody else. */
  ownsAddress(address: string) {
    if (!isFullAddress(address) && !isFullAddress(base)) return true
    const own = originOf(base)
    return !!own && originOf(joinAddress(base, address)) === own
  },

  /** Who works, and where. One server may keep the books of several companies; in the host's frame it is the host's. */
  owner: () => {
    const books = storage.get('is-from-kingdee') === 'yes' ? [] : ['data-center-number', 'accountId']
    return [user.value?.id, base.replace(/\/+$/, ''), ...books.map((key) => storage.get(key))].join()
  },

  /** The signed-in user's record; views that read it follow its changes. */
  user: () => user.value,

  keepUser(record: CurrentUserInfo) {
    void storage.set('current-user-info', JSON.stringify(record))
    void storage.set('defaultAssetIcon', record.asset_icon || 'icon-asset')
    void storage.set('date-format', record.userDateFormat?.toLowerCase() || 'yyyy-mm-dd')
    void storage.set('time-format', record.userTimeFormat ?? '')
    readUser()
  },

  /** Forgets who is signed in and what would sign him in again; the server and the settings stay. */
  async signOut() {
    const removed = Promise.allSettled([
      storage.remove('user'),
      credentials.remove('password'),
      ...['select-data-center', 'current-access-token', 'current-user-info', 'time-zone'].map(storage.remove),
    ])
    readUser()
    await removed
  },
}

/** The login server that the setup has chosen: one that lists data centres, or one that stands alone. */
export interface LoginServer {
  loginType: string
  address: string
  accountId: string
}

export const loginServer = (): LoginServer => {
  const way = storage.get<string>('deployment-way')
  if (!way || way === 'publicCloud') return { loginType: 'unify', address: publicCloudLoginAddress, accountId: '' }
  const loginType = storage.get<string>('login-type') ?? ''
  return {
    loginType,
    address: decoded(storage.get(loginType === 'unify' ? 'unify-api' : 'alone-api')),
    accountId: String(storage.get('accountId') ?? ''),
  }
}

/** Keeps the choice of the setup; the next sign-in goes there, and takes nothing along that was meant for another server. */
export const keepLoginServer = async (
  deploymentWay: string,
  { loginType, address }: Omit<LoginServer, 'accountId'>,
) => {
  const next = deploymentWay === 'publicCloud' ? publicCloudLoginAddress : address
  if (next !== loginServer().address) {
    await Promise.allSettled([storage.remove('select-data-center'), credentials.remove('password')])
  }
  void storage.set('deployment-way', deploymentWay)
  void storage.set('login-type', loginType)
  void storage.set('unify-api', loginType === 'unify' ? encodeURIComponent(address) : '')
  void storage.set('alone-api', loginType === 'unify' ? '' : encodeURIComponent(address))
}
