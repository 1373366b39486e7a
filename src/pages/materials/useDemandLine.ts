/*
 * Loads one demand line with its bills, stock and storeroom rules, and saves or cancels it. The
 * user's changes are kept apart from the saved record, and `line` lays them over it, so a reload
 * renews only what lies beneath. Both writes run through the same `run` and leave the page when
 * they succeed. Cancelling works through the bills found by the last read, so it needs a loaded
 * record.
 */
import { computed, ref } from 'vue'
import { rowsOf } from '@/core/base-data'
import { told } from '@/core/http'
import { session } from '@/core/session'
import { useThisPage } from '@/core/this-page'
import { createSteps, sending, sendOwnChanges, useWrite } from '@/core/writes'
import { hasId } from '@/domain/ids'
import { allowedStorerooms, filledFields, storeroomRule, workCentreStorerooms } from '@/domain/materials/material-types'
import type { WoMaterial } from '@/domain/materials/records'
import { inUnit } from '@/domain/materials/units'
import { showModal } from '@/runtime/dialogs'
import { usePage } from '@/runtime/pages'
import { getMaterialTypes, getTypeFields } from '@/services/materials/material-form'
import {
  deleteMaterialreqbiInfo,
  deleteWoMaterialInput,
  getMaterialDemandInfo,
  getMaterialsDemandRecord,
  postUpdateMaterialDemand,
  requestFormDelete,
} from '@/services/materials/task-materials'
import { getOnhandApi } from '@/services/stock/stock'
import { loadCarriedStorerooms } from '@/store/stock/storerooms'
import { usePageRecord } from './record'

/** What a save sends of a line. A locator lies in its storeroom, so the two are one. */
const sentPart = ({ needQty, warehouseId, locationId }: WoMaterial) => ({ needQty, place: [warehouseId, locationId] })

/** One demand line with all that its page shows, and what the user changes of it. */
export const useDemandLine = () => {
  const { woId = '', woopId = '', woMaterialId = '', itemInputCtl, woopStatus } = usePage().query
  const { busy, run } = useWrite()
  const page = useThisPage()
  // Made once for the page, not for each attempt: after a failure `cancelDemand` asks it which
  // steps were accepted.
  const cancelling = createSteps()

  const readLine = async () => {
    // Without an id nothing is requested, and the record counts as missing.
    const line = woMaterialId ? (await getMaterialsDemandRecord(woId, woopId, woMaterialId)).data?.[0] : undefined
    // Both quantities are converted here, so the saved line, the comparison in `canSave` and the
    // fresh reading in `save` share one unit.
    return line && { ...line, needQty: inUnit(line.needQty, line), issueQty: inUnit(line.issueQty, line) }
  }

  const read = async () => {
    const saved = await readLine()
    if (!saved) return undefined
    const { mtlTypeId, itemsId } = saved
    // These start together, but only after the line, whose type and item decide what is asked.
    // Bills and types have no catch: if either fails, the whole read fails, as cancelling needs
    // the bills and the storeroom rule needs the types.
    const [onhandInvList, bills, types, fields, stock] = await Promise.all([
      // The page can do without the lists that fail with a word.
      loadCarriedStorerooms().catch((failure) => told(failure) ?? []),
      getMaterialDemandInfo(woMaterialId),
      hasId(mtlTypeId) ? getMaterialTypes('INPUT') : [],
      hasId(mtlTypeId) ? getTypeFields(mtlTypeId).catch((failure) => told(failure) ?? []) : [],
      hasId(itemsId) ? getOnhandApi(itemsId).catch(told) : undefined,
    ])
    // Undefined both for a line without a type and for one whose type is no longer listed;
    // `hasId(mtlTypeId)` below tells them apart.
    const type = types.find(({ id }) => id === mtlTypeId)
    const userWarehouseIds = workCentreStorerooms(session.user()?.workcenters)
    return {
      saved,
      bills: bills.data ?? {},
      fields: filledFields(fields, saved),
      stock: rowsOf(stock?.data),
      carriedCount: onhandInvList.length,
      // A line whose type is gone may still have a storeroom; one without a type has none.
      warehouseInputCode: type ? storeroomRule(type) : hasId(mtlTypeId) ? '02' : '03',
      warehouseIds: type ? allowedStorerooms(type, { userWarehouseIds, onhandInvList }) : '',
    }
  }
  const { record, state, unread, load, ready } = usePageRecord(read, '物料需求不存在或已被取消')

  /** What the user has changed outlasts a reload. */
  const edits = ref<Partial<WoMaterial>>({})
  const line = computed(() => record.value && ({ ...record.value.saved, ...edits.value } as WoMaterial))

  const canSave = computed(() => {
    // A quantity of 0 or none, saved or entered, rules out saving, as does a closed task.
    if (!record.value?.saved.needQty || !line.value?.needQty || woopStatus === 'CLOSED') return false
    const { saved, warehouseInputCode } = record.value
    if (warehouseInputCode === '01' && !hasId(line.value.warehouseId)) return false
    // `|| null` makes undefined, '' and null equal, so emptying a locator that was never set is no
    // change. A quantity changed from 5 to 8 and back to 5 is none either.
    return (['needQty', 'warehouseId', 'locationId'] as const).some(
      (key) => (line.value![key] || null) !== (saved[key] || null),
    )
  })

  const save = () =>
    run(async () => {
      if (!canSave.value) return
      const { saved } = record.value!
      // Both states are cut by `sentPart`, as is the fresh reading below, so that they can be
      // compared like with like.
      const changes = { seen: sentPart(saved), mine: sentPart(line.value!), source: saved }
      const readPart = async () => {
        const now = await readLine()
        return now && sentPart(now)
      }
      await sending(() =>
        sendOwnChanges(changes, readPart, ({ needQty, place: [warehouseId, locationId] }) =>
          postUpdateMaterialDemand({ woMaterialId, needQty, warehouseId, locationId }),
        ),
      )
      // Not awaited, so the message does not wait for the reload.
      void load()
      await page.tellAndLeave('保存成功')
    })

  /** Its bills go first: the line stays for as long as one of them does. */
  const cancelAll = async () => {
    const { materialreqbiDataDTO: requisitions, demandApplyDTO: application } = record.value!.bills
    // Each requisition is a step of its own, keyed by its id because the steps share one name.
    // Those without an id or materials are passed over.
    for (const { id, materials } of requisitions ?? []) {
      if (id && materials?.length)
        await cancelling.step('取消领料申请', () => deleteMaterialreqbiInfo(materials.map((each) => each.id)), {
          key: id,
        })
    }
    const lineIds = application?.demandApplyLineDTOS?.map(({ id }) => id)
    if (application?.id && lineIds?.length) {
      await cancelling.step('取消需求申请', () => requestFormDelete(application.id!, lineIds))
    }
    // Reached only when no step above has thrown.
    await deleteWoMaterialInput(woMaterialId, itemInputCtl === 'TEXT')
  }

  const cancelDemand = () =>
    run(async () => {
      const { inputCtl, issueQty } = record.value!.saved
      // With an `issueQty` of 2 the user is told that it cannot be cancelled, and nothing is sent.
      // Lines of 'TEXT' are exempt from this check.
      if (inputCtl !== 'TEXT' && issueQty > 0) {
        return void (await showModal({ title: '提示', content: '物料已被投入不允许取消', showCancel: false }))
      }
      if (!(await showModal({ title: '提示', content: '确认取消物料投入？' }))) return
      try {
        await sending(() => cancelling.attempt(cancelAll))
      } catch (refusal) {
        // Some bills may be gone although the line is still there, so the record is read again.
        // The refusal is thrown on, which also keeps the page open.
        if (cancelling.accepted().length) void load()
        throw refusal
      }
      page.leave()
    })

  // Merges into the earlier edits: a later value for the same field replaces the former, other
  // fields stay.
  const change = (changes: Partial<WoMaterial>) => void Object.assign(edits.value, changes)

  return { record, state, unread, load, ready, line, change, canSave, busy, save, cancelDemand }
}
