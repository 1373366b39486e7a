import type { Text } from '../texts'
import { plainFigures } from '../typed-numbers'
import type { CheckObject } from './objects'

type Value = string | number | null

export interface CheckOption {
  chooseValue: string
  /** Choosing it makes the item abnormal. */
  chooseError?: boolean
  chooseDefault?: boolean
}

/** Where a "LOC" answer was picked. */
export interface CheckPlace {
  mapLocationId?: Text
  latitude?: Value
  longitude?: Value
  country?: Text
  province?: Text
  city?: Text
  addressName?: Text
}

/** "true" for normal, "false" for abnormal, empty while there is no answer. */
export type NormalFlag = '' | 'true' | 'false'

/** An item or a sub-group ("CLASS") as the server sends it. */
export interface CheckTreeNode extends CheckPlace {
  woChecklistId: string
  woChecklistGroupId?: Text
  /** The standard item that it was made from: rules speak of this id. */
  sourceStdChecklistId: string
  stdchecklistId?: Text
  /** Owns the item's stored photos. */
  checklistRecLineId?: Text
  checklistRecordId?: Text
  name: string
  valueType: string
  subCheckList?: CheckTreeNode[] | null
  /** True for a node that is hidden, whatever the name says. */
  visable?: boolean | null
  mustCheckFlag?: boolean
  /** A photo is asked for. */
  annex?: boolean
  method?: Text
  standardReference?: Text
  variable?: Text
  /** Takes one value for each entry of `checkValueList`. */
  multiSelect?: boolean
  checkValueList?: { name?: Text; value?: Value; directionCode?: Text; parameterCode?: Text }[] | null
  chooseRanges?: CheckOption[] | null
  minRangeValue?: Value
  maxRangeValue?: Value
  assistInput?: Text
  sensorParam?: boolean | Text
  sensorConfParam?: Value
  defaultBool?: Text
  defaultLong?: Value
  defaultDate?: Text
  defaultTxt?: Text
  actualValue?: Value
  actualValues?: Value[] | null
  actualDescription?: Text
  normalFlag?: NormalFlag | null
  isRecovered?: Text
  isTrack?: Text
  assetSearchPage?: CheckObject[] | null
  recorderName?: Text
  recordTime?: Text
}

export const isSubGroup = (node: CheckTreeNode) => node.valueType === 'CLASS'

/** None for an item that takes a single value. */
export const entriesOf = (node: CheckTreeNode) => (node.multiSelect && node.checkValueList) || []

/**
 * The stored answer as one text per field; an entry that the answers don't reach tells its own. Values beyond the
 * entries are kept, and sent back as they came.
 */
export const storedValues = (node: CheckTreeNode): string[] => {
  const entries = entriesOf(node)
  const stored = entries.length
    ? (node.actualValues ?? [])
    : [node.multiSelect ? (node.actualValues?.[0] ?? node.actualValue) : node.actualValue]
  const length = Math.max(stored.length, entries.length)
  return Array.from({ length }, (_, at) => String((at < stored.length ? stored[at] : entries[at]?.value) ?? ''))
}

/** Several choices travel as one text. */
export const piecesOf = (value: string) => (value ? value.split(';') : [])

const limit = (bound: Value | undefined, none: number) => {
  const text = String(bound ?? '').trim()
  return text && Number.isFinite(Number(text)) ? Number(text) : none
}

const readingOf = (value: string) => Number(plainFigures(value))

const isOutside = (value: string, node: CheckTreeNode) => {
  const reading = readingOf(value)
  if (Number.isNaN(reading)) return !node.multiSelect
  return reading < limit(node.minRangeValue, -Infinity) || reading > limit(node.maxRangeValue, Infinity)
}

const isBadChoice = (choice: string, node: CheckTreeNode) =>
  !!node.chooseRanges?.some(({ chooseValue, chooseError }) => chooseError && chooseValue === choice)

const defaultReading = ({ defaultLong }: CheckTreeNode) =>
  defaultLong && Number.isFinite(Number(defaultLong)) ? String(defaultLong) : ''

const defaultChoices = (node: CheckTreeNode) =>
  (node.chooseRanges ?? []).filter(({ chooseDefault }) => chooseDefault).map(({ chooseValue }) => chooseValue)

interface AnswerType {
  /** Missing where no answer can be abnormal. */
  isAbnormal?: (value: string, node: CheckTreeNode) => boolean
  byDefault: (node: CheckTreeNode) => string
}

const answerTypes: Record<string, AnswerType | undefined> = {
  'Y/N': { isAbnormal: (value) => value === 'N', byDefault: (node) => node.defaultBool ?? '' },
  SINGLE: { isAbnormal: isBadChoice, byDefault: (node) => defaultChoices(node)[0] ?? '' },
  MUTI: {
    isAbnormal: (value, node) => piecesOf(value).some((choice) => isBadChoice(choice, node)),
    byDefault: (node) => defaultChoices(node).join(';'),
  },
  NUM: { isAbnormal: isOutside, byDefault: defaultReading },
  METER: { isAbnormal: isOutside, byDefault: (node) => (node.multiSelect ? defaultReading(node) : '') },
  DATE: { byDefault: (node) => (node.defaultDate ?? '').split(' ')[0]!.replaceAll('-', '/') },
  TEXT: { byDefault: (node) => node.defaultTxt ?? '' },
}

/** A reading, or one of several, is no number. */
export const isMisread = (node: CheckTreeNode, values: readonly string[]) =>
  answerTypes[node.valueType]?.isAbnormal === isOutside && values.some((value) => Number.isNaN(readingOf(value)))

export const canBeAbnormal = (node: CheckTreeNode) => !!answerTypes[node.valueType]?.isAbnormal

export const defaultOf = (node: CheckTreeNode) => answerTypes[node.valueType]?.byDefault(node) ?? ''

/** An item has one state for all its values; empty ones play no part. */
export const judge = (node: CheckTreeNode, values: readonly string[]): NormalFlag => {
  const given = values.filter(Boolean)
  if (!given.length) return ''
  return given.some((value) => answerTypes[node.valueType]?.isAbnormal?.(value, node)) ? 'false' : 'true'
}

export const isChosen = (node: CheckTreeNode, value: string, choice: string) =>
  node.valueType === 'MUTI' ? piecesOf(value).includes(choice) : value === choice

/** The value after a tap on a choice: a second tap takes it back. */
export const tapped = (node: CheckTreeNode, value: string, choice: string) => {
  if (node.valueType !== 'MUTI') return value === choice ? '' : choice
  const pieces = piecesOf(value)
  return (pieces.includes(choice) ? pieces.filter((piece) => piece !== choice) : [...pieces, choice]).join(';')
}
