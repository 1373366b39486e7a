/*
 * Shared steps for writing material lines: checking the goods and the task, and adding demands and
 * returns. A caller builds a line from openTask and goodsOf, which throw on bad input, and then
 * passes it to addDemand or addReturn, which check nothing themselves. All checks of a request
 * should therefore come before its first add.
 */
import type { Data } from '../../data'
import type { Demand, Goods, MaterialReturn } from '../../data/materials/task-materials'
import { clock, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import type { Call } from '../../operation'
import { found } from '../look-ups'
import { nextBillNumber } from '../numbering'

type Text = string | null

/**
 * Requests name a serial in two ways, by id and number or by serialId and serialText. goodsOf
 * takes the first of each pair that isn't empty.
 */
export interface SentSerial {
  id?: Text
  serialId?: Text
  number?: Text
  serialText?: Text
}

/** Goods as a request names them: whatever it leaves out is empty. */
export const goodsOf = (
  sent: { [Member in Exclude<keyof Goods, 'qty' | 'serials'>]?: Text } & {
    qty: unknown
    serials?: SentSerial[] | null
  },
): Goods => {
  // Written as a negated test so that NaN is refused too: a missing quantity or 'abc' fails here,
  // while '2.5' passes and is stored as 2.5.
  if (!(Number(sent.qty) > 0)) throw new Refusal('数量必须大于 0', 'The quantity must be more than 0')
  return {
    materialId: sent.materialId || '0',
    qty: Number(sent.qty),
    unitId: sent.unitId ?? '',
    storeroomId: sent.storeroomId ?? '',
    locatorId: sent.locatorId ?? '',
    lot: sent.lot ?? '',
    configuration: sent.configuration ?? '',
    serials: (sent.serials ?? []).map((serial) => ({
      id: serial.id || serial.serialId || '',
      number: serial.number || serial.serialText || '',
    })),
  }
}

/**
 * Compares by identity, not by id: the row must be the very object taken from this list, since a
 * copy would remove nothing.
 */
export const without = <Row>(rows: Row[], row: Row) => rows.filter((each) => each !== row)

export const signedBy = ({ user }: Pick<Call, 'user'>) => ({ personId: user.id, createdAt: clock(new Date()) })

/** The ids of a task whose materials may still be changed. */
export const openTask = ({ tasks }: Data, woopId: Text | undefined) => {
  // Only these two statuses lock the materials; those of a completed task can still be changed.
  const task = found(tasks, woopId, '任务')
  if (['CLOSED', 'CANCEL'].includes(task.status))
    throw new Refusal(
      '任务已关闭或取消，不能修改物料',
      'The task is closed or cancelled: its materials can no longer be changed',
    )
  return { woId: task.woId, woopId: task.id }
}

export type Writer = Pick<Call, 'data' | 'user'>
type NewLine<Line> = Goods & Pick<Demand, 'woId' | 'woopId'> & Partial<Line>

/**
 * A function, so that each new line gets a fields object of its own and not a shared one.
 */
const plain = () => ({ typeId: '', text: '', reworkPartId: '0', description: '', fields: {} })

export const addDemand = (call: Writer, line: NewLine<Demand>) => {
  const { demands } = call.data
  // Later spreads win: the line may override the defaults and the signature, but the id comes last
  // and is always a new one.
  const demand: Demand = { ...plain(), inputCtl: '', ...signedBy(call), ...line, id: nextId('demands', demands) }
  demands.push(demand)
  return demand
}

export const addReturn = (call: Writer, line: NewLine<MaterialReturn>) => {
  const { materialReturns } = call.data
  // Built in the same order as a demand, with both id and number set after the line so that it
  // can't bring its own.
  const added: MaterialReturn = {
    ...plain(),
    issueId: '0',
    receipts: [],
    ...signedBy(call),
    ...line,
    id: nextId('materialReturns', materialReturns),
    number: nextBillNumber('RT', materialReturns),
  }
  materialReturns.push(added)
  return added
}
