/*
 * Backs the material form: it supplies the fields, price lines, rework parts and approvers to
 * choose from, and saves what was entered. Goods that go into a task become demands, and goods
 * that come back become returns, both through the helpers of entering.ts. Saving runs in two
 * passes where several lines are sent: all are checked first, then written. A rework part also
 * carries a state, IN or OUT of its storeroom, which has to change together with the demand or
 * return that records the move.
 */
import type { Data } from '../../data'
import { text } from '../../data/texts'
import { nextId, words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, paged, post, searched, type Call } from '../../operation'
import { among, anyHolds, pageOf } from '../lists'
import { found } from '../look-ups'
import { nextBillNumber } from '../numbering'
import { addDemand, addReturn, goodsOf, openTask, signedBy, type SentSerial, type Writer } from './entering'
import { total, unitOf } from './rows'

/**
 * An entry may carry two kinds of goods: those of the line itself and, under the names with
 * return, an item handed back along with it.
 */
type Entry = Record<string, string | null | undefined> & { serials?: SentSerial[]; returnSerials?: SentSerial[] }

export interface DemandSave {
  isInput: boolean
  inputCtl: string
  materialDemandDTOList: Entry[]
  participantIds: string | null
}

const area = 'tova_maint_pf'

/** From this value on a request needs somebody's approval. */
const approvalLimit = 5000

/**
 * Keeps just the fields that the material type defines, under their fieldLogo, with an empty text
 * for any not sent. An unknown type gives an empty object, so stray members of the entry are never
 * stored.
 */
const fieldsOf = ({ materialTypes }: Data, typeId: string | null | undefined, entry: Entry) =>
  Object.fromEntries(
    (materialTypes.find(({ id }) => id === typeId)?.fields ?? []).map(({ fieldLogo }) => [
      fieldLogo,
      entry[fieldLogo] ?? '',
    ]),
  )

/** Enters the lines of the material form; those of a new work order get the `woopId` of its task. */
export const saveMaterialLines = (call: Writer, sent: Partial<DemandSave>, woopId?: string) => {
  const { data } = call
  // The whole list is turned into checked lines before anything is written, as openTask and
  // goodsOf may throw on any of them.
  const lines = (sent.materialDemandDTOList ?? []).map((entry) => {
    // The return of a rework part names the part where a material would stand.
    const part = data.reworkParts.find(({ id }) => id === entry.itemsId)
    // A woopId passed by the caller takes precedence over the entry's. For a rework part the
    // material is the part's own. A typed name is kept as text only when no item was chosen, and
    // that text later marks the demand as TEXT.
    const line = {
      ...openTask(data, woopId ?? entry.woopId),
      ...goodsOf({
        ...entry,
        materialId: part?.materialId ?? entry.itemsId,
        qty: entry.needQty,
        unitId: entry.uomId,
        storeroomId: entry.warehouseId,
        locatorId: entry.locationId,
      }),
      typeId: entry.woMtlType ?? '',
      reworkPartId: part?.id ?? '0',
      text: entry.itemsId ? '' : (entry.itemsIdWithHand ?? entry.materialName ?? ''),
      description: entry.description ?? '',
      fields: fieldsOf(data, entry.woMtlType, entry),
    }
    // The item handed back has its own quantity, unit and storeroom, checked like the line's, but
    // belongs to the same task. Without a returnItemsId nothing is recycled.
    const recycled = entry.returnItemsId && {
      ...openTask(data, line.woopId),
      ...goodsOf({
        materialId: entry.returnItemsId,
        qty: entry.returnQty,
        unitId: entry.uomIdReturn,
        storeroomId: entry.returnWarehouseId,
        locatorId: entry.returnLocationId,
        lot: entry.returnLot,
        serials: entry.returnSerials,
      }),
      typeId: entry.woMtlTypeReturn ?? '',
    }
    // If the form isn't for input, each line is itself a return; if it is, a line becomes one when
    // needReturn is filled.
    return { line, recycled, returns: !sent.isInput || !!entry.needReturn }
  })

  // Collects the demands of this save, which all go into one application.
  const demandIds: string[] = []
  for (const { line, recycled, returns } of lines) {
    // TEXT is what later allows a demand to be cancelled after an issue, so it must be set for
    // typed lines whatever inputCtl was sent.
    if (returns) addReturn(call, line)
    else demandIds.push(addDemand(call, { ...line, inputCtl: line.text ? 'TEXT' : (sent.inputCtl ?? '') }).id)
    if (recycled) addReturn(call, recycled)
  }
  // A save that consists only of returns creates no application.
  if (!demandIds.length) return
  const applications = data.demandApplications
  const id = nextId('demandApplications', applications)
  applications.push({ ...signedBy(call), id, number: nextBillNumber('DA', applications), demandIds })
}

/** The rework parts of finished work: a known one has left its storeroom, a typed one is kept by its name. */
export const saveUsedParts = (call: Writer, records: Entry[], woopId: string) => {
  const { data } = call
  for (const record of records) {
    // A record with an id must name an existing part; one without is kept only by its typed name,
    // and no part is created for it.
    const part = record.id ? found(data.reworkParts, record.id, '返修件') : undefined
    // The parts are read afresh for each record, so the same part named twice in one request is
    // refused the second time.
    if (part?.warehouseStatus === 'OUT')
      throw new Refusal(`返修件 ${part.number} 的状态已改变`, `The state of rework part ${part.number} has changed`)
    const material = part && found(data.materials, part.materialId, '物料')
    // One record is one piece. For a typed part there is no material, so goodsOf stores '0' and
    // the unit comes from the record.
    addDemand(call, {
      ...openTask(data, woopId),
      ...goodsOf({ materialId: material?.id, qty: 1, unitId: material?.unitId ?? record.unitId }),
      typeId: record.mtlTypeId ?? '',
      text: record.name ?? '',
      reworkPartId: part?.id ?? '0',
      fields: fieldsOf(data, record.mtlTypeId, record),
    })
    // The row is replaced by a changed copy, so references to the old row still show the state
    // before.
    if (part)
      data.reworkParts = data.reworkParts.map((row) => (row === part ? { ...row, warehouseStatus: 'OUT' } : row))
  }
}

/**
 * People are chosen by login. With mustFlag set, the manager is marked apart from the other one.
 */
const approvers = ({ data, user }: Writer) =>
  data.people
    .filter(({ login }) => ['manager', 'both'].includes(login))
    .map((person) => ({
      id: person.id,
      name: person.name[user.language],
      number: person.number,
      deptName: data.departments.find(({ id }) => id === person.departmentId)?.name[user.language],
      mustFlag: person.login === 'manager',
    }))

/**
 * One routine for both directions: issuing takes parts that are IN, sets them OUT and adds
 * demands; returning does the reverse and adds returns.
 */
const saveRework = (call: Call, issuing: boolean) => {
  const { data } = call
  const records = Object.values(call.sent) as Entry[]
  // This pass only checks, so a wrong task, material or state in any record stops the request
  // before a part has been changed.
  for (const record of records) {
    openTask(data, record.woopId)
    found(data.materials, record.materialId, '物料')
    const part = record.id ? found(data.reworkParts, record.id, '返修件') : undefined
    if (part && part.warehouseStatus !== (issuing ? 'IN' : 'OUT'))
      throw new Refusal(`返修件 ${part.number} 的状态已改变`, `The state of rework part ${part.number} has changed`)
  }

  for (const record of records) {
    const material = found(data.materials, record.materialId, '物料')
    const id = record.id || nextId('reworkParts', data.reworkParts)
    // A part that isn't known yet is entered first, so that the line can refer to it. Its number
    // follows from the count: with 12 parts stored it is RP-0013. The typed name serves for both
    // languages.
    if (!record.id) {
      const number = `RP-${String(data.reworkParts.length + 1).padStart(4, '0')}`
      const name = words(record.name ?? '', record.name ?? '')
      data.reworkParts.push({ id, number, name, materialId: material.id, assetId: '0', warehouseStatus: 'IN' })
    }
    // Sets the final state for known and new parts alike; a new part that is issued is therefore
    // IN only for a moment.
    found(data.reworkParts, id, '返修件').warehouseStatus = issuing ? 'OUT' : 'IN'
    // An issue records no storeroom, and goodsOf fills in empty texts; a return says where the
    // part was put.
    const place = issuing ? {} : { storeroomId: record.warehouseId, locatorId: record.locationId }
    const line = {
      ...openTask(data, record.woopId),
      ...goodsOf({ ...place, materialId: material.id, qty: 1, unitId: material.unitId }),
      typeId: record.mtlTypeId ?? '',
      reworkPartId: id,
      fields: fieldsOf(data, record.mtlTypeId, record),
    }
    if (issuing) addDemand(call, line)
    else addReturn(call, line)
  }
}

/** What the material form asks for and saves. */
export const operations = [
  get('tova_setup', 'getInterfaceTempByTypeAndDistrType', ['distrType', 'woMaterialTypeId'], ({ data, sent }) => ({
    fieldRowDTOList: (data.materialTypes.find(({ id }) => id === sent.woMaterialTypeId)?.fields ?? []).map(
      ({ values = [], required, scan, ...field }) => ({
        ...field,
        fieldId: field.fieldLogo,
        fieldName: field.fieldLabel,
        fieldDefault: '',
        tips: values.length ? text('请选择', 'Please choose') : text('请输入或扫描', 'Type or scan'),
        assistInput: scan ? 'SCAN' : '',
        fieldsVisible: ',1,2,3,',
        fieldsRequired: required ? ',1,' : '',
        fieldsAvailable: ',2,3,',
        fieldRowValueList: values.map((lineName, n) => ({ id: String(n + 1), lineName })),
      }),
    ),
  })),

  get(
    area,
    'getPriceRowListByFilter',
    ['id', 'siteId', 'orgId', 'assetId', 'mgmtId', 'workcenterId', 'materialInput', ...searched],
    (call) => {
      const { data, user, sent } = call
      const rows = data.priceLines
        .filter(({ priceListId }) => among(sent.id, priceListId))
        .filter(({ name, number }) => anyHolds(sent.keywords, name.zh_CN, name.en_US, number))
        .map((line) => {
          const { uomId, uomName, uomPrecision, precisionProcess } = unitOf(call, line.unitId)
          const material = data.materials.find(({ id }) => id === line.materialId)
          return {
            lineId: line.id,
            lineName: line.name[user.language],
            lineNumber: line.number,
            name: material?.model ?? '',
            itemId: material?.id ?? '',
            unitId: uomId,
            unitName: uomName,
            uomPrecision,
            precisionProcess,
          }
        })
      const { materialInput } = call.sent as { materialInput?: string }
      // 'true' keeps the price lines that have a material and 'false' those without. If
      // materialInput is left out, both kinds are shown.
      return pageOf(
        rows.filter(({ itemId }) => !materialInput || materialInput === String(!!itemId)),
        sent,
      )
    },
  ),

  get(area, 'GetReworkPartSearchPageApi', ['keyword', 'warehouseStatus', 'assetId', ...paged], (call) => {
    const { data, user, sent } = call
    const assetOf = (id: string) => data.assets.find((asset) => asset.id === id)
    const rows = data.reworkParts
      .filter(({ warehouseStatus }) => warehouseStatus === sent.warehouseStatus)
      // A spare fits anywhere; a part that is built in belongs to its own asset and the one above it.
      .filter(({ assetId }) => {
        // Suppose a part is built into asset 7, whose parent is 3: it is offered for 7 and for 3,
        // but not for another child of 3. Without an assetId in the request no part is held back
        // here.
        const asset = assetOf(assetId)
        return !asset || !sent.assetId || [asset.id, asset.parentId].includes(sent.assetId)
      })
      .filter(({ name, number }) => anyHolds(sent.keyword, name.zh_CN, name.en_US, number))
      .map((part) => {
        // A part's unit is that of its material, so each part listed must have an existing one;
        // otherwise the whole request is refused.
        const unit = unitOf(call, found(data.materials, part.materialId, '物料').unitId)
        return {
          id: part.id,
          name: part.name[user.language],
          number: part.number,
          materielId: part.materialId,
          unitId: unit.uomId,
          unitName: unit.uomName,
          uomPrecision: unit.uomPrecision,
          precisionProcess: unit.precisionProcess,
          assetId: part.assetId,
          assetName: (assetOf(part.assetId) ?? part).name[user.language],
        }
      })
    return pageOf(rows, sent)
  }),

  post<DemandSave>('tova_purchases', 'postMaterialDemandSave', (call) => {
    const { data, sent } = call
    const entries = sent.materialDemandDTOList ?? []
    if (!entries.length) throw new Refusal('请至少录入一行物料', 'Please enter at least one material')
    // A typed item has no material and so no price: it counts as 0 towards the limit.
    const priceOf = (entry: Entry) => data.materials.find(({ id }) => id === entry.itemsId)?.price ?? 0
    // Only input is subject to approval, and the limit itself is included: 10 pieces at 500 make
    // 5000 and need it, 9 don't.
    const approved =
      sent.isInput && total(entries.map((entry) => priceOf(entry) * Number(entry.needQty))) >= approvalLimit
    // Approval takes two requests. The first leaves out participantIds, saves nothing and gets the
    // people to choose from. The second sends them and goes on to save; null counts as sent, so
    // the test must stay against undefined.
    if (approved && sent.participantIds === undefined) return { maps: [{ participants: approvers(call) }] }
    saveMaterialLines(call, sent)
    return approved ? { flowInfo: text('已提交审批', 'Sent for approval') } : { maps: [] }
  }),

  post(area, 'PostReworkPartSaveApi', (call) => saveRework(call, true)),
  post(area, 'postReworkPartReturn', (call) => saveRework(call, false)),

  // A position keeps the serial number of what is fitted there.
  post<{ bomLineId: string; serialNumber: string; input: boolean }>(
    area,
    'UpdateBomWoByMaterialOpApi',
    ({ data, sent }) => {
      const line = found(data.bomLines, sent.bomLineId, '设备材料清单行')
      // An empty serial number leaves the position as it is. Otherwise fitting writes the number,
      // and removing clears the position whatever number stood there.
      if (sent.serialNumber) line.serialText = sent.input ? sent.serialNumber : ''
    },
  ),
]
