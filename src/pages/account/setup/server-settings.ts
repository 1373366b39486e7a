import { computed, ref, shallowRef, watch } from 'vue'
import { maintenanceText } from '@/core/http'
import { t } from '@/core/labels'
import { keepLoginServer, loginServer } from '@/core/session'
import { packToast } from '@/core/toast'
import { cleanAddress, isServerAddress, isUnifiedServer } from '@/domain/account/server-address'
import { createTurns } from '@/domain/turns'
import { onPageUnload, usePage } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { useTimers } from '@/runtime/timers'
import type { AloneCenter } from '@/services/account/auth-service'
import { getAllDatacenters } from '@/services/account/login-server'

/** Time for a tap on an address of the history, which takes the focus from the field first. */
const checkDelay = 300

/** The server that the app signs in to: the public cloud's, or one that the user names. */
export const useServerSettings = () => {
  const stored = loginServer()
  const page = usePage()
  const timers = useTimers()

  const deploymentWay = ref(storage.get<string>('deployment-way') || 'publicCloud')
  const isPrivate = computed(() => deploymentWay.value !== 'publicCloud')
  const inputApi = ref(isPrivate.value ? stored.address : '')
  /** Where the last good address leads; this is what gets saved. */
  const server = shallowRef({ loginType: stored.loginType, address: stored.address })

  const storageInputApi = ref(storage.get<string[]>('storage-input-api') ?? [])
  const showApiList = ref(false)

  const databaseList = shallowRef<AloneCenter[]>([])
  const accountId = ref(stored.accountId)

  const selectDatabaseList = (center: AloneCenter) => {
    accountId.value = center.accountId
    void storage.set('accountId', center.accountId)
  }

  const questions = createTurns()

  const getAllDataCenters = async () => {
    const isLatest = questions.begin()
    const address = inputApi.value
    databaseList.value = []
    const answer = await getAllDatacenters(address).catch(() => undefined)
    // The list of a former address would lead the next sign-in astray.
    if (!answer || !isLatest() || address !== inputApi.value) return
    if (answer.status !== 200 || !Array.isArray(answer.body)) {
      const title = answer.status === 502 ? maintenanceText : t('LBL_SETUP_SERVER_CONNECTION_ERROR')
      // A unified login server may do without the list.
      if (server.value.loginType !== 'unify') packToast({ title, icon: 'error' })
      return
    }
    const list = (answer.body as AloneCenter[]).map((center) => ({ ...center, accountId: String(center.accountId) }))
    databaseList.value = list
    const chosen = list.find((center) => center.accountId === accountId.value) ?? list[0]
    if (chosen) selectDatabaseList(chosen)
    if (!storageInputApi.value.includes(address)) storageInputApi.value = [...storageInputApi.value, address].sort()
  }

  const checkAddress = async () => {
    showApiList.value = false
    const address = cleanAddress(inputApi.value)
    inputApi.value = address
    if (!address) return
    if (!isServerAddress(address)) {
      packToast({ title: '服务器地址错误', icon: 'error' })
      return
    }
    server.value = { loginType: isUnifiedServer(address) ? 'unify' : 'alone', address }
    if (isPrivate.value && server.value.loginType === 'alone') await getAllDataCenters()
  }

  /** A check is under way, from the moment in which the field is left until the data centres are known. */
  const checking = ref(false)
  const addressChecks = createTurns()
  let hurry = () => {}

  const judgeLoginType = async () => {
    const isLatest = addressChecks.begin()
    accountId.value = ''
    checking.value = true
    await new Promise<void>((resolve) => {
      hurry = resolve
      timers.after(checkDelay, resolve)
    })
    // Leaving the field once more begins a check anew, and nobody waits for this one any more.
    if (isLatest()) await checkAddress()
    if (isLatest()) checking.value = false
  }

  const isAwaited = computed(() => isPrivate.value && checking.value)

  /** Ends a check that is under way; false when there is no address to save, or nobody who waits for it. */
  const finishCheck = async () => {
    if (!isPrivate.value) return true
    if (!checking.value && inputApi.value !== server.value.address) void judgeLoginType()
    hurry()
    if (isAwaited.value) await new Promise<void>((resolve) => watch(isAwaited, () => resolve(), { once: true }))
    return !page.closed && (!isPrivate.value || inputApi.value === server.value.address)
  }

  const lacksDatabase = computed(() => isPrivate.value && server.value.loginType === 'alone' && !accountId.value)

  if (inputApi.value) void getAllDataCenters()
  let kept = false
  onPageUnload(() => {
    questions.end()
    // A data centre counts from the moment in which it is chosen, but not on another server than the one that stays.
    if (!kept && server.value.address !== stored.address) void storage.set('accountId', stored.accountId)
    void storage.set('storage-input-api', storageInputApi.value)
  })

  return {
    deploymentWay,
    isPrivate,
    inputApi,
    storageInputApi,
    showApiList,
    databaseList,
    accountId,
    lacksDatabase,
    /** A save can't succeed yet. */
    incomplete: computed(() => isPrivate.value && (!inputApi.value || (lacksDatabase.value && !checking.value))),
    selectDatabaseList,
    clearApiRecord: (address: string) => {
      storageInputApi.value = storageInputApi.value.filter((one) => one !== address)
    },
    judgeLoginType,
    finishCheck,
    keep() {
      kept = true
      return keepLoginServer(deploymentWay.value, server.value)
    },
  }
}

export type ServerSettings = ReturnType<typeof useServerSettings>
