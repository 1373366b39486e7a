/*
 * Answers what a task has asked for, received and given back. Each operation first narrows the
 * stored lines to the task with linesOf and then builds rows with the functions of the rows
 * module. All of it only reads the data.
 */
import { get, ofTask, type Call } from '../../operation'
import { among } from '../lists'
import { demandRow, goodsRow, issueRow, returnRow } from './rows'

interface OfTask {
  woId: string
  woopId: string
}

const linesOf = <Line extends OfTask>(lines: Line[], { woId, woopId }: Partial<OfTask>) =>
  lines.filter((line) => among(woId, line.woId) && among(woopId, line.woopId))

const demands = (call: Call<OfTask & { woMaterialId: string }>) =>
  linesOf(call.data.demands, call.sent)
    .filter(({ id }) => among(call.sent.woMaterialId, id))
    .map((demand) => demandRow(call, demand))

/**
 * The keywords are matched after the rows are built, because only the row holds the name in the
 * reader's language. Upper and lower case count as different, and without keywords every row
 * passes.
 */
const issues = (call: Call<OfTask & { woMaterialInputId: string; keywords: string }>) =>
  linesOf(call.data.issues, call.sent)
    .filter(({ id }) => among(call.sent.woMaterialInputId, id))
    .map((issue) => issueRow(call, issue))
    .filter((row) => `${row.itemsName} ${row.itemsNumber}`.includes(call.sent.keywords ?? ''))

/** What a task has asked for, got and given back, and what that costs. */
export const operations = [
  get('tova_maint_pf', 'GetWoMaterialList', ['woMaterialId', ...ofTask], demands),
  get('tova_maint_pf', 'getWoMaterialsInputList', ['woMaterialInputId', ...ofTask], issues),
  get('tova_inv', 'getWoMaterialsInputList', ['keywords', ...ofTask], issues),

  get('tova_inv', 'getMaterialReturnPage', ofTask, (call) => {
    const rows = linesOf(call.data.materialReturns, call.sent).map((line) => returnRow(call, line))
    return { data: rows, totalSize: rows.length }
  }),

  get('tova_inventory', 'getWoopMaterialSum', ['woopId'], (call) => {
    const { data, sent } = call
    // Counts what the storeroom has received, not what was announced. A return of 5 with receipts
    // of 2 and 1 gives two lines, and one without receipts gives none.
    const received = linesOf(data.materialReturns, sent).flatMap((line) =>
      line.receipts.map(({ qty }) => ({ ...line, qty, type: '2' })),
    )
    return [...linesOf(data.issues, sent).map((issue) => ({ ...issue, type: '1' })), ...received].map((line) => {
      const { itemsName, uomName } = goodsRow(call, line)
      // The price is that of the material and is not multiplied by the quantity. It is 0 when the
      // material is not found.
      const price = data.materials.find(({ id }) => id === line.materialId)?.price ?? 0
      return { materialname: itemsName, qty: line.qty, unitName: uomName, price, type: line.type }
    })
  }),
]
