/*
 * Takes goods out of storerooms for tasks, brings them back, and books both against the task. A
 * sent line is turned into goods by leaving or goodsOf, passes the stock ledger through takeOut or
 * putIn, and ends as an issue or as a return with a receipt. Issues and returns are tied by
 * issueId, and the quantity already returned limits later returns and the deletion of an issue.
 * Issues of type MANUAL are booked without taking anything out of stock, and only they can be
 * changed or deleted by woMaterialInputId.
 */
import type { Data } from '../../data'
import type { Demand, Goods, Issue } from '../../data/materials/task-materials'
import { nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { found } from '../look-ups'
import { nextBillNumber } from '../numbering'
import { moving, putIn, takeOut } from '../stock/ledger'
import { addDemand, addReturn, goodsOf, openTask, signedBy, without, type SentSerial, type Writer } from './entering'
import { personName, goodsRow, issuedOf, total } from './rows'

type Line = Record<string, string | null | undefined> & { serials?: SentSerial[] }

const area = 'tova_inv'

/**
 * The order of the spreads decides which value wins. The ids and task links replace fields of the
 * same name in goods, and how comes last, so that a caller can turn the default DIRECT issue with
 * its own bill into a MANUAL one with billId '0'.
 */
const addIssue = (call: Writer, { woId, woopId, id: demandId }: Demand, goods: Goods, how?: Partial<Issue>) => {
  const { issues } = call.data
  // Bill ids are kept only on the issues here, so they are wrapped as rows with an id for nextId
  // to count on. Issues without a bill add '0' to that list.
  const bills = issues.map(({ billId }) => ({ id: billId }))
  const issue: Issue = {
    ...goods,
    ...signedBy(call),
    id: nextId('issues', issues),
    woId,
    woopId,
    demandId,
    description: '',
    issueType: 'DIRECT',
    billId: nextId('issueBills', bills),
    requisitionId: '0',
    ...how,
  }
  issues.push(issue)
}

/** Finished work has had all that it asked for: what names a storeroom leaves it now, the rest is only recorded. */
export const issueDemands = (call: Writer, woopId: string) => {
  const { data } = call
  for (const demand of data.demands.filter((line) => line.woopId === woopId)) {
    // An earlier issue of any size settles the demand: with 5 needed and 2 issued, issuedOf gives
    // 2 and the line is skipped. This keeps a second call from booking the same quantity again.
    if (demand.materialId === '0' || issuedOf(data, demand)) continue
    const goods = goodsOf(demand)
    if (goods.storeroomId) addIssue(call, demand, takeOut(data, goods))
    else addIssue(call, demand, goods, { issueType: 'MANUAL', billId: '0' })
  }
}

/**
 * Counts the quantities written on the return lines, not those of their receipts. With no returns
 * the total is 0, which the deletion of an issue reads as "nothing came back".
 */
const returnedOf = ({ materialReturns }: Data, issue: Issue) =>
  total(materialReturns.filter(({ issueId }) => issueId === issue.id).map(({ qty }) => qty))

/**
 * Maps the sent names warehouseId, locationId and lotnumber to those of goods. The mapped fields
 * stand after the spread so that they win over fields of the same name in the line. The material
 * is passed separately because one caller has to look it up first.
 */
const leaving = (line: Line, materialId: string | null | undefined) =>
  goodsOf({
    ...line,
    materialId,
    qty: line.qty,
    storeroomId: line.warehouseId,
    locatorId: line.locationId,
    lot: line.lotnumber,
  })

/**
 * Takes all lines out of stock within one moving call and books them only afterwards. A refusal at
 * the third line therefore leaves no demand or issue behind for the first two.
 */
const issueStock = (call: Call<{ materials: Line[] }>) => {
  const { data, sent } = call
  const lines = moving(data, () =>
    (sent.materials ?? []).map((line) => {
      // These lines name the material by its inventory id, while goods and demands use the
      // material's own id.
      const material = data.materials.find(({ inventoryId }) => inventoryId === line.materialInventoryInfoId)
      return { task: openTask(data, line.woopId), goods: takeOut(data, leaving(line, material?.id)) }
    }),
  )
  // What nobody has asked for gets a demand line of its own, so that the task shows it.
  for (const { task, goods } of lines) addIssue(call, addDemand(call, { ...task, ...goods }), goods)
}

/** Stock that goes to a task, and comes back from it. */
export const operations = [
  post(area, 'saveMaterialreqoInfo', issueStock),
  post('tova_maint_pf', 'PostWoMaterialBatchSaveAndCreateOutbill', issueStock),

  post<Line>(area, 'SaveInvOutInfoApi', (call) => {
    const { data, sent } = call
    const demand = found(data.demands, sent.id, '物料需求')
    // The returned task is not used: the issue takes woId and woopId from the demand.
    openTask(data, demand.woopId)
    // Compared before takeOut, so that a wrong material is refused while the stock is still
    // untouched.
    if (sent.materialId !== demand.materialId)
      throw new Refusal('所选物料与需求不符', 'This is not the material that is needed')
    addIssue(call, demand, takeOut(data, leaving(sent as Line, sent.materialId)))
  }),

  post<Line>(area, 'saveWoMaterialsInputInfo', (call) => {
    const { data, sent } = call
    const entered = {
      ...openTask(data, sent.woopId),
      ...goodsOf({ ...sent, materialId: sent.itemsId, unitId: sent.uomId, qty: sent.issueQty }),
      description: sent.description ?? '',
    }
    if (!sent.woMaterialInputId) {
      // With demandId '0' the record belongs to no demand, so issuedOf does not add it to what a
      // demand has received.
      const unbilled = { issueType: 'MANUAL', demandId: '0', billId: '0', requisitionId: '0' } as const
      return void data.issues.push({ ...entered, ...signedBy(call), ...unbilled, id: nextId('issues', data.issues) })
    }
    const issue = found(data.issues, sent.woMaterialInputId, '投料记录')
    if (issue.issueType !== 'MANUAL')
      throw new Refusal('出库生成的投料记录不能修改', 'This record comes from the storeroom and cannot be changed')
    // The last argument is read before the assignment starts, so the stored configuration survives
    // whatever entered holds under that name.
    Object.assign(issue, entered, { configuration: issue.configuration })
  }),

  post<Line>(area, 'deleteWoMaterialsInputInfo', ({ data, sent }) => {
    const issue = found(data.issues, sent.woMaterialInputId, '投料记录')
    // An issue with a bill is removed through deleteMaterialreqoInfo instead, which also puts the
    // goods back into stock.
    if (issue.issueType !== 'MANUAL')
      throw new Refusal('出库生成的投料记录不能删除', 'This record comes from the storeroom and cannot be deleted')
    data.issues = without(data.issues, issue)
  }),

  post<Line>(area, 'deleteMaterialreqoInfo', ({ data, sent }) => {
    const issue = data.issues.find(({ billId }) => billId === sent.id)
    if (!issue) throw new Refusal('领料出库单不存在', 'The issue does not exist')
    // Returns booked by saveMaterialReturnList are in stock already. With 5 issued and 2 returned,
    // putting the whole issue back as well would add 7.
    if (returnedOf(data, issue))
      throw new Refusal('物料已有退回，不能删除', 'Some of the material was returned: the record cannot be deleted')
    moving(data, () => putIn(data, issue))
    data.issues = without(data.issues, issue)
  }),

  post(area, 'saveMaterialReturnList', (call) => {
    const { data } = call
    const lines = moving(data, () =>
      (Object.values(call.sent) as Line[]).map((line) => {
        const goods = goodsOf({
          ...line,
          materialId: line.itemsId,
          qty: line.returnQty,
          unitId: line.uomId,
          storeroomId: line.returnStorageId,
          locatorId: line.returnLocatorId,
          lot: line.returnLot,
        })
        const issue = line.materialsInputId ? found(data.issues, line.materialsInputId, '投料记录') : undefined
        // With 5 issued and 3 returned earlier, 2 more pass and 3 more are refused. Adding with
        // total matters for fractions: a plain 0.1 + 0.2 comes out slightly above 0.3 and would be
        // refused against an issue of 0.3.
        if (issue && total([returnedOf(data, issue), goods.qty]) > issue.qty)
          throw new Refusal('退回数量超过投入数量', 'No more can come back than was issued')
        // A return tied to an issue goes to the task of that issue. Otherwise it goes to the first
        // task found for the sent work order.
        const task = openTask(data, issue?.woopId ?? data.tasks.find(({ woId }) => woId === line.woId)?.id)
        putIn(data, goods)
        return { ...task, ...goods, issueId: issue?.id ?? '0' }
      }),
    )
    for (const line of lines) {
      // Gathered anew for each line, so that a receipt stored in one round counts towards the id
      // and number of the next. With no receipts at all, the first number is IN-1001.
      const all = data.materialReturns.flatMap(({ receipts }) => receipts)
      // The receipt covers the full quantity of the line at once, so deleteWoMtlReturnreq refuses
      // to cancel such a return.
      const receipt = {
        ...signedBy(call),
        id: nextId('receipts', all),
        number: nextBillNumber('IN', all),
        qty: line.qty,
      }
      addReturn(call, { ...line, receipts: [receipt] })
    }
  }),

  post<Line>('tova_maint_pf', 'updateWoMtlReturnreq', ({ data, sent }) => {
    const line = found(data.materialReturns, sent.id, '退料申请')
    const { qty } = goodsOf({ qty: sent.returnNeedQty })
    // The receipts set the lower limit: with 2 and 1 received, the quantity can be lowered to 3
    // but not to 2.
    if (qty < total(line.receipts.map((receipt) => receipt.qty)))
      throw new Refusal('退回数量不能小于已退回数量', 'More has come back already')
    line.qty = qty
  }),

  post<Line>('tova_maint_pf', 'deleteWoMtlReturnreq', ({ data, sent }) => {
    const line = found(data.materialReturns, sent.id, '退料申请')
    if (line.receipts.length)
      throw new Refusal(
        '物料已入库，不能取消退回',
        'The storeroom has the material back: the return can no longer be cancelled',
      )
    data.materialReturns = without(data.materialReturns, line)
  }),

  get(area, 'getNewInvInApi', ['returnReqId'], (call) => {
    const line = call.data.materialReturns.find((each) => each.id === call.sent.returnReqId)
    if (!line) return []
    // All receipts of a return share its material and unit, so these are looked up once and only
    // the quantity differs per row.
    const { itemsId, itemsName, itemsNumber, uomId, uomName } = goodsRow(call, line)
    const material = { materialId: itemsId, materialName: itemsName, materialNumber: itemsNumber }
    return line.receipts.map((receipt) => ({
      id: receipt.id,
      number: receipt.number,
      billstatus: 'C',
      createtime: receipt.createdAt,
      creatorName: personName(call, receipt.personId),
      invOutLineList: [{ ...material, qty: receipt.qty, unitId: uomId, unitName: uomName }],
    }))
  }),
]
