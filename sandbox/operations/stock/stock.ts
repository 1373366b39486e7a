/*
 * Answers questions about materials, their stock, lots and serial numbers, and draws new numbers.
 * A query is turned into a place by `placeOf`, `heldAt` finds the rows lying there, and
 * `quantitiesOf` adds them up. The material lists share `materialRows`, which filters the
 * materials and builds a row for each; the operations differ in what they narrow by and which
 * fields they hand on. Drawing numbers is the one thing here that changes the books: it advances
 * `data.numbersDrawn.count`.
 */
import type { Data } from '../../data'
import type { Material } from '../../data/materials/materials'
import { text } from '../../data/texts'
import { clock } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, paged, searched, type Call } from '../../operation'
import { anyHolds, pageOf, sorted, type Paged } from '../lists'
import { found } from '../look-ups'
import { goodsRow, pictureOf, unitOf } from '../materials/rows'
import { heldAt, quantitiesOf } from './ledger'

/** Operations name a locator in one of two ways, and a lot in one of two. */
interface StockQuery extends Paged {
  materialId: string
  materialNumber: string
  assetId: string
  warehouseId: string
  locationId: string
  locatorId: string
  lot: string
  lotnumber: string
  keywords: string
  keyword: string
  /**
   * Both flags arrive as text and count only when they are exactly "true".
   */
  hideNoStock: string
  haveSerialFlag: string
  /**
   * Compared with the release date of the stock as a whole, so it must be written the same way.
   */
  pdDate: string
}

/** By what the picker of materials narrows either of its lists. */
const materialQuery = [
  'assetId',
  'warehouseId',
  'locationId',
  'hideNoStock',
  'haveSerialFlag',
  'woMtlType',
  'woId',
  ...searched,
] as const

/**
 * Brings the two ways of naming a locator and a lot together. `||` makes an empty value fall
 * through to the other name, and a part that is still missing does not narrow in `heldAt`.
 */
const placeOf = (sent: Partial<StockQuery>) => ({
  materialId: sent.materialId,
  storeroomId: sent.warehouseId,
  locatorId: sent.locatorId || sent.locationId,
  lot: sent.lot || sent.lotnumber,
})

/**
 * `materialRow` hands this rule out for materials with serial numbers, and `getSnCode` expects it
 * back as `ruleId`.
 */
const serialRule = 'STANDARD'

const materialRow = (call: Call<StockQuery>, material: Material) => {
  const { data, user, sent, centre } = call
  // The material's own id replaces any id in the query, so a row counts its own stock alone,
  // within the storeroom, locator and lot asked for.
  const held = heldAt(data.stock, { ...placeOf(sent), materialId: material.id })
  // The bill of materials of the asset asked for. When none is found, `isBomMaterial` below turns
  // out false.
  const bom = data.boms.find(({ assetId }) => assetId === sent.assetId)
  const unit = unitOf(call, material.unitId)
  // A material without a second unit shows its base unit in both places.
  const second = unitOf(call, material.secondUnitId || material.unitId)
  return {
    ...quantitiesOf(held),
    id: material.id,
    name: material.name[user.language],
    number: material.number,
    modelNum: material.model,
    description: '',
    materialImg: pictureOf(call, material),
    materialInventoryInfoId: material.inventoryId,
    baseUnitId: unit.uomId,
    baseUnitName: unit.uomName,
    baseUnitNumber: unit.uomNumber,
    uomPrecision: unit.uomPrecision,
    precisionProcess: unit.precisionProcess,
    measureunitsId: second.uomId,
    measureunitsName: second.uomName,
    enablelot: material.lotControlled,
    enableserial: material.serialControlled,
    serialruleId: material.serialControlled ? serialRule : '',
    canReturn: material.canReturn,
    isBomMaterial: data.bomLines.some((line) => line.materialId === material.id && line.bomId === bom?.id),
    invStatusId: 'USABLE',
    invStatusName: text('可用', 'Ready'),
    invStatusColour: '#2e8b57',
    unitPrice: material.price,
    createOrgName: centre.sites[0]?.[user.language],
    serviceattributes: [],
  }
}

/**
 * The cheap filters on the material itself run first. Hiding materials without stock has to come
 * last, because the quantity is known only once the row is built. It goes by `baseqty`, so a
 * material that is wholly reserved is still listed.
 */
const materialRows = (call: Call<StockQuery>) => {
  const { data, sent } = call
  return data.materials
    .filter(({ name, number, model }) => anyHolds(sent.keywords, name.zh_CN, name.en_US, number, model))
    .filter(({ id }) => !sent.materialId || id === sent.materialId)
    .filter(({ number }) => !sent.materialNumber || number === sent.materialNumber)
    .filter(({ serialControlled }) => serialControlled || sent.haveSerialFlag !== 'true')
    .map((material) => materialRow(call, material))
    .filter(({ baseqty }) => baseqty > 0 || sent.hideNoStock !== 'true')
}

const materialPage = (call: Call<StockQuery>) => pageOf(materialRows(call), call.sent)

/**
 * The text follows the storeroom, not the status: `takeOut` empties `storeroomId`, so no storeroom
 * is found and the serial reads as issued.
 */
const serialRow = ({ storerooms }: Data, { id, number, status, storeroomId }: Data['serials'][number]) => {
  const storeroom = storerooms.find((each) => each.id === storeroomId)
  return {
    id,
    number,
    snstatus: status,
    snstatusText: storeroom
      ? text(`在库：${storeroom.name.zh_CN}`, `In stock: ${storeroom.name.en_US}`)
      : text('已出库', 'Issued'),
  }
}

/**
 * Draws `count` new numbers for the material with this `inventoryId`, one if no count is given.
 * Lots and serials share a single counter that does not start afresh with the month, so numbers
 * have gaps within one prefix. `createSnNumbers` draws 1000 at most, and none when its quantity is
 * missing or not a number.
 */
const drawNumbers = (data: Data, inventoryId: string | undefined, prefix: string, count = 1) => {
  if (!data.materials.some((material) => material.inventoryId === inventoryId))
    throw new Refusal('物料库存信息不存在', 'The material has no stock record')
  // Year and month in four digits: from a time beginning 2031-04, the slice is "31-04" and the
  // result "3104".
  const month = clock(new Date()).slice(2, 7).replace('-', '')
  // The counter is raised before use. If it stands at 6, the next lot in that month is
  // LOT3104-0007. Past 9999 the number simply grows longer.
  return Array.from({ length: count }, () => `${prefix}${month}-${String(++data.numbersDrawn.count).padStart(4, '0')}`)
}

/** Materials with their stock, down to lots and serial numbers. */
export const operations = [
  // Only the stock of a place tells what belongs to an asset's bill of materials.
  get('tova_maint_pf', 'getMaterialSumPage', ['materialNumber', ...materialQuery], (call) =>
    materialPage({ ...call, sent: { ...call.sent, assetId: undefined } }),
  ),
  get('tova_maint_pf', 'getMaterialPage', ['type', 'materialId', ...materialQuery], materialPage),

  get('tova_inventory', 'GetInvaccList', ['materialName'], (call) =>
    materialRows({ ...call, sent: { keywords: call.sent.materialName, hideNoStock: 'true' } }),
  ),

  // Each site issues its own stock.
  get(
    'tova_base_data',
    'getInvOrgIdOne',
    ['siteId', 'defaultType'],
    ({ data, sent }) => found(data.sites, sent.siteId, '服务区域').id,
  ),

  get('tova_inv', 'getMaterialInvPage', ['warehouseId', 'locationId', ...searched], (call) => {
    // With a storeroom named, materials that have nothing there are left out; without one, this
    // filter lets them through.
    const rows = materialRows(call)
      .filter(({ baseqty }) => baseqty > 0 || !call.sent.warehouseId)
      .map((row) => ({
        materialId: row.id,
        materialInventoryInfoId: row.materialInventoryInfoId,
        materialName: row.name,
        materialNumber: row.number,
        materialModel: row.modelNum,
        materialDescription: row.description,
        materialImg: row.materialImg,
        materialInvBaseUnitId: row.baseUnitId,
        materialInvBaseUnitName: row.baseUnitName,
        materialInvBaseUnitNumber: row.baseUnitNumber,
        materialInvEnableSerial: row.enableserial,
        materialInvEnableLot: row.enablelot,
        invStatusId: row.invStatusId,
        serviceattributes: row.serviceattributes,
      }))
    return pageOf(rows, call.sent)
  }),

  get(
    'tova_inv',
    'getLotList',
    ['materialId', 'warehouseId', 'locatorId', 'locationId', 'pdDate', 'hideNoStock', ...paged],
    ({ data, sent }) => {
      // Stock without a lot and emptied rows are skipped, since `takeOut` leaves rows in the books
      // at quantity 0.
      const held = heldAt(data.stock, placeOf(sent)).filter(
        ({ lot, qty, releaseDate }) => lot && qty > 0 && (!sent.pdDate || sent.pdDate === releaseDate),
      )
      // A lot may lie in several rows, for example on two locators. The set names it once and the
      // quantities are added: rows of 4 and 6 give one lot with 10.
      const lots = [...new Set(held.map(({ lot }) => lot))].map((lotnum) => {
        const quantities = quantitiesOf(held.filter(({ lot }) => lot === lotnum))
        return { lotnum, qty: quantities.baseqty, ...quantities }
      })
      // Without a size the whole list is returned; with one, just the rows of that page, without
      // the rest of what `pageOf` gives.
      return sent.size ? pageOf(lots, sent).data : lots
    },
  ),

  get(
    'tova_inv',
    'getSnmainfilePage',
    ['materialId', 'warehouseId', 'locationId', 'lotnumber', 'keyword', ...paged],
    ({ data, sent }) => {
      // Serials carry a place as stock does, so `heldAt` serves for both. The status is not
      // checked: a query without a storeroom also brings serials that have been issued.
      const serials = heldAt(data.serials, placeOf(sent)).filter(({ number }) => anyHolds(sent.keyword, number))
      return pageOf(
        serials.map((serial) => serialRow(data, serial)),
        sent,
      )
    },
  ),

  get('tova_assets', 'getSeqInfo', ['type', 'itemId', 'warehouseId', ...searched], ({ data, sent }) => {
    // `itemId` is the material's stock record, not its id. If no material has it, "0" is asked
    // for, because an undefined id would not narrow and would bring the serials of other
    // materials.
    const material = data.materials.find(({ inventoryId }) => inventoryId === sent.itemId)
    const rows = heldAt(data.serials, { materialId: material?.id ?? '0', storeroomId: sent.warehouseId })
      .filter(({ number }) => anyHolds(sent.keywords, number))
      .map((serial) => serialRow(data, serial))
    return sent.size ? pageOf(rows, sent).data : rows
  }),

  get(
    'tova_assets',
    'getOnhandApi',
    ['diyOrder', 'materialId', 'warehouseId', 'locatorId', 'lot', ...paged],
    (call) => {
      const { data, sent } = call
      const held = heldAt(data.stock, placeOf(sent))
      // Any value in `diyOrder` puts the latest release date first; otherwise the order of the
      // books is kept.
      const rows = (sent.diyOrder ? sorted(held, (row) => row.releaseDate, 'desc') : held).map((row) => {
        // Stock must belong to a known material; the lookup of its unit would throw otherwise.
        const { unitId } = data.materials.find(({ id }) => id === row.materialId)!
        // A stock row has no unit, serials or configuration of its own. They are filled in so that
        // `goodsRow` can supply the names of storeroom, locator and unit.
        const goods = goodsRow(call, { ...row, unitId, serials: [], configuration: '' })
        return {
          id: row.id,
          warehouseId: row.storeroomId,
          warehouseName: goods.warehouseName,
          locatorId: row.locatorId,
          locatorName: goods.locationName,
          lot: row.lot,
          warehouseQty: row.qty,
          unitName: goods.uomName,
          releaseDate: row.releaseDate,
        }
      })
      return pageOf(rows, sent)
    },
  ),

  get(
    'tova_inv',
    'createLotNumber',
    ['materialInventoryInfoId'],
    ({ data, sent }) => drawNumbers(data, sent.materialInventoryInfoId, 'LOT')[0],
  ),
  get('tova_inv', 'createSnNumbers', ['materialInventoryInfoId', 'qty'], ({ data, sent }) =>
    drawNumbers(data, sent.materialInventoryInfoId, 'SN', Math.min(Number(sent.qty) || 0, 1000)),
  ),
  get('tova_inv', 'getSnCode', ['materialId', 'ruleId', 'qty'], ({ data, sent }) => {
    // Materials without serial control get an empty rule from `materialRow`, so they are refused
    // here before the counter moves.
    if (sent.ruleId !== serialRule)
      throw new Refusal('物料未设置序列号规则', 'The material has no rule for serial numbers')
    return drawNumbers(data, sent.materialId, 'SN')
  }),
]
