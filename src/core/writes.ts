import { readonly, shallowRef } from 'vue'
import { withOwnChanges, type ListRules } from '@/domain/own-changes'
import { showModal, withLoading, type MaskText } from '@/runtime/dialogs'
import { holdingBack, readFirst } from '@/runtime/holds'
import { givingWay } from '@/runtime/pages'
import { KnownFailure, told } from './http'
import { inLanguage, t } from './labels'
import { Unsettled } from './saves'
import { deepClone } from './utils'

/**
 * The way of every write. `run` takes all of it, from the first question to leaving the page; until that has ended, a
 * second tap does nothing. A refused request ends the work where it stands: the user has read why, and may send again.
 */
export const useWrite = () => {
  const busy = shallowRef(false)

  /** Answers with what the work does; undefined when it was refused, or another was still running. */
  const run = async <Result>(work: () => Promise<Result>): Promise<Result | undefined> => {
    if (busy.value) return undefined
    busy.value = true
    try {
      return await work()
    } catch (failure) {
      return told(failure)
    } finally {
      busy.value = false
    }
  }

  return { busy: readonly(busy), run }
}

/** The requests of a write, behind the mask that takes all taps and holds Back. Questions to the user stay outside. */
export const sending = <Result>(work: () => Promise<Result>, text = t('LBL_LOADING')) =>
  holdingBack(() => withLoading(text, work))

/**
 * What the user waits for behind a mask. Back gives it up at once, and does nothing else: this rejects then, and nothing
 * follows. What the page shall have whatever he does meanwhile stands in the work itself. A write reads by `readFirst`.
 */
export const reading = <Result>(work: () => Promise<Result>, text: MaskText = t('LBL_LOADING')): Promise<Result> =>
  givingWay(text, work)

/** The same for work that goes on and reaches the page in any case. `leave` learns that the user no longer waits. */
export const masking = <Result>(work: () => Promise<Result>, text: MaskText, leave = () => {}): Promise<Result> => {
  let running: Promise<Result> | undefined
  const ended = () => {}
  reading(() => (running = work()).then(ended, ended), text).catch(leave)
  return running ?? work()
}

interface OwnChanges<Whole> {
  /** The record as the user has seen it. */
  seen: Partial<Whole>
  /** The same with what he has changed. */
  mine: Whole
  lists?: ListRules<Whole>
  /** What the form was filled from, where `seen` is worked out anew for every try. */
  source?: object
}

/** What has gone out of a form without an answer since it was filled. */
const openTries = new WeakMap<object, object[]>()

/** Whether a try that the form has made since may be stored: a comparison with `source` then says nothing. */
export const hasOpenTry = (source: object) => openTries.has(source)

/**
 * For an operation that takes a whole record. Others may have changed it since the user has read it: it is read once
 * more, and where it has changed, it is sent with nothing but his own changes laid over it. A try without an answer may
 * be stored or not: what it has changed is his, also where he has since changed it back.
 */
export const sendOwnChanges = async <Whole extends object, Answer>(
  { seen, mine, lists, source = seen }: OwnChanges<Whole>,
  read: () => Promise<Whole | null | undefined>,
  send: (record: Whole) => Promise<Answer>,
): Promise<Answer> => {
  const now = await readFirst(read)
  if (now) {
    const earlier = (openTries.get(source) ?? []) as Whole[]
    const tries = [...earlier, mine]
    const whole = tries.reduce((record, one, at) => withOwnChanges(tries[at - 1] ?? seen, one, record, lists), now)
    const answer = await send(whole).catch((failure: unknown) => {
      if (failure instanceof Unsettled) openTries.set(source, [...earlier, deepClone(mine)])
      throw failure
    })
    openTries.delete(source)
    return answer
  }
  const content = inLanguage('记录不存在或已被删除', 'This record does not exist any more')
  void showModal({ title: inLanguage('提示', 'Notice'), content, showCancel: false })
  throw new KnownFailure('gone')
}

interface StepOptions {
  /** Tells steps of one name apart. */
  key?: string
  /** What the user has entered of it. */
  content?: unknown
}

/** A save of several requests. It remembers which the server has taken, so that another try sends only the rest. */
export const createSteps = () => {
  const accepted = new Map<string, { name: string; content: string | undefined; answer: unknown }>()
  /** Steps whose content was changed after the server had taken them. */
  const outdated = new Set<string>()
  const forget = () => {
    accepted.clear()
    outdated.clear()
  }
  const tell = (title: string, content: string) => showModal({ title, content, showCancel: false })

  return {
    /** Sends, or answers with what the server said when it took this step before. `name` is for the user. */
    async step<Result>(name: string, send: () => Promise<Result>, options: StepOptions = {}): Promise<Result> {
      const { key = name } = options
      const content = JSON.stringify(options.content)
      const before = accepted.get(key)
      if (before && before.content !== content) outdated.add(name)
      if (!before) accepted.set(key, { name, content, answer: await send() })
      return accepted.get(key)!.answer as Result
    },

    /** One try. Where it breaks off, the user reads what has gone through. */
    async attempt<Result>(work: () => Promise<Result>): Promise<Result> {
      try {
        return await work()
      } catch (failure) {
        const names = [...new Set([...accepted.values()].map(({ name }) => name))]
        if (names.length) {
          void tell(
            inLanguage('只完成了一部分', 'Only a part went through'),
            inLanguage(
              `已完成：${names.join('、')}。再次提交时只发送其余内容。`,
              `Done: ${names.join(', ')}. Another try sends only the rest.`,
            ),
          )
        }
        throw failure
      }
    },

    /** The save is whole, and the next begins anew. The user reads which of his later changes it does not have. */
    finish() {
      if (outdated.size) {
        void tell(
          inLanguage('部分修改未保存', 'Some changes were not saved'),
          inLanguage(
            `以下内容已按先前提交的保存：${[...outdated].join('、')}`,
            `Saved as they were sent before: ${[...outdated].join(', ')}`,
          ),
        )
      }
      forget()
    },

    /** The keys of the steps that went through. */
    accepted: () => [...accepted.keys()],
    /** The save is given up. */
    forget,
  }
}
