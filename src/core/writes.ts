import { readonly, shallowRef } from 'vue'
import { withLoading } from '@/runtime/dialogs'
import { told } from './http'
import { t } from './labels'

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

/** The requests of a write, behind the mask that takes all taps. Questions to the user stay outside. */
export const sending = <Result>(work: () => Promise<Result>, text = t('LBL_LOADING')) => withLoading(text, work)

/** A save of several requests. It remembers which the server has taken, so that another try sends only the rest. */
export const createSteps = () => {
  const accepted = new Map<string, unknown>()
  return {
    /** Sends, or answers with what the server said when it took this step before. */
    async step<Result>(name: string, send: () => Promise<Result>): Promise<Result> {
      if (!accepted.has(name)) accepted.set(name, await send())
      return accepted.get(name) as Result
    },
    /** The names of the steps that went through. */
    accepted: () => [...accepted.keys()],
    /** The save is whole, or given up: the next begins anew. */
    forget: () => accepted.clear(),
  }
}
