/*
 * Handles what happens to a demand line after it was entered: reading its papers, changing or
 * cancelling it, and asking a storeroom for it by a requisition. Demands, requisitions, their
 * lines and demand applications are separate records that refer to each other by id. Writes look
 * up the records first, refuse what the state of the task or bill forbids, and only then change
 * the data. The helpers of entering.ts check quantities and tasks, so the same limits hold here as
 * in the material form.
 */
import type { Goods, Requisition } from '../../data/materials/task-materials'
import { text } from '../../data/texts'
import { nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post } from '../../operation'
import { found } from '../look-ups'
import { nextBillNumber } from '../numbering'
import { addDemand, goodsOf, openTask, signedBy, without, type SentSerial } from './entering'
import { billStatuses, goodsRow, issuedOf, personName, requisitionOf, type Reader } from './rows'

type Line = Record<string, string | null | undefined> & { serials?: SentSerial[] }

/**
 * Used both for the lines of a requisition and for issues, as both are Goods. Names come from
 * goodsRow, while quantity, lot and serials are those of the line itself.
 */
const billLine = (reader: Reader, goods: Goods) => {
  const row = goodsRow(reader, goods)
  return {
    materialId: row.itemsId,
    materialName: row.itemsName,
    materialNumber: row.itemsNumber,
    materialModelnum: row.itemsModelnum,
    qty: goods.qty,
    uomId: row.uomId,
    unitName: row.uomName,
    lotnumber: goods.lot,
    serials: goods.serials,
    configuration: goods.configuration,
    bomLineNodeName: goods.configuration,
    warehouseName: row.warehouseName,
    locatorName: row.locationName,
    wareHouseDetailListResultDTO: { wareHouseName: row.warehouseName },
    locationResultDTO: { name: row.locationName },
  }
}

/** A requisition with its lines and the bills by which the storeroom has served it. */
export const requisitionRow = (reader: Reader, bill: Requisition) => {
  const served = reader.data.issues.filter(({ requisitionId }) => requisitionId === bill.id)
  // Each issue is shown as a bill with a single line. Its number is made from the last three
  // characters of the bill's id: '20417' gives 'OUT-1417'.
  const invOuts = served.map((issue) => ({
    id: issue.billId,
    number: `OUT-1${issue.billId.slice(-3)}`,
    billstatusText: text('已审核', 'Approved'),
    auditdate: issue.createdAt,
    auditorName: personName(reader, issue.personId),
    txnTypeName: text('维修领料', 'Issue for maintenance'),
    invOutLineList: [billLine(reader, issue)],
  }))
  return {
    id: bill.id,
    billno: bill.number,
    billStatus: bill.status,
    bsStatus: bill.status,
    billstatusText: billStatuses[bill.status],
    createtime: bill.createdAt,
    applyuserName: personName(reader, bill.personId),
    materials: bill.lines.map((line) => ({ id: line.id, ...billLine(reader, line) })),
    invOuts: invOuts.length ? invOuts : null,
  }
}

/** The life of a demand line: changed, asked of a storeroom, cancelled. */
export const operations = [
  // The list of requisitions asks with the id of a bill in the place of a demand line's.
  get('tova_purchases', 'getMaterialDemandInfo', ['woMaterialId'], (call) => {
    const { data, sent } = call
    // An absent id becomes an empty text for the lookup. When no application holds the demand,
    // demandApplyDTO is undefined, while the requisitions are still returned.
    const application = data.demandApplications.find(({ demandIds }) => demandIds.includes(sent.woMaterialId ?? ''))
    return {
      materialreqbiDataDTO: data.requisitions
        .filter(
          ({ id, lines }) => id === sent.woMaterialId || lines.some((line) => line.demandId === sent.woMaterialId),
        )
        .map((bill) => requisitionRow(call, bill)),
      demandApplyDTO: application && {
        id: application.id,
        billNo: application.number,
        billStatus: 'C',
        requestTime: application.createdAt,
        applyuserName: personName(call, application.personId),
        // The page of a demand line cancels all the lines that it is given, so it gets only its own.
        demandApplyLineDTOS: data.demands
          .filter(({ id }) => id === sent.woMaterialId)
          .map((demand) => {
            const { itemsId, itemsName, itemsNumber, uomId, uomName } = goodsRow(call, demand)
            // A demand typed by hand may have no name from a material, and then its own text is
            // shown.
            const item = { itemId: itemsId, itemName: itemsName || demand.text, itemNumber: itemsNumber }
            return { ...item, id: demand.id, qty: demand.qty, uomId, uomName }
          }),
      },
    }
  }),

  post<Line>('tova_maint_pf', 'postUpdateMaterialDemand', ({ data, sent }) => {
    const demand = found(data.demands, sent.woMaterialId, '物料需求')
    // Called only for its check: it throws if the task is closed or cancelled.
    openTask(data, demand.woopId)
    // goodsOf turns the sent text into a number and refuses anything that isn't above 0.
    const { qty } = goodsOf({ qty: sent.needQty })
    // The new quantity may equal what has been issued: with 3 issued, 3 is accepted and 2 refused.
    if (qty < issuedOf(data, demand)) throw new Refusal('需求数量不能小于已投入数量', 'More has been issued already')
    // Storeroom and locator are overwritten each time, so a request that leaves them out clears
    // them.
    Object.assign(demand, { qty, storeroomId: sent.warehouseId ?? '', locatorId: sent.locationId ?? '' })
  }),

  post<Line>('tova_maint_pf', 'DeleteWoMaterialInput', ({ data, sent }) => {
    const demand = found(data.demands, sent.woMaterialId, '物料需求')
    openTask(data, demand.woopId)
    // A demand typed by hand (TEXT) can be cancelled even after an issue; the others only while
    // nothing has been issued.
    if (demand.inputCtl !== 'TEXT' && issuedOf(data, demand))
      throw new Refusal('物料已被投入不允许取消', 'The material has been issued: it can no longer be cancelled')
    // The array is replaced, not edited, so code must read data.demands again and not keep an
    // older reference.
    data.demands = without(data.demands, demand)
  }),

  post('tova_inv', 'saveWoMaterialList', (call) => {
    // The body itself is the collection of lines. All of them are checked before the first is
    // added, so one bad line means that none is saved.
    const lines = (Object.values(call.sent) as Line[]).map((line) => ({
      ...openTask(call.data, line.woopId),
      ...goodsOf({ ...line, materialId: line.itemsId, qty: line.needQty, unitId: line.uomId }),
    }))
    for (const line of lines) addDemand(call, line)
  }),

  post<{ siteId: string; materials: Line[] }>('tova_inv', 'saveMaterialreqbiInfo', (call) => {
    const { data, sent } = call
    if (!sent.materials?.length) throw new Refusal('申请单没有物料', 'The requisition has no materials')
    // The new lines aren't in the data until the end, so nextId would return the same id for each
    // of them. It is asked once and counted on from there: a first id of 41 gives 41, 42 and 43.
    // BigInt keeps long ids exact.
    const first = BigInt(
      nextId(
        'requisitionLines',
        data.requisitions.flatMap(({ lines }) => lines),
      ),
    )
    const lines = sent.materials.map((line, n) => {
      const demand = found(data.demands, line.srcsysbillentryid, '物料需求')
      // A demand that already stands in a requisition is refused, so that it isn't asked of the
      // storeroom twice.
      const other = requisitionOf(data, demand)
      if (other)
        throw new Refusal(`该需求已在申请单 ${other.number} 中`, `Requisition ${other.number} asks for this already`)
      // The material is the demand's, whatever the line says, but the quantity is the line's. The
      // demand's locator is used only if the line names no storeroom, as it would not belong to a
      // different one.
      const goods = goodsOf({
        ...line,
        materialId: demand.materialId,
        qty: line.qty,
        storeroomId: line.warehouseId ?? demand.storeroomId,
        locatorId: line.warehouseId ? line.locationId : demand.locatorId,
        lot: line.lotnumber,
      })
      return { ...goods, id: String(first + BigInt(n)), demandId: demand.id }
    })
    const id = nextId('requisitions', data.requisitions)
    const number = nextBillNumber('MR', data.requisitions)
    // The bill is stored last, once each line has passed its checks, so a refusal above leaves no
    // partial requisition.
    data.requisitions.push({ ...signedBy(call), id, number, siteId: sent.siteId ?? '0', status: 'A', lines })
    return { id }
  }),

  // A bill that loses all its lines at once is cancelled, and keeps them to be read.
  post<{ lineIds: string[] }>('tova_inv', 'deleteMaterialreqbiInfo', ({ data, sent }) => {
    // Without lineIds nothing is named, and no bill is touched.
    const named = ({ id }: { id: string }) => sent.lineIds?.includes(id)
    for (const bill of data.requisitions.filter(({ lines }) => lines.some(named))) {
      if (['B', 'C'].includes(bill.status))
        throw new Refusal(
          `申请单 ${bill.number} 已出库，不能取消`,
          `Requisition ${bill.number} has been issued and cannot be cancelled`,
        )
      if (bill.lines.every(named)) bill.status = 'D'
      else bill.lines = bill.lines.filter((line) => !named(line))
    }
  }),

  post<{ id: string; lineIds: string[] }>('tova_inv', 'RequestFormDelete', ({ data, sent }) => {
    const application = found(data.demandApplications, sent.id, '需求申请单')
    // Only the link to the application goes; the demands themselves stay in the data.
    application.demandIds = application.demandIds.filter((id) => !sent.lineIds?.includes(id))
  }),
]
