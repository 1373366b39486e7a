import { dialogs, showModal, type ModalOptions } from '@/runtime/dialogs'
import { endable } from '@/runtime/holds'
import { joinAddress, NoAnswer, request, type HttpCall } from '@/runtime/http'
import { CalledOff, frontPage, isSigningIn, keepPagesFor, openPage, pages, unlessGivenUp } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { isKestrovaQor } from './build'
import type { ResponseEnvelope } from './envelope'
import { inLanguage, t } from './labels'
import { withOwnIds, withTextIds } from './number-ids'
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
export const isRead = (text: string) => dialogs.modals.some(({ options }) => options.content === text)

const loginPage = '/pages/tova-login/view/tova-login'

/** The user reads that his login has expired; the sign-in page follows. */
export const isLoginOver = () => dialogs.modals.some(({ options }) => options.content?.startsWith(expiredText))

/** One dialog for however many calls come back expired; the key is reset by the next success or sign-in. */
const endLogin = async () => {
  if (storage.get('hasShowTokenError') === 'true' || isLoginOver()) return
  void storage.set('hasShowTokenError', 'true')
  const loss = pages.some(({ endsWithLogin }) => endsWithLogin)
    ? inLanguage('网页中尚未提交的内容将会丢失。', ' What you have not sent yet on the web page will be lost.')
    : ''
  await showModal({ title: '提示', content: expiredText + loss, showCancel: false })
  // The offline home begins anew: its tasks tell what has become of the upload.
  if (storage.get('offlineModeFlag') !== true) keepPagesFor(session.owner())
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

const silenceText = (error: unknown) =>
  error instanceof NoAnswer && error.timedOut ? '请求超时，请稍后再试' : networkText

/** A failure that the user has read about. */
export class KnownFailure extends Error {}

/** A server that answers with an error status. */
export class HttpError extends KnownFailure {
  constructor(readonly status: number) {
    super(`Request failed with status code ${status}`)
  }
}

/** The server has said no: by its status, or by an envelope, whose `success` is what a refused call throws. */
export const isRefusal = (failure: unknown) =>
  failure instanceof HttpError ? failure.status < 500 : [true, false, 'false', undefined].includes(failure as never)

const known = [KnownFailure, NoAnswer, CalledOff]

/** A fault of the app's own code: of any other failure the user has read. */
export const isFault = (failure: unknown) => failure instanceof Error && !known.some((kind) => failure instanceof kind)

/** For `.catch(told)`: a failed request has been shown to the user, and ends here. A fault goes on and is not hidden. */
export const told = (failure: unknown): undefined => {
  if (isFault(failure)) throw failure
}

/** The envelope of a success; any other is shown and thrown. */
const opened = <Envelope extends Partial<ResponseEnvelope>>(
  envelope: Envelope,
  token: string,
  feedback = () => true,
) => {
  if (!hasFailed(envelope)) {
    if (storage.get('hasShowTokenError') !== 'false') void storage.set('hasShowTokenError', 'false')
    return envelope
  }

  if (envelope.error_code !== 1) {
    if (feedback()) reportFailure(envelope.message)
  } else if (token === session.token() && (token || !isSigningIn())) {
    // An answer to an earlier login says nothing about this one, and who has none may be signing in already.
    void endLogin()
  }
  throw envelope.success
}

/** What came in place of an envelope. */
export class Silence {
  constructor(
    readonly text: string,
    readonly error?: HttpError,
  ) {}
}

/** A captive portal answers with HTML, whatever the status: that is no answer of the server. */
const isAnswer = (body: unknown): body is object => typeof body === 'object' && body !== null

/** Sends one request. Its failure is yet to be told. */
export const send = async <Data>(
  url: string,
  call: HttpCall,
  feedback?: () => boolean,
): Promise<ResponseEnvelope<Data>> => {
  if (!session.baseAddress()) throw new Error('No server has been chosen')
  const [path, sent] = forCustomerEdition(url, call)
  const token = session.token()
  const headers = session.ownsAddress(path) ? { accessToken: token } : undefined
  const address = joinAddress(session.baseAddress(), path)

  const ask = (signal?: AbortSignal) =>
    request(address, { ...sent, body: withOwnIds(sent.body), headers, timeout, signal })
  // File uploads run in the background: Back does not abort them.
  const answer = await (call.onSent ? ask() : endable(ask)).catch((error: unknown) => {
    throw new Silence(silenceText(error))
  })

  if (answer.status < 200 || answer.status > 299) {
    const error = new HttpError(answer.status)
    throw new Silence(answer.status === 502 ? maintenanceText : error.message, error)
  }
  if (!isAnswer(answer.body)) throw new Silence(networkText)
  return opened(withTextIds(answer.body) as ResponseEnvelope<Data>, token, feedback)
}

/** Tells of a failed request that has changed nothing, or is idempotent. */
export const tell = (failure: unknown, feedback = true) => {
  if (!(failure instanceof Silence)) return failure
  const { text, error } = failure
  // What the page shows may be old. It reads again when it next shows, or when the network is back.
  const page = frontPage()
  if (page) page.doubted = true
  if (error) packToast({ title: text, icon: 'error' })
  else if (feedback) packToast({ title: text })
  return error ?? (feedback ? text : 'failed')
}

const ask = <Data>(url: string, call: HttpCall, feedback = true) =>
  unlessGivenUp(
    (isHeard) =>
      send<Data>(url, call, () => feedback && isHeard()).catch((failure: unknown) => {
        throw failure instanceof Silence && !isHeard() ? new CalledOff() : tell(failure, feedback)
      }),
    !!call.onSent,
  )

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
    ask<Data>(url, { method: 'GET', query: params }, feedback),

  post: <Data = unknown>(url: string, body?: unknown, feedback?: boolean, onSent?: HttpCall['onSent']) =>
    ask<Data>(url, { method: 'POST', body: body ?? {}, onSent }, feedback),

  /** Uploads a file to the server's attachment service, which answers without an envelope. */
  upload: <Answer extends object>(url: string, body: FormData, onSent: HttpCall['onSent']): Promise<Answer> =>
    unlessGivenUp(async (isHeard) => {
      const token = session.token()
      const headers = { accessToken: token, api: 'true' }
      const address = joinAddress(session.baseAddress(), url)
      const answer = await request(address, { method: 'POST', body, headers, timeout, onSent }).catch(
        (error: unknown) => {
          if (isHeard()) void reportUpload({ content: silenceText(error) })
          throw error
        },
      )
      if (answer.status !== 200 || !isAnswer(answer.body)) {
        if (isHeard()) void reportUpload({ title: t('LBL_ERR_UPLOAD_FAILED') })
        throw new HttpError(answer.status)
      }
      return opened(answer.body as Answer, token, isHeard)
    }, true),
}

/** A call to a server outside the session, such as the login servers: no token, and the caller checks the answer. */
export const callServer = request
