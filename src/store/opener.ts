import { inject, nextTick, provide, type InjectionKey } from 'vue'
import { reading, useWrite } from '@/core/writes'

type Opener = (open: () => unknown) => unknown
const openerKey: InjectionKey<Opener> = Symbol('opener')

/**
 * Opens forms and sheets that are filled from a record, once the record stands there as it is stored: from an old one
 * they would undo what was saved last. The sheets of the page use it, too.
 */
export const provideOpener = (ready: () => Promise<boolean>): Opener => {
  const { run } = useWrite()
  const openCurrent: Opener = (open) =>
    void run(async () => {
      if (!(await reading(ready))) return
      await nextTick()
      await open()
    })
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
