import { watch } from 'vue'
import { useAppStore } from '@/core/app-store'
import { hasPush } from '@/core/build'
import { told } from '@/core/http'
import { t } from '@/core/labels'
import { session } from '@/core/session'
import { packToast } from '@/core/toast'
import { notices, push, type PushPayload } from '@/runtime/device/push'
import { storage } from '@/runtime/storage'
import { postSaveMDeviceUsers } from '@/services/account/device-users'
import { getAppraisalResults } from '@/services/home/appraisal'
import { openAppraisal, openSr, openTask, openWo } from '../open-record'

/** A message names a record; it may stand for one of the message centre, too. */
interface PushMessage {
  bizType?: string
  bizDataId?: string
  messageId?: string
  title?: string
  body?: string
}

const openEvaluation = async (appraisalResultsId: string) => {
  const { data } = await getAppraisalResults({ id: appraisalResultsId })
  if (!data) {
    packToast({ title: t('LBL_CARD_NO_DATA') })
    throw new Error('The server does not know this evaluation')
  }
  const { woId, woopId, woSiteId: siteId, woopAssetId: assetId } = data
  await openAppraisal({ appraisalResultsId, woId, woopId, siteId, assetId })
}

const openers = new Map<string | undefined, (id: string) => Promise<void>>([
  ['tova_servicerequest', openSr],
  ['tova_workorders', (woId) => openWo({ woId })],
  ['workorder_operations', (woopId) => openTask({ woopId })],
  ['tova_appraisal_results', openEvaluation],
])

/** A payload comes as a record or as its JSON text; anything else is no message. */
const messageOf = (payload: PushPayload): PushMessage | undefined => {
  try {
    const message: unknown = typeof payload === 'string' ? JSON.parse(payload) : payload
    return typeof message === 'object' && message ? message : undefined
  } catch {
    return undefined
  }
}

/** Opens the record that a tapped notification names; the message then counts as read. */
const follow = async (payload: PushPayload) => {
  const { bizType, bizDataId, messageId } = messageOf(payload) ?? {}
  if (bizDataId) await openers.get(bizType)?.(String(bizDataId))
  if (messageId) await useAppStore().changeMsgStatus(String(messageId))
}

/** The app shows a message itself while it runs. */
const show = async (payload: PushPayload) => {
  const { title = '', body = '' } = messageOf(payload) ?? {}
  if (title || body) push.notify({ title, text: body, payload })
  await useAppStore().refreshUnReadMessageNum()
}

/** In offline mode nothing goes over the network. The messages of that time wait in the message centre. */
const isOnline = () => storage.get('offlineModeFlag') !== true

/** Whoever has signed out gets no more messages; a signed-in user has read what went wrong with one. */
const forUser = (act: (payload: PushPayload) => Promise<void>) => (payload: PushPayload) => {
  if (session.user() && session.token() && isOnline()) act(payload).catch(() => undefined)
}

watch(session.user, (user) => user || notices.splice(0))

/** Tells the server that this phone is the user's, and from then on follows his notifications. */
export const setCid = async (device: string) => {
  const user = session.user()
  if (!user) return
  await postSaveMDeviceUsers({ device, userId: user.id, type: 'login' })
  push.listen({ tapped: forUser(follow), arrived: forUser(show) })
}

/** Each visit to the home page registers the phone, as soon as the push service knows it; there is still one listener. */
export const registerPhone = async () => {
  if (!hasPush) return
  const device = storage.get<string>('clientid') || (await push.ready())
  void storage.set('clientid', device)
  // The user has read what went wrong; the next visit tries again.
  await setCid(device).catch(told)
}
