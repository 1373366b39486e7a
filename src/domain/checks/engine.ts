import type { Check } from '../ordered-checks'
import {
  canBeAbnormal,
  defaultOf,
  isMisread,
  isSubGroup,
  judge,
  storedValues,
  type CheckPlace,
  type CheckTreeNode,
  type NormalFlag,
} from './items'
import { startingSlots, type CheckObject } from './objects'
import {
  conditionsOf,
  holds,
  idsOf,
  type CheckCreateRule,
  type CheckDisplayRule,
  type CheckTrigger,
  type Condition,
} from './rules'

/** A photo of this visit: uploaded, but linked to its item only by the save. */
export interface NewPhoto {
  uid: string
  name: string
  size: number
  url: string
  /** Its address on this device. */
  copy: string
}

/** All that was said about one item. It is replaced as a whole, never changed. */
export interface Answer {
  readonly values: readonly string[]
  readonly normalFlag: NormalFlag
  readonly description: string
  readonly isRecovered?: string | null
  readonly isTrack?: string | null
  /** Where an abnormal finding was made. */
  readonly slots: readonly CheckObject[]
  readonly place?: CheckPlace
  readonly photos: readonly NewPhoto[]
}

/** A node of the working tree. */
export interface CheckItem {
  readonly node: CheckTreeNode
  readonly parent?: CheckItem
  readonly children: CheckItem[]
  /** Its place among all nodes, each before its children. */
  readonly position: number
  readonly loaded: Answer
  answer: Answer
  /** Its own flag: it may still stand in a hidden sub-group. */
  shown: boolean
  /** A sub-group shows its children, an item its details. */
  unfolded: boolean
}

interface DisplayRule {
  conditions: Condition[]
  /** The items that it names, parents first, each with what becomes of it. */
  targets: { item: CheckItem; shown: boolean }[]
  active: boolean
}

/** One group while it is being answered. */
export interface CheckRun {
  readonly tree: CheckItem[]
  readonly items: CheckItem[]
  readonly byStandard: Map<string, CheckItem[]>
  displayRules: DisplayRule[]
  readonly createRules: { rule: CheckCreateRule; conditions: Condition[] }[]
  readonly manualRules: CheckCreateRule[]
  /** Some rule could not be read, and plays no part. */
  readonly hasBrokenRules: boolean
  triggers: readonly CheckTrigger[]
  /** The items that were touched, in the order of the first touch. */
  readonly touched: Set<CheckItem>
}

export interface LoadedChecks {
  tree: readonly CheckTreeNode[]
  displayRules: readonly CheckDisplayRule[]
  createRules: readonly CheckCreateRule[]
}

interface RunOptions {
  editable: boolean
  /** What a finding is about until the user says otherwise. */
  taskObject?: CheckObject
  /** Lets a screen watch the members of the run and of each item, and which items were touched. */
  observe?: <Part extends object>(part: Part) => Part
}

/** Builds the working tree. Nothing of what was loaded is ever written to. */
export const createRun = (loaded: LoadedChecks, { editable, taskObject, observe = (part) => part }: RunOptions) => {
  const items: CheckItem[] = []
  const byStandard = new Map<string, CheckItem[]>()

  const build = (node: CheckTreeNode, parent?: CheckItem) => {
    const answer: Answer = {
      values: storedValues(node),
      normalFlag: node.normalFlag ?? '',
      description: node.actualDescription ?? '',
      isRecovered: node.isRecovered,
      isTrack: node.isTrack,
      slots: startingSlots(node.assetSearchPage, taskObject),
      photos: [],
    }
    const item = observe<CheckItem>({
      node,
      parent,
      children: [],
      position: items.length,
      loaded: answer,
      answer,
      shown: !node.visable,
      unfolded: isSubGroup(node) || answer.normalFlag === 'false' || (!editable && !!answer.description),
    })
    items.push(item)
    byStandard.set(node.sourceStdChecklistId, [...(byStandard.get(node.sourceStdChecklistId) ?? []), item])
    for (const child of node.subCheckList ?? []) item.children.push(build(child, item))
    return item
  }
  const tree = loaded.tree.map((node) => build(node))

  const targetsOf = ({ displayFieldIds, hideFieldIds }: CheckDisplayRule) => {
    const hidden = idsOf(hideFieldIds)
    return [...new Set([...idsOf(displayFieldIds), ...hidden])]
      .flatMap((id) => (byStandard.get(id) ?? []).map((item) => ({ item, shown: !hidden.includes(id) })))
      .sort((one, other) => one.item.position - other.item.position)
  }
  const displayRules = loaded.displayRules.flatMap((rule) => {
    const conditions = conditionsOf(rule.rule)
    return conditions ? [{ conditions, targets: targetsOf(rule), active: false }] : []
  })
  const manualRules = loaded.createRules.filter(({ triggerType }) => triggerType === 'MANUAL')
  const createRules = loaded.createRules.flatMap((rule) => {
    const conditions = !manualRules.includes(rule) && conditionsOf(rule.rule?.rule)
    return conditions ? [{ rule, conditions }] : []
  })
  const readable = displayRules.length + manualRules.length + createRules.length

  return observe<CheckRun>({
    tree,
    items,
    byStandard,
    displayRules,
    createRules,
    manualRules,
    hasBrokenRules: readable < loaded.displayRules.length + loaded.createRules.length,
    triggers: [],
    touched: observe(new Set()),
  })
}

const isInSight = (item: CheckItem | undefined): boolean => !item || (item.shown && isInSight(item.parent))

const decideTriggers = (run: CheckRun, changed: CheckItem, answers: readonly string[]) => {
  for (const { rule, conditions } of run.createRules) {
    const active = holds(conditions, changed.node.sourceStdChecklistId, answers)
    if (active === run.triggers.some(({ trigerTypeId }) => trigerTypeId === rule.id)) continue
    const trigger: CheckTrigger = {
      trigerTypeId: rule.id,
      ruleId: rule.ruleId,
      triggerType: rule.srType ? 'SR' : 'WO',
      woChecklistId: changed.node.woChecklistId,
      typeName: rule.srType || rule.woType || '',
    }
    run.triggers = active
      ? [...run.triggers, trigger]
      : run.triggers.filter(({ trigerTypeId }) => trigerTypeId !== rule.id)
  }
}

/** Rules that were in force come first, so that one that comes into force now has the last word. */
const decideSight = (run: CheckRun, changed: CheckItem, answers: readonly string[]) => {
  const changedId = changed.node.sourceStdChecklistId
  run.displayRules = run.displayRules.toSorted((one, other) => Number(other.active) - Number(one.active))
  for (const rule of run.displayRules) {
    const wasActive = rule.active
    rule.active = holds(rule.conditions, changedId, answers)
    if (rule.active) {
      for (const { item, shown } of rule.targets)
        if (item.node.sourceStdChecklistId !== changedId && isInSight(item.parent)) item.shown = shown
    } else if (wasActive) {
      // What it hid comes back; what it showed stays.
      for (const { item, shown } of rule.targets) if (!shown) item.shown = true
    }
  }
}

/** Items of several values start no rule. */
const judgeShowRule = (run: CheckRun, changed: CheckItem) => {
  if (changed.node.multiSelect) return
  const answers = run.byStandard.get(changed.node.sourceStdChecklistId)!.map(({ answer }) => answer.values[0] ?? '')
  decideTriggers(run, changed, answers)
  decideSight(run, changed, answers)
}

/** Changes what stands around an answer: its description, repair, tracking, objects, place or photos. */
export const amend = (run: CheckRun, item: CheckItem, more: Partial<Omit<Answer, 'values' | 'normalFlag'>>) => {
  item.answer = { ...item.answer, ...more }
  run.touched.add(item)
}

/** What is said of an item beside its answer puts it to the rules too: "not this answer" holds also for none. */
export const remark = (
  run: CheckRun,
  item: CheckItem,
  more: Partial<Pick<Answer, 'description' | 'isRecovered' | 'isTrack'>>,
) => {
  amend(run, item, more)
  judgeShowRule(run, item)
}

/** Takes one value of an item, the empty text to clear it. The item's state and all rules follow. */
export const answer = (run: CheckRun, item: CheckItem, value: string, entry = 0) => {
  const { node, loaded, answer: before } = item
  const values = before.values.with(entry, value)
  const normalFlag = judge(node, values)
  item.answer = { ...before, values, normalFlag }
  run.touched.add(item)

  if (normalFlag === 'false') {
    amend(run, item, { isRecovered: 'N', isTrack: 'N' })
    item.unfolded = true
  } else if (canBeAbnormal(node)) {
    amend(run, item, { isRecovered: loaded.isRecovered, isTrack: loaded.isTrack })
    // What goes along with the answer stays in sight.
    if (before.normalFlag === 'false' && !before.description && !before.photos.length) item.unfolded = false
  }
  judgeShowRule(run, item)
}

/** Stored answers go through the rules once. A group that nobody has answered gets its defaults, if it may. */
export const startRun = (run: CheckRun, withDefaults: boolean) => {
  if (run.items.some(({ answer }) => answer.normalFlag || answer.values.some(Boolean))) {
    for (const item of run.items) judgeShowRule(run, item)
  } else if (withDefaults) {
    for (const item of run.items) {
      const value = defaultOf(item.node)
      if (value) item.answer.values.forEach((_, entry) => answer(run, item, value, entry))
    }
  }
}

/** What was stored before says nothing against this visit's answers. */
const misread = (run: CheckRun) =>
  run.items.find((item) => {
    const { node, loaded, answer } = item
    const entered = answer.values.filter((value, entry) => value !== loaded.values[entry])
    return isMisread(node, entered) && isInSight(item)
  })

export const readingsCheck: Check<CheckRun> = {
  missing: misread,
  title: 'LBL_CHECKLIST_INPUT_NUMBER_HINT',
  text: (run) => misread(run)!.node.name,
  field: (run) => misread(run)!.node.woChecklistId,
}

/** A group that was loaded anew looks as the user left it. */
export const keepView = (run: CheckRun, earlier: CheckRun) => {
  const before = new Map(earlier.items.map((item) => [item.node.woChecklistId, item]))
  for (const item of run.items) {
    const { shown, unfolded } = before.get(item.node.woChecklistId) ?? item
    Object.assign(item, { shown, unfolded })
  }
}

/** Of the items in sight. One of several values has a state with the first of them, and is complete with the last. */
export const countersOf = (run: CheckRun) => {
  const counters = { qty: 0, uncheckQty: 0, uncheckNeedQty: 0, checkedNormalQty: 0, checkedAbnormalQty: 0, complete: 0 }
  const count = ({ shown, node, children, answer }: CheckItem) => {
    if (!shown) return
    if (isSubGroup(node)) return children.forEach(count)
    counters.qty++
    if (answer.values.every(Boolean)) counters.complete++
    if (answer.normalFlag === 'true') counters.checkedNormalQty++
    else if (answer.normalFlag === 'false') counters.checkedAbnormalQty++
    else counters.uncheckQty++
    if (!answer.normalFlag && node.mustCheckFlag) counters.uncheckNeedQty++
  }
  run.tree.forEach(count)
  return counters
}

export interface CheckRow {
  item: CheckItem
  /** Such as "2.1."; hidden nodes keep theirs. */
  number: string
  depth: number
}

/** The tree as the lines of a screen. */
export const rowsOf = (level: readonly CheckItem[], prefix = '', depth = 0, rows: CheckRow[] = []) => {
  level.forEach((item, at) => {
    if (!item.shown) return
    const number = `${prefix}${at + 1}.`
    rows.push({ item, number, depth })
    if (isSubGroup(item.node) && item.unfolded) rowsOf(item.children, number, depth + 1, rows)
  })
  return rows
}

export const abnormalItems = (level: readonly CheckItem[]): CheckItem[] =>
  level.flatMap((item) => (item.loaded.normalFlag === 'false' ? [item] : abnormalItems(item.children)))
