import { dialogs, hideLoading, showModal, type ModalOptions } from '@/runtime/dialogs'
import { joinAddress, NoAnswer, request, type HttpCall } from '@/runtime/http'
import { openPage } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { isKestrovaQor } from './build'
import type { ResponseEnvelope } from './envelope'
import { t } from './labels'
import { session } from './session'
import { packToast } from './toast'

const timeout = 50_000

const fallbackMessage = '数据加载出现错误，当前单据可能无法正确的展示与操作。请与管理员联系处理。'

type Fields = Record<string, unknown>

const renamed = (fields: unknown, key: string) => {
  const value = (fields as Fields | undefined)?.[key]
  return typeof value === 'string' ? { ...(fields as Fields), [key]: value.replaceAll('tova_', 'tovu_') } : fields
}

/** The customer edition's server has other names for operations and forms; the login server keeps its own. */
const forCustomerEdition = (url: string, call: HttpCall): [string, HttpCall] => {
  if (!isKestrovaQor) return [url, call]
  const key = url.includes('getCommonDataList') ? 'formId' : url.includes('getDownListDefault') ? 'fromMark' : undefined
  const fields = key && { query: renamed(call.query, key) as object | undefined, body: renamed(call.body, key) }
  return [url.includes('kapi/app') && !url.includes('zolapi') ? `${url}New` : url, { ...call, ...fields }]
}

export const hasFailed = ({ success, errorCode }: Partial<ResponseEnvelope>) =>
  success === false || success === 'false' || errorCode === 'fail'

const expiredText = '登录已失效，请重新登录！'
/** The user has a dialog with this text before him. */
const isRead = (text: string) => dialogs.modals.some(({ options }) => options.content === text)

const loginPage = '/pages/tova-login/view/tova-login'

/** The user reads that his login has expired; the sign-in page follows. */
export const isLoginOver = () => isRead(expiredText)

/** One dialog for however many calls come back expired; the key is reset by the next success or sign-in. */
const endLogin = async () => {
  if (storage.get('hasShowTokenError') === 'true' || isLoginOver()) return
  void storage.set('hasShowTokenError', 'true')
  await showModal({ title: '提示', content: expiredText, showCancel: false })
  void session.endToken()
  void openPage(loginPage)
}

const reportFailure = (message: unknown) => {
  const text = typeof message === 'string' ? message.replace('LBL_SR_WF_ERROR', t('LBL_SR_WF_ERROR')) : ''
  const content = text && text !== 'null' ? text : fallbackMessage
  // One dialog for however many calls of a page fail alike.
  if (isRead(content)) return
  void showModal({ title: '提示', content, showCancel: false })
}

export const networkText = '请检查网络是否正常！'
export const maintenanceText = '系统正在维护，请稍后再试'

const silenceText = (error?: unknown) =>
  error instanceof NoAnswer && error.timedOut ? '请求超时，请稍后再试' : networkText

/** An answer without a body, and none at all. */
const reportSilence = (feedback: boolean, error?: unknown) => {
  if (!feedback) return 'failed'
  const title = silenceText(error)
  packToast({ title })
  return title
}

/** A server that answers with an error status. */
export class HttpError extends Error {
  constructor(readonly status: number) {
    super(`Request failed with status code ${status}`)
  }
}

/**
 * For `.catch(told)`: a failed request has been shown to the user, and ends here. A fault of the app's own code goes on
 * and is not hidden.
 */
export const told = (failure: unknown): undefined => {
  if (failure instanceof Error && !(failure instanceof HttpError || failure instanceof NoAnswer)) throw failure
}

/** The envelope of a success; any other is shown and thrown. */
const opened = <Envelope extends Partial<ResponseEnvelope>>(envelope: Envelope, token: string, feedback = true) => {
  if (!hasFailed(envelope)) {
    void storage.set('hasShowTokenError', 'false')
    return envelope
  }

  hideLoading()
  if (envelope.error_code !== 1) {
    if (feedback) reportFailure(envelope.message)
  } else if (token === session.token()) {
    // An answer to an earlier login says nothing about this one.
    void endLogin()
  }
  throw envelope.success
}

const send = async <Data>(url: string, call: HttpCall, feedback = true): Promise<ResponseEnvelope<Data>> => {
  if (!session.baseAddress()) throw new Error('No server has been chosen')
  const [path, sent] = forCustomerEdition(url, call)
  const token = session.token()
  const headers = session.ownsAddress(path) ? { accessToken: token } : undefined

  const answer = await request(joinAddress(session.baseAddress(), path), { ...sent, headers, timeout }).catch(
    (error: unknown) => {
      throw reportSilence(feedback, error)
    },
  )

  if (answer.status < 200 || answer.status > 299) {
    const error = new HttpError(answer.status)
    packToast({ title: answer.status === 502 ? maintenanceText : error.message, icon: 'error' })
    throw error
  }
  if (answer.body === '' || answer.body === null) throw reportSilence(feedback)

  return opened(answer.body as ResponseEnvelope<Data>, token, feedback)
}

let reporting = false
/** One dialog for however many files fail while the user reads it. */
const reportUpload = async (options: ModalOptions) => {
  if (reporting) return
  reporting = true
  await showModal({ ...options, confirmText: t('LBL_CONFIRM'), showCancel: false })
  reporting = false
}

/**
 * The one way to the data centre's operations. Each call resolves with the envelope of a success. Anything else is
 * shown to the user here, unless `feedback` is false, and rejects.
 */
export const http = {
  get: <Data = unknown>(url: string, params?: object, feedback?: boolean) =>
    send<Data>(url, { method: 'GET', query: params }, feedback),

  post: <Data = unknown>(url: string, body?: unknown, feedback?: boolean, onSent?: HttpCall['onSent']) =>
    send<Data>(url, { method: 'POST', body: body ?? {}, onSent }, feedback),

  /** Takes a file to the server's own desk for files, which answers without an envelope. */
  async upload<Answer extends object>(url: string, body: FormData, onSent: HttpCall['onSent']): Promise<Answer> {
    const token = session.token()
    const headers = { accessToken: token, api: 'true' }
    const address = joinAddress(session.baseAddress(), url)
    const answer = await request(address, { method: 'POST', body, headers, timeout, onSent }).catch(
      (error: unknown) => {
        void reportUpload({ content: silenceText(error) })
        throw error
      },
    )
    if (answer.status !== 200) {
      void reportUpload({ title: t('LBL_ERR_UPLOAD_FAILED') })
      throw new HttpError(answer.status)
    }
    return opened(answer.body as Answer, token)
  },

  /** As `get`, but a failure resolves with the envelope's `success`. */
  getAll: <Data = unknown>(url: string, params?: object, feedback?: boolean) =>
    send<Data>(url, { method: 'GET', query: params }, feedback).catch((failure: unknown) => failure),
}

/** A call to a server outside the session, such as the login servers: no token, and the caller judges the answer. */
export const callServer = request
