import { told } from '@/core/http'
import { hasId } from '@/domain/ids'
import { lineKinds, type FormRules, type MaterialLine } from '@/domain/materials/form-line'
import {
  isSamePlace,
  takeMaterial,
  takePickedSerials,
  takePriceRow,
  takeQuantity,
  takeStoreroom,
} from '@/domain/materials/line-edits'
import { rowsOfLine } from '@/domain/materials/line-rules'
import type { PickedMaterial, PriceRow, ReworkPart, SelectItem, StructureNode } from '@/domain/materials/picked'
import {
  takeHandling,
  takeNode,
  takePartMaterial,
  takeReworkPart,
  takeSerialRule,
} from '@/domain/materials/rework-edits'
import type { InvChoice, Serial, StoreroomRow } from '@/domain/stock/records'
import { invChoice } from '@/domain/stock/storerooms'
import { getSnCode } from '@/services/stock/stock'
import { findStoreroom, loadLocators, numbersAt } from '@/store/stock/storerooms'

interface Form {
  rules: () => FormRules
  addLine: (itemType: MaterialLine['itemType']) => MaterialLine
  removable: () => readonly StructureNode[]
}

type Choice = { value?: string; name?: string }

/** The changes of a line that ask the server, or make further lines. */
export const useLineActions = ({ rules, addLine, removable }: Form) => {
  /** The newest question about a line. A later one, or the user's own choice, makes an answer void. */
  const newest = new WeakMap<MaterialLine, unknown>()
  const pending = new Set<Promise<unknown>>()
  /** The storerooms that the user has chosen himself. */
  const ownChoices = new WeakMap<MaterialLine, InvChoice>()
  /** Where each line was last, also while no storeroom holds enough for it. */
  const lastPlaces = new WeakMap<MaterialLine, InvChoice>()

  const lookUp = <Answer>(line: MaterialLine, asked: Promise<Answer>, take: (answer: Answer) => void) => {
    const mine: Promise<unknown> = asked
      .then((answer) => newest.get(line) === mine && take(answer), told)
      .finally(() => pending.delete(mine))
    newest.set(line, mine)
    pending.add(mine)
  }

  /** The first choice goes into the line that asked; each further one gets a new line at the end. */
  const fill = <Row>(line: MaterialLine, rows: readonly Row[], take: (line: MaterialLine, row: Row) => void) =>
    rows.forEach((row, at) => take(at ? addLine(line.itemType) : line, row))

  /** A brief line keeps its quantity when its material is chosen again. */
  const counted = <Row>(line: MaterialLine, row: Row) => (rules().briefLines ? { ...row, quantity: line.needQty } : row)

  const place = (line: MaterialLine, inv: InvChoice) => {
    takeStoreroom(line, inv, rules(), lastPlaces.get(line))
    if (inv.warehouseId) lastPlaces.set(line, inv)
  }

  /** The classic picker lists the serial numbers of all storerooms: only those that lie elsewhere go. */
  const checkSerials = (line: MaterialLine) => {
    const listed = line.serials.map(({ number }) => number)
    if (!rules().issuing || !rowsOfLine(line, rules()).pickedSerials || !line.warehouseId || !listed.length) return
    lookUp(line, numbersAt(line, line.itemsId, listed), (present) => {
      const stays = ({ number }: Serial) => !listed.includes(number) || present.includes(number)
      takePickedSerials(line, line.serials.filter(stays))
    })
  }

  const chooseStoreroom = (line: MaterialLine) => {
    if (!line.itemsId || !line.needQty || rules().returnInvList.length) return void newest.delete(line)
    lookUp(line, findStoreroom(line.itemsId, line.needQty, rules(), ownChoices.get(line)), (inv) => {
      if (inv) place(line, inv)
    })
  }

  /** For the storeroom that takes in a replaced asset. A single locator needs no choice. */
  const offerLocators = (line: MaterialLine) => {
    const storeroom = rules().rpAssetWh.find(({ id }) => id === line.warehouseId)
    if (!storeroom?.isopenlocation) return void newest.delete(line)
    lookUp(line, loadLocators(storeroom), (locators) => {
      line.rpAssetWhLoc = locators
      if (locators.length === 1) Object.assign(line, invChoice(storeroom, locators[0]))
    })
  }

  const selectReworkNode = (line: MaterialLine, node?: SelectItem) => {
    takeNode(line, node, rules())
    offerLocators(line)
  }

  const drawSerial = (line: MaterialLine) => {
    if (line.snRuleValue !== 'SNUMBER' || !line.materialInventoryInfoId) return void newest.delete(line)
    line.reworkSerialNum = ''
    lookUp(line, getSnCode(line.materialInventoryInfoId, line.serialruleId), ({ data }) => {
      line.reworkSerialNum = data?.[0] ?? ''
    })
  }

  return {
    /** Once no line waits for an answer any more. */
    settled: () => Promise.all(pending),

    fillMaterials: (line: MaterialLine, materials: readonly PickedMaterial[]) =>
      fill(line, materials, (each, material) => {
        if (material.id !== each.itemsId) ownChoices.delete(each)
        lastPlaces.delete(each)
        takeMaterial(each, counted(each, material), rules())
        chooseStoreroom(each)
      }),

    fillPriceRows: (line: MaterialLine, rows: readonly PriceRow[]) =>
      fill(line, rows, (each, row) => takePriceRow(each, counted(each, row))),

    changeQuantity(line: MaterialLine, typed: string) {
      takeQuantity(line, typed, rules())
      if (line.itemType === lineKinds.stock) chooseStoreroom(line)
    },

    selectStoreroom(line: MaterialLine, inv: InvChoice) {
      if (line.itemsId) newest.delete(line)
      ownChoices.set(line, inv)
      const isOther = !isSamePlace(inv, line)
      place(line, inv)
      if (isOther) checkSerials(line)
    },

    /** A part that comes out is looked for among those of the task's asset, unless it was found through its node. */
    fillReworkParts: (line: MaterialLine, parts: readonly ReworkPart[], node?: SelectItem) =>
      fill(line, parts, (each, part) => {
        takeReworkPart(each, part)
        const { issuing, followsStructure, task } = rules()
        if (node) return selectReworkNode(each, node)
        if (issuing || !followsStructure || !hasId(task.woopAssetId)) return
        const found = removable().find(({ id }) => id === part.assetId)
        selectReworkNode(each, found && { ...found, type: 'REMOVE' })
      }),

    selectReworkNode,

    selectAssetHandle(line: MaterialLine, choice: Choice) {
      takeHandling(line, choice, rules())
      offerLocators(line)
    },

    selectAssetWh(line: MaterialLine, storeroom?: StoreroomRow) {
      Object.assign(line, invChoice(storeroom), { rpAssetWhLoc: [] })
      offerLocators(line)
    },

    selectPartMaterial(line: MaterialLine, material: PickedMaterial) {
      takePartMaterial(line, material)
      drawSerial(line)
    },

    selectSerialRule(line: MaterialLine, choice: Choice) {
      takeSerialRule(line, choice)
      drawSerial(line)
    },
  }
}
