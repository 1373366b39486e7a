import { collectionMembers, type BomValue, type CollectionMember, type FaultRecord } from './fault-line'
import { valueOf, type Level } from './levels'

export interface TreeNode {
  id: string
  value: string
  children?: TreeNode[] | null
}

interface TemplateField {
  code: string
  name?: string | null
  /** "TREE", "TEXT" or "CHOOSE"; the field for nodes of the bill of materials has none of these. */
  type?: string | null
  /** Holds the numbers of the levels that show it; without any it stands below all levels. */
  failureStructuresNumber?: string | null
  treeValue?: TreeNode[] | null
  values?: { id: string; values: string }[] | null
}

interface TemplateRule {
  /** A list of conditions as JSON text; only the first counts. */
  rule: string
  /** Despite its name: the fields that show while the rule holds. */
  hideFields?: string[] | null
  requireds?: string | string[] | null
  valueSelections?: { lineNo: string }[] | null
}

/** What the company collects about a work order's faults beyond their levels, as the server sends it. */
export interface CollectionTemplate {
  collection?: TemplateField[] | null
  effectiveFules?: TemplateRule[] | null
}

export interface BomChoice {
  bomId: string
  bomName: string
}

export interface Field extends TemplateField, BomChoice {
  value: string
  /** The chosen path of a tree. */
  path: TreeNode[]
  /** The ids of the options that a rule leaves; none for all. */
  offered: string[]
  show: boolean
  required: boolean
}

interface Rule {
  /** The number of the level that it watches. */
  level: string
  equal: boolean
  value: string
  codes: string[]
  required: boolean
  offered: string[]
  /** The values of the rules with which it shares a choice: at those it leaves the choice to the other rule. */
  shared: string[]
}

export interface Collection {
  fields: Field[]
  rules: Rule[]
}

export const isBound = (field: Field) => !!field.failureStructuresNumber

export const isBomField = ({ code, type }: Field) => code === 'bom' && !['TREE', 'TEXT', 'CHOOSE'].includes(type ?? '')

export const fieldsAt = ({ fields }: Collection, level: Level) =>
  fields.filter((field) => isBound(field) && String(field.failureStructuresNumber).includes(level.number))

/** A rule that can't be read watches no level. */
const conditionOf = (text: string): { var?: unknown; condition?: unknown; value?: unknown } => {
  try {
    return JSON.parse(text)[0] ?? {}
  } catch {
    return {}
  }
}

const ruleOf = ({ rule, hideFields, requireds, valueSelections }: TemplateRule): Rule => {
  const condition = conditionOf(rule)
  return {
    level: String(condition.var),
    equal: condition.condition === '=',
    value: String(condition.value ?? ''),
    codes: hideFields ?? [],
    required: !!requireds?.includes('yes'),
    offered: (valueSelections ?? []).map(({ lineNo }) => String(lineNo)),
    shared: [],
  }
}

export const prepareCollection = ({ collection, effectiveFules }: CollectionTemplate): Collection => {
  const rules = (effectiveFules ?? []).map(ruleOf)
  const fields = (collection ?? []).map((field): Field => ({
    ...field,
    value: '',
    path: [],
    offered: [],
    bomId: '',
    bomName: '',
    required: false,
    // Where there are rules, only a rule reveals the field of a level.
    show: !field.failureStructuresNumber || !rules.length,
  }))
  for (const { code } of fields.filter((field) => isBound(field) && field.type === 'CHOOSE')) {
    const sharing = rules.filter(({ codes }) => codes.includes(code))
    if (sharing.length > 1) for (const rule of sharing) rule.shared = sharing.map(({ value }) => value)
  }
  return { fields, rules }
}

/** Follows a level's new value. Of several rules for one field the last decides. */
export const judgeShowRule = ({ fields, rules }: Collection, level: Level) => {
  const value = valueOf(level)
  for (const { equal, codes, required, offered, shared, ...rule } of rules) {
    if (rule.level !== level.number) continue
    const holds = (value === rule.value) === equal
    for (const field of fields.filter(({ code }) => codes.includes(code))) {
      if (holds) Object.assign(field, { show: true, required, offered })
      else if (field.type !== 'CHOOSE' || !shared.includes(value)) {
        Object.assign(field, { show: false, required: false, value: '', path: [], offered: [] })
      }
    }
  }
}

export const offeredOptions = ({ values, offered }: Field) =>
  (values ?? []).filter(({ id }) => !offered.length || offered.includes(String(id)))

export const offeredNodes = ({ path, treeValue }: Field) => (path.length ? path.at(-1)!.children : treeValue) ?? []

const textOf = (field: Field) => (field.type === 'TREE' ? field.path.map(({ value }) => value).join(';') : field.value)

const memberOf = ({ code }: Field) => (collectionMembers as Record<string, CollectionMember | undefined>)[code]

/** The eight collection values of a fault. */
export const collectionValues = ({ fields }: Collection) => {
  const values: FaultRecord = Object.fromEntries(Object.values(collectionMembers).map((member) => [member, '']))
  for (const field of fields) {
    const member = memberOf(field)
    if (member) values[member] = textOf(field)
  }
  return values
}

/** Where the chosen nodes are kept: on the levels that show the field, or on the field itself. */
const bomHolders = (collection: Collection, levels: readonly Level[]): BomChoice[] | undefined => {
  const field = collection.fields.find(({ code }) => code === 'bom')
  if (!field) return undefined
  return isBound(field) ? levels.filter((level) => fieldsAt(collection, level).includes(field)) : [field]
}

const distinct = (texts: readonly string[]): BomValue => {
  const parts = new Set(texts.flatMap((text) => text.split(',')).filter(Boolean))
  return parts.size ? [...parts].join(',') : []
}

const bomChoiceOf = ({ bomId, bomName }: FaultRecord): BomChoice => ({
  bomId: String(bomId ?? ''),
  bomName: String(bomName ?? ''),
})

/** Where the user is offered no such field, an edited fault keeps the nodes that it has. */
export const bomValues = (collection: Collection, levels: readonly Level[], edited: FaultRecord = {}) => {
  const offered = bomHolders(collection, levels)
  const holders = offered?.length ? offered : [bomChoiceOf(edited)]
  return {
    bomId: distinct(holders.map(({ bomId }) => bomId)),
    bomName: distinct(holders.map(({ bomName }) => bomName)),
  }
}

export const lacksRequired = (collection: Collection, levels: readonly Level[]) =>
  collection.fields.some(
    (field) => field.required && !(isBomField(field) ? bomValues(collection, levels).bomId?.length : textOf(field)),
  )

/** A tree is walked as far as its nodes still exist. A line doesn't say on which level its nodes were chosen. */
export const restoreCollection = (collection: Collection, levels: readonly Level[], line: FaultRecord) => {
  for (const field of collection.fields) {
    const member = memberOf(field)
    field.value = (member && line[member]) || ''
    field.path = []
    for (const text of field.type === 'TREE' ? field.value.split(';') : []) {
      const node = offeredNodes(field).find(({ value }) => value === text)
      if (!node) break
      field.path.push(node)
    }
  }
  const holder = bomHolders(collection, levels)?.[0]
  if (holder) Object.assign(holder, bomChoiceOf(line))
}
