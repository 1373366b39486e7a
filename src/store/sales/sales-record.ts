import { sending, useWrite } from '@/core/writes'
import type { Currency } from '@/domain/sales/amounts'
import { onReturn, usePage } from '@/runtime/pages'
import { salesChoices } from '@/services/sales/choices'
import { provideOpener } from '../filled-forms'
import { createRecordSession, type Parts } from '../record-session'
import { salesKinds, type SalesKind } from './kinds'

interface Description<Record, Values> {
  read: (id: string) => Promise<{ data?: Record | null }>
  /** What is mended in the record as it comes, and saved so. What is only for the screen has no place in it. */
  loaded?: (record: Record) => Record
  /** Takes the whole record. */
  post?: (record: Record) => Promise<unknown>
  parts: Parts<Record, Values>
}

/** The record of a sales page, by the id in the page's query. It is read again whenever the page shows. */
export const useSalesRecord = <Record extends object, Values extends object>(
  kind: SalesKind,
  { read, loaded = (record) => record, post, parts }: Description<Record, Values>,
) => {
  const session = createRecordSession<Record, Values>({
    read: async (id) => {
      const { data } = await read(id)
      return data ? loaded(data) : undefined
    },
    context: (record) => record,
    parts,
  })
  session.open(usePage().query[salesKinds[kind].idKey] ?? '')
  void session.load()
  onReturn(session.load)

  /** Posts a changed copy and reads the record again. It rejects where nothing was saved. */
  const save = (changes: Partial<Record>) =>
    sending(async () => {
      // What was saved before may still be on its way here, and must not be written over.
      if (!(await session.ready())) return Promise.reject('unread')
      await post?.({ ...session.record.value!, ...changes })
      void session.refreshRecord()
    }, '保存中...')

  const { run } = useWrite()
  const openForm = provideOpener(session.ready)
  return {
    ...session,
    /** For sheets, which stay open when it is refused. */
    save,
    /** For a tap on the page itself. */
    change: (changes: Partial<Record>) => void run(() => save(changes)),
    /** Opens a form, which is filled from the record as it now stands. */
    openForm,
  }
}

/** Reads once for the life of a page, however often its record is read; a failure is tried again. */
export const once = <Value>(read: (id: string) => Promise<Value>) => {
  let value: Promise<Value> | undefined
  return (id: string) =>
    (value ??= read(id).catch((failure: unknown) => {
      value = undefined
      throw failure
    }))
}

export const currenciesPart = () => ({ empty: (): Currency[] => [], loadById: once(salesChoices.currencies) })
