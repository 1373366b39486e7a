import { hasId } from '../ids'
import type { WoCost } from '../on-site/costs'
import type { ToolLine, WoToolEntry } from '../on-site/tools'
import type { Text } from '../texts'
import type { CreationForm } from './form'

interface Serial {
  id?: Text
  number?: Text
  serialText?: Text
}

/** The members of a return line, and those of the issue line that describe the part that comes back. */
const returnedPart = {
  bomLineItemEnablelot: 'returnEnablelot',
  bomLineItemEnableserial: 'returnEnableserial',
  bomLineItemId: 'returnItemsId',
  itemsId: 'returnItemsId',
  bomLineItemName: 'returnItemsName',
  materialName: 'returnItemsName',
  bomLineItemNumber: 'returnItemsNumber',
  materialNumber: 'returnItemsNumber',
  invOnhandStatusId: 'returnInvStatusId',
  inventoryId: 'returnInventoryId',
  materialInventoryId: 'returnInventoryId',
  needQty: 'returnQty',
  locationId: 'returnLocationId',
  locationName: 'returnLocationName',
  locationNumber: 'returnLocationNumber',
  warehouseId: 'returnWarehouseId',
  warehouseName: 'returnWarehouseName',
  warehouseNumber: 'returnWarehouseNumber',
  serials: 'returnSerials',
  lot: 'returnLot',
  woMtlType: 'woMtlTypeReturn',
  uomId: 'uomIdReturn',
  uomName: 'uomNameReturn',
} as const

/** An issue or a return, as the material form hands it over or the server has stored it. */
export interface MaterialLine extends Partial<Record<(typeof returnedPart)[keyof typeof returnedPart], unknown>> {
  /** An issue and the return of the part that it replaces have the same. */
  key?: string
  id?: Text
  itemsId?: Text
  itemsName?: Text
  itemsNumber?: Text
  materialName?: Text
  materialNumber?: Text
  inventoryId?: Text
  materialInventoryId?: Text
  bomLineId?: Text
  bomLineItemName?: Text
  tovaBomId?: Text
  woMtlType?: Text
  inputCtl?: Text
  returnCtl?: Text
  needReturn?: boolean
  isRework?: boolean
  failureTxt?: Text
  needQty?: number | string | null
  returnNeedQty?: number | string | null
  uomId?: Text
  uomName?: Text
  serials?: Serial[] | null
  returnItemsSerials?: Serial[] | null
  extendedFields?: { fieldLogo: string; value?: unknown }[] | null
  /** Of a stored issue; and of a stored return. */
  woMaterialId?: Text
  woMtlReturnreqId?: Text
}

/** What the material form answers. For rework parts it has no list of lines, and the form takes nothing. */
export interface MaterialResult {
  materialDemandDTOList?: readonly object[] | null
  inputCtl?: Text
  returnCtl?: Text
}

const linesOf = ({ materialDemandDTOList, inputCtl }: MaterialResult) =>
  ((materialDemandDTOList ?? []) as MaterialLine[]).map((line): MaterialLine => ({
    ...line,
    key: undefined,
    inputCtl,
    materialInventoryId: line.inventoryId,
  }))

/** The material form names a part that comes back within its issue line, or in a line of its own right after it. */
export const addIssues = (form: CreationForm, result: MaterialResult, newKey: () => string) => {
  const issues: MaterialLine[] = []
  const pair = (line: MaterialLine, part: object) => {
    const key = newKey()
    const issue = issues.at(-1)
    if (issue) issue.key = key
    form.materialsReturn.push({ ...line, ...part, key, returnCtl: result.returnCtl })
  }

  for (const line of linesOf(result)) {
    if (line.needReturn) {
      pair(line, { woMtlType: line.woMtlTypeReturn || line.woMtlType, bomLineItemName: '' })
      continue
    }
    issues.push(line)
    if (line.returnItemsId)
      pair(line, Object.fromEntries(Object.entries(returnedPart).map(([member, from]) => [member, line[from]])))
  }
  form.materialsDemand.push(...issues)
}

export const addReturns = (form: CreationForm, result: MaterialResult) => {
  form.materialsReturn.push(...linesOf(result).map((line) => ({ ...line, returnCtl: result.returnCtl })))
}

/** A line goes with its partner. */
export const dropMaterial = (form: CreationForm, gone: MaterialLine) => {
  const stays = (line: MaterialLine) => line !== gone && !(gone.key && line.key === gone.key)
  form.materialsDemand = form.materialsDemand.filter(stays)
  form.materialsReturn = form.materialsReturn.filter(stays)
}

export const storedIssue = (row: MaterialLine): MaterialLine => ({
  ...row,
  materialName: row.materialName || row.itemsName,
  materialNumber: row.materialNumber || row.itemsNumber,
})

export const storedReturn = (row: MaterialLine): MaterialLine => ({
  ...storedIssue(row),
  woMtlReturnreqId: row.id,
  needQty: row.returnNeedQty,
})

/** The server has this line: no choice on the form takes it from there. */
export const isStored = (line: MaterialLine | WoCost | WoToolEntry | ToolLine) =>
  ('id' in line && !!line.id) || ('woMaterialId' in line && !!line.woMaterialId)

export const dropTool = (form: CreationForm, gone: WoToolEntry | ToolLine) => {
  form.woToolEntryDTOList = form.woToolEntryDTOList.filter((line) => line !== gone)
  if ('id' in gone) form.removedTools.push(gone.id)
}

const without = <Row extends object>(row: Row, members: readonly string[]) =>
  Object.fromEntries(Object.entries(row).filter(([member]) => !members.includes(member)))

const returnMembers = ['Id', 'Name', 'Number', 'Enableserial', 'Serials'].map((member) => `returnItems${member}`)

/** A copy of a line as the server takes it. */
export const sentLine = (line: MaterialLine, keepsSerialIds: boolean) => ({
  ...without(line, returnMembers),
  ...Object.fromEntries(line.extendedFields?.map(({ fieldLogo, value }) => [fieldLogo, value]) ?? []),
  ...(hasId(line.itemsId)
    ? { materialName: '' }
    : { itemsIdWithHand: line.materialName, materialCodeWithHand: line.materialNumber }),
  serials: line.serials?.map((serial) => ({
    ...without(serial, ['key', 'isFromSerialPopup', 'id']),
    ...(keepsSerialIds && serial.id && { serialId: serial.id }),
  })),
  needReturn: false,
})

/** An issue for a line of the asset's bill of materials is entered there, too. */
export const bomEntries = (issues: readonly MaterialLine[]) =>
  issues
    .filter(({ bomLineId, tovaBomId }) => bomLineId && tovaBomId)
    .map(({ itemsId, needQty, bomLineId, tovaBomId, serials }) => ({
      woId: '',
      woopId: '',
      itemId: itemsId,
      quantity: needQty,
      bomLineId,
      tovaBomId,
      serialNumber: serials?.[0]?.number || serials?.[0]?.serialText || '',
      input: true,
    }))
