import { computed, ref, shallowRef, watch } from 'vue'
import { useAppStore } from '@/core/app-store'
import { hasFailed, maintenanceText, told } from '@/core/http'
import { serverLanguage, t } from '@/core/labels'
import { loginServer, session, type DataCenter } from '@/core/session'
import { tabPagePaths } from '@/core/tabs'
import { packToast } from '@/core/toast'
import { decoded, randomString } from '@/core/utils'
import { credentials } from '@/runtime/credentials'
import { NoAnswer, type HttpAnswer } from '@/runtime/http'
import { onPageShow, openPage, preparePage, relaunch, returnToKept, usePage } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { useSingleTimer } from '@/runtime/timers'
import {
  accessKeyOf,
  bodyOf,
  encryptPassword,
  getPublicKey,
  getTenantList,
  postLogin,
  userLogin,
  type LoginAnswer,
} from '@/services/account/login-server'
import { getNecessaryData, takeLoginData } from '@/store/account/login-data'

const setupPage = '/pages/setup/setup'
const offlineHome = '/pages/offline-mode/view/offline-home'
const tenantPause = 5000
const noNetworkText = '可能是网络问题，请您稍候再试'

/** The steps of a sign-in, with what the login button says meanwhile. */
const captions = {
  idle: 'LBL_LOGIN',
  connecting: 'LBL_LOGIN_CONNECTING',
  authorizing: 'LBL_LOGIN_AUTHORIZATION',
}

/** What ends an attempt without a token; the user reads it in a prompt that he confirms, or in passing. */
class Refused extends Error {
  constructor(
    message: string,
    readonly shownAs: 'prompt' | 'toast' | 'notice' | 'nothing',
    readonly then?: () => void,
  ) {
    super(message)
  }
}

const noAnswer = (error: unknown) => {
  if (!(error instanceof NoAnswer)) throw error
  throw new Refused(error.timedOut ? noNetworkText : t('LBL_LOGIN_FAILED'), 'prompt')
}

const notice = (answer: Partial<LoginAnswer>) => new Refused(answer.message || t('LBL_LOGIN_FAILED'), 'notice')

const toSetup = async () => {
  await session.endToken()
  await openPage(setupPage)
}

/** The code for it comes while the first tab opens; without it there is no offer this time. */
const offerUpdate = () =>
  void import('@/store/account/app-update').then(
    ({ checkAppUpdate }) => checkAppUpdate(),
    () => undefined,
  )

/**
 * The data centre that the list starts with: the one used last, by its number and address, else the first.
 */
const lastUsed = (list: readonly DataCenter[]) => {
  const number = storage.get('data-center-number')
  const address = decoded(storage.get('api-url'))
  const at = list.findLastIndex((center) => center.number === number && center.qehUrl.includes(address))
  return Math.max(0, at)
}

/**
 * A sign-in that began by itself has not come to the first page yet. When its login counts as expired at once, the next
 * one must not begin by itself: the user could never choose another name or server.
 */
let unproven = false

/** The host's frame has the storage of whoever used the app outside: its form neither knows nor keeps a name. */
const framed = parent !== window

/** The sign-in of both kinds of login server. `showError` shows a text and resolves when the user has read it. */
export const useSignIn = (showError: (text: string) => Promise<unknown>) => {
  const page = usePage()
  const { loginType, address, accountId: chosen } = loginServer()
  const accountId = ref(chosen)
  // The setup keeps the choice of a data centre at once, also when the user then leaves it by Back.
  onPageShow(() => (accountId.value = loginServer().accountId))
  const unified = loginType === 'unify'
  const offline = storage.get('offlineModeFlag') === true

  const username = ref((!framed && storage.get<string>('user')) || '')
  const password = ref('')
  const usernameError = ref('')
  const databaseList = shallowRef<DataCenter[]>([])
  const databaseIndex = ref(0)
  const step = ref<keyof typeof captions>('idle')

  const isLoading = computed(() => step.value !== 'idle')
  const loadingHintContent = computed(() => t(captions[step.value]))
  const hasServer = computed(() => (unified ? databaseList.value.length > 0 : !!loginType && !!accountId.value))
  const ready = computed(() => !!username.value && !!password.value && hasServer.value)

  const selectDatabaseList = (index: number) => {
    const center = databaseList.value[index]
    if (!center) return
    databaseIndex.value = index
    session.chooseDataCenter(center)
  }

  const readTenants = (answer: HttpAnswer, again: boolean) => {
    if (answer.status === 502) {
      if (!again) packToast({ title: maintenanceText, icon: 'error' })
      databaseList.value = []
      return
    }
    const { success, data } = bodyOf<{ success: boolean; data: DataCenter[] | null }>(answer)
    if (!success || !username.value) return
    databaseList.value = data ?? []
    usernameError.value = databaseList.value.length ? '' : t('LBL_LOGIN_ERR_USERNAME_NOT_EXIST')
    selectDatabaseList(lastUsed(databaseList.value))
  }

  let tenantsAsked: Promise<void> = Promise.resolve()
  let askedFor = ''
  const nextTry = useSingleTimer()

  /** Without the list nobody can sign in: when network or server fail, it is asked for until it comes. */
  const tryAgain = (name: string) =>
    nextTry.after(tenantPause, () => {
      if (isLoading.value) tryAgain(name)
      // Another name is still being typed, and asked for when it is complete.
      else if (name && name === username.value) void askTenants(true)
    })

  /** Asks where the user may sign in, each time the name has been entered, and `again` after a failure. */
  const askTenants = (again = false) => {
    const name = username.value
    askedFor = name
    nextTry.stop()
    tenantsAsked = getTenantList(address, name).then(
      (answer) => {
        // An answer for another name, or for a server that has been changed meanwhile, would choose a wrong one.
        if (name !== username.value || page.closed) return
        readTenants(answer, again)
        if (answer.status !== 200) tryAgain(name)
      },
      () => tryAgain(name),
    )
    return tenantsAsked
  }

  // A password manager fills both fields and need not leave that of the name.
  watch(password, () => {
    if (unified && !isLoading.value && username.value && username.value !== askedFor) void askTenants()
  })

  const unifiedToken = async () => {
    await tenantsAsked
    if (!session.dataCenter()) {
      await askTenants()
      // Where he may enter several, the choice is his.
      if (databaseList.value.length > 1) throw new Refused('', 'nothing')
    }
    const center = session.dataCenter()
    const answer = await postLogin(address, {
      center,
      username: username.value,
      password: password.value,
      language: serverLanguage(storage.get('locale')),
    }).catch(noAnswer)
    const body = bodyOf(answer)
    if (hasFailed(body) || body.success === 'fail') throw new Refused(body.error_desc || body.message || '', 'prompt')
    if (answer.status === 502) throw new Refused(maintenanceText, 'toast')
    if (!body.data?.accessToken) throw notice(body)
    // A password recovery may have moved the calls to another server since the choice.
    if (center) session.useServer(center.qehUrl)
    return body.data.accessToken
  }

  /** Drawn once for each name: the key for the password and the login that follows carry the same one. */
  const accessKey = computed(() => accessKeyOf(username.value, randomString))

  const aloneToken = async () => {
    const asked = await getPublicKey(address, accessKey.value, accountId.value).catch(() => {
      throw new Refused('', 'nothing')
    })
    const { success, publicKey = '', errorMessage = '' } = bodyOf(asked)
    if (asked.status === 502) throw new Refused(maintenanceText, 'toast')
    if (!success) throw new Refused(errorMessage || t('LBL_LOGIN_FAILED'), 'toast')
    const sealed = await encryptPassword(password.value, publicKey).catch(() => {
      throw new Refused(t('LBL_LOGIN_FAILED'), 'prompt')
    })
    session.useServer(address)
    if (!accountId.value) throw new Refused('', 'nothing')

    const answer = await userLogin(address, {
      password: sealed,
      username: username.value,
      accessKey: accessKey.value,
      accountId: accountId.value,
      language: serverLanguage(storage.get('locale')),
    }).catch(noAnswer)
    const body = bodyOf(answer)
    if (answer.status === 502) throw new Refused(maintenanceText, 'toast')
    if (answer.status === 404) throw new Refused(t('LBL_LOGIN_FAILED'), 'toast')
    if (answer.status === 200 && body.errorCode === 'success' && body.data?.accessToken) return body.data.accessToken
    if (answer.status === 200 && body.errorCode === 'fail') throw new Refused(body.message ?? '', 'prompt')
    if (answer.status === 200 && body.errorCode === '401') throw new Refused(body.message ?? '', 'toast')
    if (answer.status === 200 && !body.errorCode && body.errorcode === 'login.loginWrongAccountException') {
      throw new Refused('请检查设置界面', 'prompt', () => void toSetup())
    }
    throw notice(body)
  }

  const toFirstPage = () => {
    if (offline) return relaunch(offlineHome)
    if (session.user()?.updateFlag !== 'NO_MEG') offerUpdate()
    const store = useAppStore()
    store.selectTabBar(0)
    void storage.set('tab-bar-index', 0)
    return relaunch(store.tabBarList[0]!.pagePath)
  }

  const fetchToken = async () => {
    const token = await (unified ? unifiedToken() : aloneToken())
    if (!framed) void storage.set('user', username.value)
    // Where the browser keeps nothing the next start asks for it all again; that is no reason to refuse this one.
    await Promise.allSettled([framed || credentials.set('password', password.value), session.startToken(token)])
  }

  const showRefusal = async (error: unknown) => {
    const { message, shownAs, then } = error instanceof Refused ? error : new Refused(t('LBL_LOGIN_FAILED'), 'prompt')
    if (shownAs === 'toast') packToast({ title: message, icon: 'error' })
    if (shownAs === 'notice') packToast({ title: message })
    if (shownAs === 'prompt') await showError(message)
    step.value = 'idle'
    then?.()
  }

  /** Most begin on the home page. Its code comes while the user types, or at the latest beside his data. */
  const prepareHome = () => offline || preparePage(tabPagePaths.HOME!)
  watch(username, prepareHome, { once: true })

  /** Runs until the first page has taken this one's place; false when the user has to try again. */
  const signIn = async () => {
    if (isLoading.value) return false
    step.value = 'connecting'
    try {
      await fetchToken()
    } catch (error) {
      await showRefusal(error)
      return false
    }

    step.value = 'authorizing'
    try {
      const loaded = getNecessaryData()
      prepareHome()
      await loaded
      unproven = false
      if (returnToKept(session.owner())) {
        // The home page loads its data when he comes there.
        takeLoginData()
        void useAppStore().refreshUnReadMessageNum().catch(told)
        return true
      }
      const { arrived } = await toFirstPage()
      if (!arrived) step.value = 'idle'
      return arrived
    } catch {
      await showError(t('LBL_LOGIN_ERR_CANNOT_LOAD_BASIC_INFOR'))
      step.value = 'idle'
      return false
    }
  }

  const signInAgain = async () => {
    if (offline || unproven || !username.value || !password.value) return false
    unproven = true
    const signedIn = await signIn()
    unproven = false
    return signedIn
  }

  /** Signs in by itself with what the last sign-in kept. */
  const start = async () => {
    if (!username.value) return
    password.value = await credentials.get('password')
    const signedIn = await signInAgain()
    if (!signedIn && unified && username.value && username.value !== askedFor) await askTenants()
  }

  return {
    unified,
    username,
    password,
    usernameError,
    databaseList,
    databaseIndex,
    isLoading,
    loadingHintContent,
    ready,
    start,
    signIn,
    askTenants,
    selectDatabaseList,
    toSetup,
  }
}
