import type { Currency } from '@/domain/sales/amounts'
import { onReturn, usePage } from '@/runtime/pages'
import { salesChoices } from '@/services/sales/choices'
import { createRecordSession, type Parts } from '../record-session'
import { useWholeRecord, type WholeRecord } from '../whole-record'
import { salesKinds, type SalesKind } from './kinds'

/** The record of a sales page, by the id in the page's query. It is read again whenever the page shows. */
export const useSalesRecord = <Data extends object, Values extends object>(
  kind: SalesKind,
  whole: WholeRecord<Data>,
  parts: Parts<Data, Values>,
) => {
  const session = createRecordSession<Data, Values>({ read: whole.read, context: (record) => record, parts })
  session.open(usePage().query[salesKinds[kind].idKey] ?? '')
  void session.load()
  onReturn(session.load)
  return { ...session, ...useWholeRecord(session, whole) }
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
