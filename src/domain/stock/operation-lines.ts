/*
 * Turns stock rows, plain materials, bill-of-materials positions and earlier issues into one kind
 * of line, and turns those lines into the requests that issue or return material. The builders all
 * start from `line`, which leaves both places empty, and then fill in what their origin knows.
 * While a line is edited, its quantity, place, lot and serials are judged by issueChecks or
 * returnChecks. An issue reads the source fields and a return the target fields, so a value set on
 * the wrong side is neither checked nor sent.
 */
import { shownName, type AssetBomLine } from '../materials/bom'
import type { PickedMaterial } from '../materials/picked'
import type { WoMaterialInput } from '../materials/records'
import { byPosition } from '../materials/save-requests'
import { namedSerials } from '../materials/task-lines'
import type { Check } from '../ordered-checks'
import type { Text } from '../texts'
import type { OnhandMaterial, Serial, StockRow } from './records'

/** A material on its way from a storeroom to a task (`source…`), or back (`target…`). */
export interface OperationMaterial extends OnhandMaterial {
  /** The same for the same row of a list, however often that is loaded. */
  key: string
  operationQty: number
  /**
   * The limit set by the line's origin: the stock available, the quantity issued, or a high fixed
   * number where neither is known.
   */
  maxOperationQty: number
  /** The issue that a return undoes, and its quantity. */
  woMaterialInputId?: Text
  /**
   * Set only on lines made from an issue, where it keeps the issued quantity while operationQty is
   * edited.
   */
  addedQty?: number
  /** The installation point. */
  connectBomLineId: Text
  connectBomLineName: Text
  connectEditAble: boolean
  /**
   * True only for a bill-of-materials line that is being issued; the other builders leave it
   * false.
   */
  sourceStoreroomEditAble: boolean
  sourceStoreroomId: Text
  sourceStoreroomName: Text
  sourceStoreroomIsopenlocation: boolean
  sourceLocatorId: Text
  sourceLocatorName: Text
  sourceLot: Text
  sourceSerials: Serial[]
  targetStoreroomId: Text
  targetStoreroomName: Text
  targetStoreroomIsopenlocation: boolean
  targetLocatorId: Text
  targetLocatorName: Text
  targetLot: Text
  targetSerials: Serial[]
}

/**
 * Stands in as the limit where no stock figure is at hand.
 */
const unlimited = 99_999

/** A position of a bill of materials holds one piece. A line starts with one, or with all there is of less. */
const line = (material: OnhandMaterial, key: string, most: number): OperationMaterial => {
  // Available stock of 5 gives a limit of 5, or of 1 for a bill-of-materials piece, and both start
  // with 1. Stock of 0.4 starts with 0.4. The `|| 1` below keeps a limit of 0 from starting the
  // line at 0.
  const maxOperationQty = material.isBomMaterial ? Math.min(1, most) : most
  return {
    ...material,
    key,
    operationQty: Math.min(1, maxOperationQty) || 1,
    maxOperationQty,
    connectBomLineId: '',
    connectBomLineName: '',
    connectEditAble: true,
    sourceStoreroomEditAble: false,
    sourceStoreroomId: null,
    sourceStoreroomName: null,
    sourceStoreroomIsopenlocation: false,
    sourceLocatorId: null,
    sourceLocatorName: null,
    sourceLot: null,
    sourceSerials: [],
    targetStoreroomId: null,
    targetStoreroomName: null,
    targetStoreroomIsopenlocation: false,
    targetLocatorId: null,
    targetLocatorName: null,
    targetLot: null,
    targetSerials: [],
  }
}

/**
 * A missing stock figure counts as 0. The place is written after the spread because `line` sets
 * these fields to null.
 */
export const lineOfStock = (row: StockRow): OperationMaterial => ({
  ...line(row, row.key, Number(row.avbbaseqty) || 0),
  sourceStoreroomId: row.storeroomId,
  sourceStoreroomName: row.storeroomName,
  sourceStoreroomIsopenlocation: row.storeroomIsopenlocation,
  sourceLocatorId: row.locatorId,
  sourceLocatorName: row.locatorName,
  sourceLot: '',
})

/**
 * Uses `||` so that an empty inventory id also falls back to the material's own id. The same
 * material added twice therefore gets the same key.
 */
export const lineOfMaterial = (material: OnhandMaterial) =>
  line(material, material.materialInventoryInfoId || material.id, unlimited)

/** Its installation point is settled; an issue has yet to say where it comes from. */
export const lineOfBom = (material: PickedMaterial, position: number, issuing: boolean): OperationMaterial => ({
  ...line(material, `bom/${position}`, unlimited),
  operationQty: material.quantity,
  woMaterialInputId: null,
  connectBomLineId: material.connectBomLineId ?? null,
  connectBomLineName: material.name ?? null,
  connectEditAble: false,
  sourceStoreroomEditAble: issuing,
})

/** What has left a storeroom for the task can go back, with the lot and serial numbers that it came with. */
export const returnableLines = (issues: readonly WoMaterialInput[]): OperationMaterial[] =>
  issues
    .filter(({ issueType, issueQty }) => (issueType === 'DIRECT' || issueType === 'OUT OF STOCK') && issueQty > 0)
    .map((issue) => {
      // An issue names its material by other fields, so it is rebuilt in the shape that `line`
      // takes. An issue with a configuration counts as a bill-of-materials piece, which limits its
      // return to 1.
      const material = {
        id: issue.itemsId ?? '',
        name: issue.itemsName,
        number: issue.itemsNumber,
        modelNum: issue.itemsModelnum,
        materialInventoryInfoId: issue.materialInventoryId,
        baseUnitId: issue.uomId,
        baseUnitName: issue.uomName,
        enablelot: issue.enablelot,
        enableserial: issue.enableserial,
        isBomMaterial: !!issue.configuration,
      }
      // The input id in the key keeps two issues of the same material apart. An issue of 3 with
      // three named serials starts with quantity 1 but all three serials, so for a serialised
      // material returnChecks holds it back until the two agree.
      return {
        ...line(material, `${issue.materialInventoryId}/${issue.woMaterialInputId}`, Number(issue.issueQty)),
        addedQty: issue.issueQty,
        woMaterialInputId: issue.woMaterialInputId,
        sourceLot: issue.lot ?? null,
        targetLot: issue.lot ?? null,
        sourceSerials: namedSerials(issue.serials),
        targetSerials: namedSerials(issue.serials),
      }
    })

/**
 * The keys match those of OperationMaterial, so the result can be spread over a line.
 */
export const installationPoint = (position: AssetBomLine) => ({
  connectBomLineId: position.id,
  connectBomLineName: shownName(position),
})

type LineCheck = Check<OperationMaterial>

/**
 * Written as a negation so that NaN fails too; `operationQty <= 0` would let it pass.
 */
const quantity: LineCheck = { text: '请填写数量', missing: ({ operationQty }) => !(operationQty > 0) }

/**
 * The side picks the fields by name: "target" reads targetLot and targetSerials.
 */
const pieces = (side: 'source' | 'target'): LineCheck[] => [
  { text: '请选择物料批次！', missing: (each) => each.enablelot && !each[`${side}Lot`] },
  {
    text: '序列号与投入数量不符！',
    // Needs an exact match: quantity 2 takes two serials, and a fraction such as 0.5 can never
    // pass.
    missing: (each) => each.enableserial && each[`${side}Serials`].length !== each.operationQty,
  },
]

export const issueChecks = [quantity, ...pieces('source')]

/**
 * A locator is asked for only where the chosen storeroom keeps its stock by locator.
 */
export const returnChecks: LineCheck[] = [
  quantity,
  { text: '请选择退回仓库！', missing: (each) => !each.targetStoreroomId },
  { text: '请选择退回货位！', missing: (each) => each.targetStoreroomIsopenlocation && !each.targetLocatorId },
  ...pieces('target'),
]

interface Task {
  woId: string
  woopId: string
}

/**
 * The task goes on each material and the order on the request as a whole. With `named` false the
 * spread adds nothing, so the names are left out entirely.
 */
export const issueRequest = (
  lines: readonly OperationMaterial[],
  { woId, woopId }: Task,
  requserId?: string,
  named = false,
) => ({
  requserId,
  woId,
  materials: lines.map((each) => ({
    woopId,
    materialInventoryInfoId: each.materialInventoryInfoId,
    unitId: each.baseUnitId,
    qty: each.operationQty,
    warehouseId: each.sourceStoreroomId,
    locationId: each.sourceLocatorId,
    lotnumber: each.sourceLot,
    serials: each.sourceSerials,
    configuration: each.connectBomLineId,
    ...(named && { materialName: each.name, materialNumber: each.number }),
  })),
})

/**
 * Unlike an issue, a return carries the order on each line and does not send the task. The input
 * id ties each line to the issue that it undoes.
 */
export const returnRequest = (lines: readonly OperationMaterial[], { woId }: Task) =>
  byPosition(
    lines.map((each) => ({
      woId,
      inventoryInfoId: each.materialInventoryInfoId,
      itemsId: each.id,
      uomId: each.baseUnitId,
      returnQty: each.operationQty,
      returnStorageId: each.targetStoreroomId,
      returnLocatorId: each.targetLocatorId,
      returnLot: each.targetLot,
      serials: each.targetSerials,
      materialsInputId: each.woMaterialInputId,
      configuration: each.connectBomLineId,
    })),
  )
