import { get, type Call } from '../../operation'
import { among } from '../lists'
import { demandRow, goodsRow, issueRow, returnRow } from './rows'

interface OfTask {
  woId: string
  woopId: string
}

const ofTask = <Line extends OfTask>(lines: Line[], { woId, woopId }: Partial<OfTask>) =>
  lines.filter((line) => among(woId, line.woId) && among(woopId, line.woopId))

const demands = (call: Call<OfTask & { woMaterialId: string }>) =>
  ofTask(call.data.demands, call.sent)
    .filter(({ id }) => among(call.sent.woMaterialId, id))
    .map((demand) => demandRow(call, demand))

const issues = (call: Call<OfTask & { woMaterialInputId: string; keywords: string }>) =>
  ofTask(call.data.issues, call.sent)
    .filter(({ id }) => among(call.sent.woMaterialInputId, id))
    .map((issue) => issueRow(call, issue))
    .filter((row) => `${row.itemsName} ${row.itemsNumber}`.includes(call.sent.keywords ?? ''))

/** What a task has asked for, got and given back, and what that costs. */
export const operations = [
  get('tova_maint_pf', 'GetWoMaterialList', demands),
  get('tova_maint_pf', 'getWoMaterialsInputList', issues),
  get('tova_inv', 'getWoMaterialsInputList', issues),

  get<OfTask>('tova_inv', 'getMaterialReturnPage', (call) => {
    const rows = ofTask(call.data.materialReturns, call.sent).map((line) => returnRow(call, line))
    return { data: rows, totalSize: rows.length }
  }),

  get<OfTask>('tova_inventory', 'getWoopMaterialSum', (call) => {
    const { data, sent } = call
    const received = ofTask(data.materialReturns, sent).flatMap((line) =>
      line.receipts.map(({ qty }) => ({ ...line, qty, type: '2' })),
    )
    return [...ofTask(data.issues, sent).map((issue) => ({ ...issue, type: '1' })), ...received].map((line) => {
      const { itemsName, uomName } = goodsRow(call, line)
      const price = data.materials.find(({ id }) => id === line.materialId)?.price ?? 0
      return { materialname: itemsName, qty: line.qty, unitName: uomName, price, type: line.type }
    })
  }),
]
