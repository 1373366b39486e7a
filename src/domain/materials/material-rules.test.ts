/*
 * Checks how the settings of a material type steer a line, from what it may contain to what is
 * sent when it is saved. Raw settings go through `typeRules` to become rules, and a picked
 * material turns an empty line into a filled one under those rules. The edit functions then change
 * that same line in place, so the order of the calls within a case is part of what it checks. The
 * results are read back as quantities, gaps, questions or save entries.
 */
import { describe, expect, test } from 'vitest'
import { firstGap } from '../ordered-checks'
import { invChoice } from '../stock/storerooms'
import { lineKinds, newLine, type FormRules, type MaterialLine } from './form-line'
import { switchRecycling, takeLot, takeMaterial, takeProductionDate, takeQuantity, takeStoreroom } from './line-edits'
import { doubts, isIncomplete, judged, lineChecks } from './line-rules'
import { allowedStorerooms, linesMayStay, typeRules, type WoMaterialType } from './material-types'
import type { PickedMaterial } from './picked'
import { takeHandling, takeNode, takeReworkPart } from './rework-edits'
import { demandSaveRequest, reworkSaveRequest } from './save-requests'

type Controls = Partial<WoMaterialType>

/**
 * No work centre storeroom and one carried storeroom, "7". That makes a "WORKCENTER" type end with
 * no storeroom, while a "MOBIL" type allows exactly "7".
 */
const user = { userWarehouseIds: '', onhandInvList: [{ id: '7', name: 'Van' }] }
const listed = (...ids: string[]) => ids.map((id) => ({ 'fbasedataid.id': id, 'fbasedataid.name': `No. ${id}` }))

/**
 * The direction has to reach `typeRules` as well as the result, because it decides which of the
 * type's fields are read: the `tova_r_` ones serve returns. `more` is spread last, so it overrides
 * both the defaults and what was derived from the type.
 */
const rulesOf = (controls: Controls = {}, more: Partial<FormRules> = {}): FormRules => ({
  ...typeRules({ id: '1', name: 'Issue', ...controls }, more.issuing ?? true, user),
  issuing: true,
  newInv: false,
  returnSwitch: false,
  showConnectConfig: false,
  task: { woId: 'order', woopId: 'task', woopAssetId: 'pump' },
  ...more,
})

/**
 * `changes` are assigned after the material is taken and bypass the edit functions. A case can so
 * start from a given lot or storeroom without the side effects of choosing it.
 */
const lineOf = (rules: FormRules, material: Partial<PickedMaterial> = {}, changes: Partial<MaterialLine> = {}) => {
  const line = newLine('key', lineKinds.stock, rules)
  takeMaterial(line, { id: 'seal', name: 'Seal', baseUnitId: 'pcs', quantity: 1, ...material }, rules)
  return Object.assign(line, changes)
}

const serials = (count: number) => Array.from({ length: count }, (_, n) => ({ id: `${n}`, number: `S${n}` }))
/**
 * Both codes are needed: without the source "WAREHOUSE", `allowedStorerooms` returns "" for any
 * storeroom and does not look at the list.
 */
const stores = (...ids: string[]): Controls => ({
  tova_input_source_ctl: 'WAREHOUSE',
  tova_warehouse_type: 'WAREHOUSE',
  tova_warehouse: listed(...ids),
})

describe('material types', () => {
  // The long ids differ in the last digit, beyond what a JavaScript number can hold exactly, so
  // converting them would make them equal; sorting as text would put "99" last. An empty list must
  // give "noData", since "" would mean that any storeroom will do.
  test.each<[Controls, string]>([
    [{ tova_input_source_ctl: 'ALL' }, ''],
    [stores('1680000000000000002', '99', '1680000000000000001'), '99,1680000000000000001,1680000000000000002'],
    [stores(), 'noData'],
    [{ ...stores(), tova_warehouse_type: 'WORKCENTER' }, 'noData'],
    [{ ...stores(), tova_warehouse_type: 'MOBIL' }, '7'],
  ])('%j allows the storerooms "%s"', (controls, ids) => {
    expect(allowedStorerooms({ id: '1', name: '', ...controls }, user)).toBe(ids)
  })

  // The exchange rule is compared before the lines are counted, so a change there fails even with
  // 0 lines, whereas other storerooms matter once there is a line. Sorted ids make "1,2" and "2,1"
  // the same choice.
  test.each<[string, Controls, Controls, number, boolean]>([
    ['no source is any source', {}, { tova_input_source_ctl: 'ALL' }, 1, true],
    ['the same storerooms in another order', stores('1', '2'), stores('2', '1'), 1, true],
    ['other storerooms', stores('1', '2'), stores('1'), 1, false],
    ['other storerooms, but no lines', stores('1', '2'), stores('1'), 0, true],
    ['another exchange rule, even without lines', {}, { tova_input_return_ctl: 'REQUIRED' }, 0, false],
    ['text lines come or go', {}, { tova_text_item: true }, 1, false],
    ['two rework types', { tova_input_source_ctl: 'REWORK' }, { tova_input_source_ctl: 'REWORK' }, 1, false],
  ])('%s', (_, before, next, count, stay) => {
    // The next type gets its own id, because lines stay without further comparison when both ids
    // are equal and the exchange rule is unchanged.
    expect(linesMayStay(rulesOf(before), rulesOf({ ...next, id: '2' }), true, count)).toBe(stay)
  })
})

describe('a line', () => {
  // With two decimals, 2.346 becomes 2.35 to the nearest and 2.34 downwards, and 2.341 becomes
  // 2.35 upwards. A small amount may round to 0 and stays 0; negative, unreadable or infinite
  // input ends at 1, the quantity the material was picked with.
  test.each([
    ['2.346', '1', 2.35],
    ['2.346', '2', 2.34],
    ['2.341', '3', 2.35],
    ['0.001', '1', 0],
    ['-2', '1', 1],
    ['abc', '1', 1],
    ['Infinity', '1', 1],
  ])('takes "%s" in rounding mode %s as %d', (typed, precisionProcess, quantity) => {
    const line = lineOf(rulesOf(), { uomPrecision: 2, precisionProcess })
    takeQuantity(line, typed, rulesOf())
    expect(line.needQty).toBe(quantity)
  })

  // None of these materials states its decimals. The stock list then counts in whole units, so 0.5
  // becomes 1, while the other two sources keep the fraction.
  test.each<[string, FormRules, Partial<PickedMaterial>, number]>([
    ['a bill of materials', rulesOf(), { isBomMaterial: true }, 0.5],
    ['the inventory', rulesOf({}, { issuing: false }), {}, 0.5],
    ['the stock list', rulesOf(), {}, 1],
  ])('from %s keeps half a kilogram where its unit is not known', (_, rules, material, quantity) => {
    const line = lineOf(rules, { quantity: 0.5, ...material })
    expect(line.needQty).toBe(quantity)
    // Typing the quantity must give the same result as picking it, so both ways have to round
    // alike.
    takeQuantity(line, '0.5', rules)
    expect(line.needQty).toBe(quantity)
  })

  // The 3 already entered survives a change of material while the unit is still "pcs". In "kg" it
  // would mean something else, so the picked quantity 1 replaces it; a recorded serial number also
  // brings it to 1, though the unit is the same.
  test.each<[string, Partial<PickedMaterial>, number, Partial<FormRules>?]>([
    ['in the same unit', {}, 3],
    ['in another unit', { baseUnitId: 'kg' }, 1],
    [
      'with a number on record',
      { isBomMaterial: true, enableserial: true, connectSerialText: 'X1' },
      1,
      { issuing: false },
    ],
  ])('of 3 pieces becomes another material %s', (_, material, quantity, more) => {
    const rules = rulesOf({}, more)
    const line = lineOf(rules, { quantity: 3 })
    takeMaterial(line, { id: 'ring', baseUnitId: 'pcs', quantity: 1, ...material }, rules)
    expect(line.needQty).toBe(quantity)
  })

  // One decimal keeps the quantity at 2.5, for which two serials are too few and four too many.
  const counted = { enableserial: true, quantity: 2.5, uomPrecision: 1 }
  // The last two columns are separate answers: whether the line counts as incomplete, and the
  // message of its first gap. A wrong number of serials or a quantity of 0 gives a message without
  // counting as incomplete; a missing old part does the reverse. Where date and lot are both
  // missing, the date is reported, so the order of `lineChecks` matters.
  test.each<[string, FormRules, Partial<PickedMaterial>, Partial<MaterialLine>, boolean, string?]>([
    ['nothing', rulesOf(), {}, {}, false],
    ['a storeroom', rulesOf({ tova_warehouse_input: '01' }), {}, {}, true, '仓库'],
    ['a lot', rulesOf(), { enablelot: true }, {}, true, 'LBL_MATL_LOT'],
    ['no lot that is left for later', rulesOf(), { enablelot: true }, { noLot: true }, false],
    ['its date before its lot', rulesOf({ tova_pd_ctl: 'REQUIRED' }), { enablelot: true }, {}, true, '生产日期'],
    ['no date in a return', rulesOf({ tova_pd_ctl: 'REQUIRED' }, { issuing: false }), {}, {}, false],
    ['any serial', rulesOf(), counted, {}, true, 'LBL_SN'],
    ['a third serial', rulesOf({}, { newInv: true }), counted, { serials: serials(2) }, false, 'LBL_MATL_ENTER_SN'],
    ['fewer serials', rulesOf({}, { newInv: true }), counted, { serials: serials(4) }, false, 'LBL_MATL_SN_MORE'],
    ['a quantity that rounded to 0', rulesOf(), { quantity: 0.2 }, {}, false, '请填写数量'],
    ['its old part', rulesOf({ tova_input_return_ctl: 'ITEM_ATT' }, { newInv: true }), { canReturn: true }, {}, true],
    ['no old part of a consumable', rulesOf({ tova_input_return_ctl: 'ITEM_ATT' }, { newInv: true }), {}, {}, false],
  ])('lacks %s', (_, rules, material, changes, incomplete, told) => {
    const line = lineOf(rules, material, changes)
    const gap = firstGap(judged(line, rules), lineChecks)
    expect([isIncomplete(line, rules), gap?.text ?? gap?.title]).toEqual([incomplete, told])
  })

  test('keeps lot and production date in step', () => {
    const line = lineOf(rulesOf(), {}, { lot: 'A', pdDate: 'May' })
    takeLot(line, { lotnum: 'B' })
    expect(line.pdDate).toBe('')
    // The date is empty at this point, so filling it in keeps lot "B". Replacing June with July
    // afterwards does clear the lot, as it may not belong to the new date.
    takeProductionDate(line, { id: '1', releaseDate: 'June' })
    expect(line.lot).toBe('B')
    takeProductionDate(line, { id: '2', releaseDate: 'July' })
    expect(line.lot).toBe('')
  })

  // Each row gives the new place as "storeroom/locator" and what should remain of lot "A" and the
  // two serials. Another storeroom drops the lot and the listed serial, another locator just the
  // lot. Clearing the place, choosing a first storeroom or returning material drops nothing.
  test.each<[string, place: string, left: string, changes?: Partial<MaterialLine>, more?: Partial<FormRules>]>([
    ['another storeroom', '2', 'typed'],
    ['another locator', '1/rack', 'listed,typed'],
    ['no place for now', '', 'A,listed,typed'],
    ['another storeroom, with a new lot', '2', 'A,typed', { addNew: true }],
    ['the same place', '1/shelf', 'A,listed,typed'],
    ['its first storeroom', '2', 'A,listed,typed', { warehouseId: null }],
    ['another storeroom, as a return', '2', 'A,listed,typed', {}, { issuing: false }],
  ])('of %s has what was typed, and what is listed there', (_, place, left, changes, more) => {
    const rules = rulesOf({}, { newInv: true, ...more })
    const line = lineOf(rules, {}, { warehouseId: '1', locationId: 'shelf', lot: 'A', ...changes })
    // An empty id marks a serial typed by hand; one with an id came from a list and is tied to the
    // storeroom it was listed in.
    line.serials = ['listed', 'typed'].map((number) => ({ id: number === 'typed' ? '' : '1', number }))
    const [storeroom, locator] = place.split('/').map((id) => ({ id, name: id }))
    takeStoreroom(line, invChoice(storeroom, locator), rules)
    // An emptied lot is filtered out, so it leaves no stray comma in the text compared.
    expect([line.lot, ...line.serials.map(({ number }) => number)].filter(Boolean).join()).toBe(left)
  })

  test('gives back as much as it takes, and nothing of an earlier material', () => {
    const rules = rulesOf({ tova_input_return_ctl: 'ITEM_ATT', tova_same_as_input: 'REQUIRED' }, { newInv: true })
    const line = lineOf(rules, { canReturn: true, quantity: 3 })
    takeQuantity(line, '5', rules)
    expect(line).toMatchObject({ returnItemsId: 'seal', returnQty: 5 })
    // The new material lacks `canReturn`, so under "ITEM_ATT" it has no old part. The earlier
    // "seal" must go, or it would be returned in exchange for grease.
    takeMaterial(line, { id: 'grease', quantity: 1 }, rules)
    expect(line.returnItemsId).toBe('')
  })
})

describe('saving', () => {
  // The saved demand holds "seal" and the returns are empty, so the same line raises a question
  // when issued and none when returned.
  test('asks about a material that the task has in the same direction only', () => {
    const saved = { materialsDemand: [{ woMaterialId: '1', itemsId: 'seal' }], materialsReturn: [] }
    expect(doubts([lineOf(rulesOf())], true, saved)).toEqual(['已经存在相同的物料投入，确认提交？'])
    expect(doubts([lineOf(rulesOf())], false, saved)).toEqual([])
  })

  test('a recycling line makes two entries, without a storeroom where the type has none', () => {
    const rules = rulesOf({ tova_warehouse_input: '03' }, { returnSwitch: true })
    // The old part in the bill of materials differs from the new one, and its number is known as
    // text alone. It therefore goes out as `serialText` with an empty `number`, on the return
    // entry and not on the issue entry.
    const position = { isBomMaterial: true, bomLineId: '5', bomLineItemId: 'old', bomLineItemEnableserial: true }
    const line = lineOf(rules, { quantity: 2 }, { ...position, connectSerialText: 'X1', warehouseId: '7' })
    switchRecycling(line, true)
    const entries = demandSaveRequest([line], rules).materialDemandDTOList
    expect(entries).toMatchObject([
      { itemsId: 'seal', needQty: 2, needReturn: false, warehouseId: null, serials: [] },
      { itemsId: 'old', needQty: 2, needReturn: true, serials: [{ number: '', serialText: 'X1' }] },
    ])
    // `toMatchObject` ignores extra members, so this needs its own check: the old part travels as
    // an entry of its own and must not be named a second time on the issue.
    expect(entries.flatMap(Object.keys)).not.toContain('returnItemsId')
  })

  // There is one storeroom but two statuses, so "INV" fills in storeroom "9" by itself while
  // "NONE" leaves the status open. Going from "INV" to "NONE" must clear the storeroom, or the
  // request would still send the part there.
  test('a removed part is sent as replaced, with only what belongs to its last handling', () => {
    const controls = {
      tova_r_rp_asset_hd: 'NONE,INV',
      tova_r_rp_asset_wh: listed('9'),
      tova_r_rp_asset_ts: listed('1', '2'),
    }
    const rules = rulesOf({ ...controls, tova_return_source_ctl: 'REWORK' }, { issuing: false })
    const line = newLine('key', lineKinds.stock, rules)
    takeReworkPart(line, { id: 'part' })
    // The node comes before the handling, because `takeNode` resets the handling; with two codes
    // configured it leaves the choice empty.
    takeNode(line, { id: 'motor', parentAssetId: 'pump', parentAssetName: 'Pump', type: 'REMOVE' }, rules)
    takeHandling(line, { value: 'INV' }, rules)
    expect(line.warehouseId).toBe('9')
    takeHandling(line, { value: 'NONE' }, rules)
    expect(reworkSaveRequest([line], rules)).toMatchObject({
      0: {
        rwType: 'REPLACE',
        parentAssetId: 'pump',
        replaceAssetId: 'motor',
        warehouseId: null,
        warehouseStatusNumber: 'RETURN',
      },
    })
  })
})
