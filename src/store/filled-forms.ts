import { inject, nextTick, provide, type InjectionKey } from 'vue'
import { reading, useWrite } from '@/core/writes'

/**
 * Opens a form or a sheet that is filled from a record, once `ready` has answered that the record stands there as it is
 * stored: from an old one it would undo what was saved last.
 */
export const openFilled = async (ready: () => Promise<boolean>, open: () => unknown) => {
  if (!(await reading(ready))) return
  await nextTick()
  await open()
}

type Opener = (open: () => unknown) => unknown
const openerKey: InjectionKey<Opener> = Symbol('opener')

/** The same for a record's page and the sheets on it. */
export const provideOpener = (ready: () => Promise<boolean>): Opener => {
  const { run } = useWrite()
  const openCurrent: Opener = (open) => void run(() => openFilled(ready, open))
  provide(openerKey, openCurrent)
  return openCurrent
}

/** For a sheet that changes a list of its page's record. In a form, which has no record, it opens at once. */
export const useOpener = () => inject<Opener>(openerKey, (open) => open())

/** The tapped entry in a list that may have been read again since; undefined when it is no longer there. */
export const sameEntry = <Entry>(entries: readonly Entry[], tapped: Entry) => {
  const text = JSON.stringify(tapped)
  return entries.includes(tapped) ? tapped : entries.find((entry) => JSON.stringify(entry) === text)
}
