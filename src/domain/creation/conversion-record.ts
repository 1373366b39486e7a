import { hasId } from '../ids'
import { shownLines, type CreationForm } from './form'
import { bomEntries, sentLine, type MaterialLine } from './lines'
import { orderRecord, type Creator } from './order-record'
import { isBackEntry } from './plan'

/** An issue that takes a part back is two entries. Each names its own material's record in the stock books. */
const issueEntries = (line: MaterialLine) => {
  const issued = sentLine(line, true)
  if (!line.needReturn) return [issued]
  const takenBack = {
    ...issued,
    needReturn: true,
    itemsId: line.returnItemsId,
    materialName: line.returnItemsId ? '' : line.returnItemsName || line.materialName,
    materialNumber: line.returnItemsNumber,
    materialInventoryId: line.returnInventoryId,
    serials: line.returnItemsSerials,
  }
  return [issued, takenBack]
}

interface Place {
  assetId: string | null
  locationId: string | null
  workcenterId: string | null
  workcenterPeopleId: string | null
}

/** A part that the server knows leaves its storeroom; one that was typed is entered. */
const reworkEntry = (line: MaterialLine, { assetId, locationId, workcenterId, workcenterPeopleId }: Place) => ({
  needQty: 1,
  mtlTypeId: line.woMtlType,
  statusNumber: 'TO_BE_REPAIRED',
  ...(line.itemsId
    ? {
        id: line.itemsId,
        warehouseStatusNumber: 'OUT',
        recordOut: { assetId, locationId, workcenterId, wcpId: workcenterPeopleId },
      }
    : {
        unitId: line.uomId,
        name: line.materialName,
        number: line.materialNumber,
        warehouseStatusNumber: 'IN',
        recordIn: { failureTxt: line.failureTxt, locationId },
      }),
  ...Object.fromEntries(line.extendedFields?.map(({ fieldLogo, value }) => [fieldLogo, value]) ?? []),
})

/** The work order that is made of a request. Finished work is completed by it, not closed. */
export const conversionRecord = (form: CreationForm, creator: Creator) => {
  const { request, line } = form.entry.conversion ?? {}
  const { failureTime: _, relatedTypeCode: __, woFailures, ...order } = orderRecord(form, creator, 'COMPLETED')
  const { materialsDemand, materialsReturn } = shownLines(form)
  const issues = materialsDemand.filter(({ isRework }) => !isRework)
  const reworkParts = materialsDemand.filter(({ isRework }) => isRework)
  return {
    ...order,
    woMaterials: issues.flatMap(issueEntries),
    updateBomLines: bomEntries(issues),
    woReturnMaterials: materialsReturn.map((returned) => sentLine(returned, true)),
    ...(isBackEntry(form.plan) && { reworkPartList: reworkParts.map((part) => reworkEntry(part, order)) }),
    reporterId: request?.srReporterId ?? '',
    reporterOrgId: request?.srOrgId ?? '',
    // The line's class is what the server matches the order by, whichever was chosen on the form.
    professionalClassId: hasId(line?.professionalClassId) ? line.professionalClassId : order.professionalClassId,
    srAcceptId: line?.srAcceptId,
    ...(woFailures && form.switches.addMalfunctionFlag !== '0' && { woFailures }),
  }
}
