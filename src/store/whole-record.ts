import { hasOpenTry, sending, sendOwnChanges, useWrite } from '@/core/writes'
import type { ListRules } from '@/domain/own-changes'
import { provideOpener } from './filled-forms'
import type { createRecordSession } from './record-session'

/** A record whose operation takes it whole. */
export interface WholeRecord<Data> {
  /** As the app shows and changes it. What is only for the screen has no place in it. */
  read: (id: string) => Promise<Data | undefined>
  post: (record: Data) => Promise<unknown>
  lists?: ListRules<Data>
}

/** For a form: sends the record as it now stands, with what differs between `seen` and `mine`. */
export const sendChanges = async <Data extends object>(
  { read, post, lists }: WholeRecord<Data>,
  id: string | null | undefined,
  seen: Data,
  mine: Data,
) => void (await sendOwnChanges({ seen, mine, lists }, () => read(id ?? ''), post))

type Session<Data> = Pick<
  ReturnType<typeof createRecordSession<Data, object>>,
  'id' | 'record' | 'ready' | 'refreshRecord'
>

/** For the page or the popup of such a record, and the sheets on it. */
export const useWholeRecord = <Data extends object>(session: Session<Data>, whole: WholeRecord<Data>) => {
  /**
   * The record as the open form or sheet was filled from it. Each has a copy of its own: what a save without an answer
   * has changed is taken back only there.
   */
  let seen: Data | undefined
  const openForm = provideOpener(async () => {
    const isReady = await session.ready()
    if (isReady) seen = { ...session.record.value! }
    return isReady
  })

  const send = async (from: Data, changes: Partial<Data>) => {
    await sending(() => sendChanges(whole, session.id.value, from, { ...from, ...changes }), '保存中...')
    void session.refreshRecord()
  }

  const { run } = useWrite()
  return {
    /** Opens a form or a sheet, which is filled from the record as it now stands. */
    openForm,
    /**
     * For sheets, which stay open when it is refused. A choice that `isSame` as the record's saves nothing, unless an
     * earlier one got no answer: the server may have that.
     */
    save: async (changes: Partial<Data>, isSame = false) => {
      const from = seen ?? session.record.value!
      if (!isSame || hasOpenTry(from)) await send(from, changes)
    },
    /** For a tap on the page itself. */
    change: (changes: Partial<Data>) => void run(() => send({ ...session.record.value! }, changes)),
  }
}
