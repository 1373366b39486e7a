/*
 * Works out which rows a line of the material form shows, and from those rows what the line still
 * lacks. The line and the form's rules go through `rowsOfLine` into a `Judged`, which the tests in
 * `lacks` read. Those tests decide whether a line is incomplete, and most of them return in `gaps`
 * with a message for the submit. Questions that concern several lines at once are put separately
 * by `doubts`. Nothing here changes a line.
 */
import { fieldLabel } from '../configured-fields'
import { hasId } from '../ids'
import type { Check } from '../ordered-checks'
import { lineKinds, type FormRules, type MaterialLine } from './form-line'
import type { TaskMaterialData } from './records'

/** How many serial numbers a quantity needs. */
export const serialsNeeded = (quantity: number) => Math.ceil(quantity) || 1

/** Which rows a line shows. What it lacks and what it sends is worked out from these, so the three always agree. */
export const rowsOfLine = (line: MaterialLine, rules: FormRules) => {
  const { issuing, newInv, inputReturnCtl, source, briefLines = false } = rules
  const rework = source === 'REWORK'
  const stock = line.itemType === lineKinds.stock
  const text = line.itemType === lineKinds.text
  const material = !!line.itemsId
  /** It has the rows about stock and recycling. */
  const ordinary = !rework && (stock || text)
  // Code "03" takes away all the storeroom, locator and fixed storeroom rows together, since each
  // of them builds on this flag.
  const stored = ordinary && material && rules.warehouseInputCode !== '03'
  // When material is given back and the type lists return storerooms, the open storeroom row gives
  // way to the fixed one. `storeroomRequired` ignores this difference, so under code "01" a fixed
  // storeroom must be filled as well.
  const fixedStoreroom = stored && !issuing && rules.returnInvList.length > 0

  // "ITEM_ATT" leaves the decision to the material's own `canReturn`. With "NOT_REQUIRED" the
  // recycling rows can show but nothing in them is demanded; with any other value `exchanges` is
  // false and they stay away.
  const recycleRequired = inputReturnCtl === 'REQUIRED' || (inputReturnCtl === 'ITEM_ATT' && !!line.canReturn)
  const exchanges = recycleRequired || inputReturnCtl === 'NOT_REQUIRED'
  const recycle = ordinary && issuing && newInv && exchanges
  // `recycle` needs the newer stock module and `recycleSwitch` its absence, so a line never has
  // both.
  const recycleSwitch = ordinary && issuing && !newInv && rules.returnSwitch

  // Counted and picked serials exclude each other through this flag. Brief lines count their
  // serials even without the newer stock module.
  const countsSerials = newInv || briefLines
  const newPart = rework && text && !briefLines
  const inStructure = rework && stock && newInv && rules.followsStructure
  // The same rows serve both directions: "REPLACE" when issuing and "REMOVE" when giving back. Any
  // other `rwType` hides the handling, status and storeroom rows of the removed asset.
  const replaces = inStructure && line.rwType === (issuing ? 'REPLACE' : 'REMOVE')
  const locators = line.rpAssetWhLoc?.length ?? 0
  const takenIn = replaces && line.rpAssetHandle === 'INV'

  return {
    rework,
    stock,
    text,
    material,
    code: !briefLines || !text || rework,
    /** Serial numbers from the assets' list, as many as the quantity; or those of the classic picker. */
    countedSerials: countsSerials && stock && material && line.enableserial,
    pickedSerials: !countsSerials && stock && !rework && line.enableserial,
    fixedStoreroom,
    storeroom: stored && !fixedStoreroom,
    storeroomRequired: stored && rules.warehouseInputCode === '01',
    locator: stored && line.isopenlocation && !(briefLines && fixedStoreroom),
    lot: ordinary && material && line.enablelot,
    productionDate: ordinary && issuing && material && rules.pdDateCtl !== 'NONE',
    position: ordinary && rules.showConnectConfig && !newInv,
    recycleSwitch,
    recycledSerials: recycleSwitch && stock && line.needReturn && line.returnItemsEnableserial,
    typedRecycledSerials:
      briefLines && recycleSwitch && text && line.needReturn && (!line.returnItemsId || line.returnItemsEnableserial),
    recycle,
    recycleRequired: recycle && recycleRequired,
    /** What comes back is the line's own material, in the line's quantity. */
    recyclesItself: exchanges && rules.type.tova_same_as_input === 'REQUIRED',
    remark: source === 'ALL' || (issuing && source === 'WAREHOUSE'),

    newPart,
    namedPart: rework && text && briefLines,
    symptom: rework && text && !newInv,
    newPartStoreroom: newPart && !issuing && !!line.reworkMaterialId,
    chosenNode: inStructure && issuing && hasId(rules.task.woopAssetId),
    foundNode: inStructure && !issuing,
    handling: replaces && rules.rpAssetHandleConfig.length > 1,
    removedStatus: replaces && line.rpAssetHandle === 'NONE' && rules.rpAssetTs.length > 1,
    removedStoreroom: takenIn && (rules.rpAssetWh.length > 1 || locators > 1),
    removedLocator: takenIn && locators > 1 && !!line.warehouseId && line.isopenlocation,
  }
}

export type LineRows = ReturnType<typeof rowsOfLine>

/** A line with all that its checks read. */
interface Judged {
  line: MaterialLine
  rows: LineRows
  rules: FormRules
}

/**
 * The rows are worked out once here, so all checks of one line judge the same state. After a
 * change to the line a new `Judged` is needed.
 */
export const judged = (line: MaterialLine, rules: FormRules): Judged => ({ line, rules, rows: rowsOfLine(line, rules) })

const lacks = {
  // A price line may do without an item id only where the type's input control is "TEXT"; the next
  // test still asks it for a name.
  material: ({ line, rows, rules }) =>
    !rows.material && (rows.stock || (line.itemType === lineKinds.price && rules.type.tova_item_input_ctl !== 'TEXT')),
  name: ({ line, rows }) => !rows.material && !line.materialName?.trim(),
  code: ({ line, rows }) => rows.namedPart && !line.materialNumber?.trim(),
  unit: ({ line, rows }) => rows.text && !line.uomId,
  storeroom: ({ line, rows }) => rows.storeroomRequired && !line.warehouseId,
  productionDate: ({ line, rows, rules }) => rows.productionDate && rules.pdDateCtl === 'REQUIRED' && !line.pdDate,
  // Leaving the lot out satisfies this, but choosing to add a new one does not: the new lot must
  // have been typed.
  lot: ({ line, rows }) => rows.lot && !line.noLot && !line.lot,
  serials: ({ line, rows }) => rows.pickedSerials && !line.serials.length,
  // One serial is enough here to let the user go on; the exact number is compared only among the
  // submit checks.
  firstSerial: ({ line, rows, rules }) => !!rules.briefLines && rows.countedSerials && !line.serials.length,
  partMaterial: ({ line, rows }) => rows.newPart && !line.reworkMaterialId,
  serialRule: ({ line, rows }) => rows.newPart && !line.snRuleValue,
  // Under "REP" the part's number serves as the serial, so nothing has to be entered. Blanks alone
  // do not count as a serial.
  partSerial: ({ line, rows }) => rows.newPart && line.snRuleValue !== 'REP' && !line.reworkSerialNum?.trim(),
  // Serials must match the quantity rounded up, and at least one is needed: a `returnQty` of 1.5
  // asks for two, so one or three both leave the line incomplete.
  recycling: ({ line, rows }) =>
    rows.recycleRequired &&
    (!line.returnItemsName ||
      !(line.returnQty > 0) ||
      !line.returnWarehouseName ||
      (line.returnEnableserial && line.returnItemsSerials.length !== serialsNeeded(line.returnQty)) ||
      (line.returnEnablelot && !line.returnLot)),
} satisfies Record<string, (judged: Judged) => boolean>

/** While a line is incomplete, no other can be added and nothing can be submitted. */
export const isIncomplete = (line: MaterialLine, rules: FormRules) => {
  const all = judged(line, rules)
  return Object.values(lacks).some((missing) => missing(all))
}

/**
 * Returns the field rather than a yes or no, because the last check in `gaps` names it in its
 * title. Only the first empty required field is reported.
 */
const emptyField = ({ line }: Judged) =>
  line.extendedFields.find(({ fieldRequired, value }) => fieldRequired === 'Required' && !value)

const select = (text: Check<Judged>['text'], missing: Check<Judged>['missing']): Check<Judged> => ({
  title: 'LBL_PLEASE_SELECT',
  text,
  missing,
})

/**
 * The order decides which gap is met first, so the material and its unit come before the quantity,
 * and the quantity before the serials that are counted against it.
 */
const gaps: Check<Judged>[] = [
  select(({ rows }) => (rows.rework ? '返修件' : 'LBL_MATL_ITEM'), lacks.name),
  select('LBL_MATL_ITEM', lacks.partMaterial),
  select('LBL_MATL_ITEM_CODE', lacks.code),
  select('LBL_MATL_UOM', lacks.unit),
  {
    title: '请填写数量',
    // Written as "not above zero" so that NaN is caught along with 0 and negative numbers. The
    // returned quantity matters only once a part to come back has been chosen.
    missing: ({ line, rows }) => !(line.needQty > 0) || (rows.recycle && line.returnItemsId && !(line.returnQty > 0)),
  },
  select('生产日期', lacks.productionDate),
  select('LBL_MATL_LOT', lacks.lot),
  select('序列号规则', lacks.serialRule),
  select(
    ({ line }) => (line.serials.length > serialsNeeded(line.needQty) ? 'LBL_MATL_SN_MORE' : 'LBL_MATL_ENTER_SN'),
    ({ line, rows }) => rows.countedSerials && line.serials.length !== serialsNeeded(line.needQty),
  ),
  select('LBL_MATL_ENTER_SN', lacks.partSerial),
  select('LBL_SN', lacks.serials),
  select('仓库', lacks.storeroom),
  select('仓库', ({ line, rows }) => rows.newPartStoreroom && !line.warehouseId),
  { title: '节点不存在', missing: ({ line, rows }) => rows.foundNode && !line.parentAssetId },
  { title: '请选择节点', missing: ({ line, rows }) => rows.chosenNode && !line.replaceAssetId && !line.parentAssetId },
  {
    title: '请选择原设备处理方式',
    // The handling row can also show when a part is given back, but a choice is demanded only when
    // issuing. The same holds for the two checks that follow.
    missing: ({ line, rows, rules }) => rules.issuing && rows.handling && !line.rpAssetHandle,
  },
  {
    title: '请选择入库库房',
    missing: ({ line, rows, rules }) => rules.issuing && rows.removedStoreroom && !line.warehouseId,
  },
  {
    title: '请选择换下设备状态',
    missing: ({ line, rows, rules }) => rules.issuing && rows.removedStatus && !line.targetStatusId,
  },
  { title: (all) => `请填写${fieldLabel(emptyField(all)!)}`, missing: emptyField },
]

/** What a submit checks of each line, in order. A gap leads to the line's card. */
export const lineChecks = gaps.map((check): Check<Judged> => ({ ...check, field: ({ line }) => line.key }))

/** What the user is asked before lines are sent that may be entered twice by mistake. */
export const doubts = (lines: readonly MaterialLine[], issuing: boolean, saved?: TaskMaterialData) => {
  const ids = lines.map(({ itemsId }) => itemsId || '')
  // Issues are compared with the saved demand and returns with the saved returns. Without saved
  // data the list is empty, and only the question about repeats within the form can arise.
  const before = (issuing ? saved?.materialsDemand : saved?.materialsReturn) ?? []
  // Both questions can come together. Two lines with item "m" give a set of one against two ids,
  // which raises the first; a saved row with "m" raises the second.
  return [
    new Set(ids).size < ids.length && '选择了两个相同的物料/备件，确认提交？',
    before.some(({ itemsId }) => hasId(itemsId) && ids.includes(itemsId)) &&
      `已经存在相同的物料${issuing ? '投入' : '退回'}，确认提交？`,
  ].filter((question) => question !== false)
}
