import { sending, sendOwnChanges, useWrite } from '@/core/writes'
import type { ListRules } from '@/domain/own-changes'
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
  lists?: ListRules<Record>
  parts: Parts<Record, Values>
}

/** The record of a sales page, by the id in the page's query. It is read again whenever the page shows. */
export const useSalesRecord = <Record extends object, Values extends object>(
  kind: SalesKind,
  { read, loaded = (record) => record, post, lists, parts }: Description<Record, Values>,
) => {
  const readRecord = async (id: string) => {
    const { data } = await read(id)
    return data ? loaded(data) : undefined
  }
  const session = createRecordSession<Record, Values>({
    read: readRecord,
    context: (record) => record,
    parts,
  })
  session.open(usePage().query[salesKinds[kind].idKey] ?? '')
  void session.load()
  onReturn(session.load)

  /** The record as the open form or sheet was filled from it. */
  let seen: Record | undefined
  const openForm = provideOpener(async () => {
    const isReady = await session.ready()
    seen = session.record.value
    return isReady
  })

  const send = async (from: Record, changes: Partial<Record>) => {
    const read = () => readRecord(session.id.value)
    await sending(
      () => sendOwnChanges({ seen: from, mine: { ...from, ...changes }, lists }, read, async (now) => post?.(now)),
      '保存中...',
    )
    void session.refreshRecord()
  }
  const save = (changes: Partial<Record>) => send(seen ?? session.record.value!, changes)

  const { run } = useWrite()
  return {
    ...session,
    /** For sheets, which stay open when it is refused. */
    save,
    /** For a tap on the page itself. */
    change: (changes: Partial<Record>) => void run(() => send(session.record.value!, changes)),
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
