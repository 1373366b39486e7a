import { Decimal } from 'decimal.js'
import { hasId } from '../ids'
import { addQuantity } from '../quantities'
import type { MaterialCost, ReturnRow, SavedSerial, WoMaterial, WoMaterialReturn } from './records'

const sum = (quantities: unknown[]) => quantities.reduce<number>((all, each) => addQuantity(all, Number(each) || 0), 0)

export const withReturnQty = (row: ReturnRow): WoMaterialReturn => ({
  ...row,
  returnQty: sum((row.materialReturnDataDTOS ?? []).map(({ returnQty }) => returnQty)),
})

/** The cost lines with their amounts as `price`; lines that cost nothing are left out. */
export const materialAmounts = (rows: readonly MaterialCost[]): MaterialCost[] =>
  rows
    .map((row) => ({ ...row, price: new Decimal(Number(row.qty) || 0).times(Number(row.price) || 0).toNumber() }))
    .filter(({ price }) => price !== 0)

/** How much of a material a task has asked for, and got, over all its lines. */
export const taskTotals = (demands: readonly WoMaterial[], materialId: string) => {
  const lines = demands.filter(({ itemsId }) => itemsId === materialId)
  return {
    allNeedNum: sum(lines.map(({ needQty }) => needQty)),
    allInputNum: sum(lines.map(({ issueQty }) => issueQty)),
  }
}

/** What a demand line still lacks. */
export const missingQty = ({ needQty, issueQty }: WoMaterial) => sum([needQty, -(issueQty ?? 0)])

/** The serials of a saved line as pickers take them: also a typed one has its `number`. */
export const namedSerials = (serials: readonly SavedSerial[] | null | undefined) =>
  (serials ?? []).map(({ id, number, serialText }) => ({ id, number: number || serialText || '' }))

/** Whether a demand line can be chosen for a new requisition. */
export const canRequisition = ({ otherReqBillId, materialInventoryId, status }: WoMaterial) =>
  !hasId(otherReqBillId) && hasId(materialInventoryId) && status !== '1'

const notAtWork = ['DRAFT', 'CANCEL', 'PRECANCEL', 'UNABLE', 'REJECTED']

/** Whether what a demand line lacks may be taken from the stock that the user carries. */
export const canIssueCarried = (demand: WoMaterial, taskStatus: string, carriedCount: number) =>
  missingQty(demand) > 0 && carriedCount > 0 && !notAtWork.includes(taskStatus)
