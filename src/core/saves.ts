import { showModal } from '@/runtime/dialogs'
import type { HttpCall } from '@/runtime/http'
import { doubtPages } from '@/runtime/pages'
import type { ResponseEnvelope } from './envelope'
import { isRead, KnownFailure, send, Silence, tell, told } from './http'
import { inLanguage, t } from './labels'
import { session } from './session'

/** Nobody knows whether the server has taken a save, and the user has read so; or he did not want it sent again. */
export class Unsettled extends KnownFailure {}

/**
 * The operations of which a user's save got no answer, until the server has taken another one. Whatever has been read
 * since, nobody knows what he has seen of it.
 */
const unanswered = new Set<string>()

const mayBeStored = () =>
  inLanguage(
    '没有收到服务器的答复，刚才提交的内容可能已经保存。请先核对，再决定是否重新提交。',
    'The server has not answered. What you have just sent may have been stored: please check before you send it again.',
  )

/** What goes out now may be another entry than the one whose answer is missing. */
const isWantedNow = () =>
  showModal({
    title: inLanguage('提示', 'Notice'),
    content: inLanguage(
      '先前有一次提交没有收到服务器的答复，那次的内容可能已经保存。现在提交这一次的内容吗？',
      'An earlier entry got no answer from the server, and may have been stored. Send this one now?',
    ),
    confirmText: inLanguage('仍要提交', 'Send it'),
    cancelText: t('LBL_CANCEL'),
  })

/** Answers whether the server's data show that it has taken the save whose answer is missing. */
export type Proof = () => Promise<boolean>
const isProven = async (proof?: Proof) => !!proof && (await proof().catch((failure: unknown) => !!told(failure)))

/**
 * What the user wants stored. Where no answer comes, the server may have taken it all the same: he reads so, what he then
 * looks at is read again, and the operation goes out once more only if he says so, from whatever page.
 */
const save = async <Data>(
  url: string,
  call: HttpCall,
  { proof, kind = '', repeatable = false }: { proof?: Proof; kind?: string; repeatable?: boolean } = {},
): Promise<ResponseEnvelope<Data>> => {
  const name = [session.owner(), url, kind].join(' ')
  const taken = { success: true, errorCode: 'success' } as ResponseEnvelope<Data>
  const settled = <Answer>(answer: Answer) => {
    unanswered.delete(name)
    saves.count++
    return answer
  }

  if (unanswered.has(name)) {
    if (await isProven(proof)) return settled(taken)
    if (!(await isWantedNow())) throw new Unsettled('not sent again')
  }
  // What never left the phone is not stored.
  const isOffline = !navigator.onLine
  try {
    return settled(await send<Data>(url, call))
  } catch (failure) {
    if (!(failure instanceof Silence) || isOffline || (failure.error && failure.error.status < 500)) throw tell(failure)
    if (await isProven(proof)) return settled(taken)
    if (!repeatable) unanswered.add(name)
    if (!isRead(mayBeStored())) void showModal({ title: failure.text, content: mayBeStored(), showCancel: false })
    doubtPages()
    throw new Unsettled(failure.text)
  }
}

/** The user's saves, whatever method their operation has. Background writes, uploads and the offline queue are none. */
export const saves = {
  /** How many the server has taken: a record that was read before the last one is behind. */
  count: 0,

  /** `kind` tells saves apart that share one operation. A proof speaks for one of them only. */
  post: <Data = unknown>(url: string, body?: unknown, proof?: Proof, kind?: string) =>
    save<Data>(url, { method: 'POST', body: body ?? {} }, { proof, kind }),

  /** An idempotent save, as every deletion is: it may be sent again without asking the user. */
  set: <Data = unknown>(url: string, body: object) => save<Data>(url, { method: 'POST', body }, { repeatable: true }),

  /** Some deletions are reads by their method. */
  get: <Data = unknown>(url: string, params?: object) =>
    save<Data>(url, { method: 'GET', query: params }, { repeatable: true }),
}
