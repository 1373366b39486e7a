import { caughtUp } from '../checks/catching-up'
import { changesOf, type CheckRecord } from '../checks/changes'
import { amend, countersOf, createRun, type CheckItem, type CheckRun } from '../checks/engine'
import type { CheckCounters } from '../checks/groups'
import type { CheckTreeNode } from '../checks/items'
import type { CheckObject } from '../checks/objects'
import { hasId } from '../ids'
import type { PackedGroup } from './pack'

/** What is laid over the nodes of a downloaded tree, by their ids. */
type Overlay = Record<string, Partial<CheckTreeNode> | undefined>

/** The last save of one check group. */
export interface SavedGroup {
  /** Its number among the saves of all groups of the task. */
  save: number
  /** For the upload: all that differs from what the server has. */
  record: CheckRecord
  /** Every answer given on the phone, also those that a rule hides now. */
  answers: Overlay
  /** Those that an upload had brought to the server before this save. */
  uploaded: Overlay
  hiddenIds: string[]
  counters: CheckCounters
  object?: CheckObject
}

const laidOver = (
  level: readonly CheckTreeNode[],
  over: (id: string) => Partial<CheckTreeNode> | undefined,
): CheckTreeNode[] =>
  level.map((node) => ({
    ...node,
    ...over(node.woChecklistId),
    subCheckList: node.subCheckList && laidOver(node.subCheckList, over),
  }))

/** A group as its last save has left it. */
export const groupNow = (group: PackedGroup, saved: SavedGroup | undefined): PackedGroup => {
  if (!saved) return group
  const hidden = new Set(saved.hiddenIds)
  return {
    ...group,
    ...saved.counters,
    assetSearchPageResultDTO: saved.object ?? group.assetSearchPageResultDTO,
    checkChangeData: saved.record.checklistRecLines,
    save: saved.save,
    checkItemList: laidOver(group.checkItemList, (id) => ({ ...saved.answers[id], visable: hidden.has(id) })),
  }
}

const idOf = ({ node }: CheckItem) => node.woChecklistId

const asStored = ({ node, answer }: CheckItem): Partial<CheckTreeNode> => ({
  ...(node.multiSelect ? { actualValues: [...answer.values] } : { actualValue: answer.values[0] }),
  normalFlag: answer.normalFlag,
  actualDescription: answer.description,
  isRecovered: answer.isRecovered,
  isTrack: answer.isTrack,
  assetSearchPage: [...answer.slots],
})

/** One visit to a group's editor, at the moment of its save. */
export interface Visit {
  /** As it was opened. */
  group: PackedGroup
  record: CheckRecord
  run: CheckRun
  object: CheckObject
  taskObject?: CheckObject
}

/** The visit as it would stand had it begun after the last save: another tab may have saved meanwhile. */
const afterLastSave = (now: PackedGroup, { group, run, object, taskObject }: Visit) => {
  const loaded = { tree: now.checkItemList, displayRules: now.checkRuleList, createRules: [] }
  const opened = group.assetSearchPageResultDTO ?? taskObject
  const isChosen = object.assetId !== opened?.assetId
  return {
    run: caughtUp(run, loaded, taskObject),
    object: isChosen ? object : (now.assetSearchPageResultDTO ?? object),
  }
}

/**
 * A task's saved groups after one more save. Changes add up over saves, and are measured against what the server has:
 * the tree as downloaded, with what an upload has brought it. `takenSaves` says how far that came.
 */
export const withSave = (all: readonly SavedGroup[], group: PackedGroup, visit: Visit, takenSaves: number) => {
  const { record, taskObject } = visit
  const earlier = all.find((each) => each.record.woChecklistGroupId === group.woChecklistGroupId)
  const { run, object } = visit.group.save === earlier?.save ? visit : afterLastSave(groupNow(group, earlier), visit)
  const queuedIds = earlier?.record.checklistRecLines.map(({ woChecklistId }) => woChecklistId) ?? []
  const uploaded = { ...earlier?.uploaded }
  if (earlier && earlier.save <= takenSaves) for (const id of queuedIds) uploaded[id] = earlier.answers[id]

  const answers = { ...earlier?.answers }
  for (const item of run.touched) answers[idOf(item)] = asStored(item)

  const tree = laidOver(group.checkItemList, (id) => uploaded[id])
  const atServer = createRun({ tree, displayRules: [], createRules: [] }, { editable: true, taskObject })
  const pairs = new Map(run.items.map((item, at) => [idOf(item), [item, atServer.items[at]!] as const]))
  for (const id of new Set([...queuedIds, ...[...run.touched].map(idOf), ...Object.keys(answers)])) {
    const [now, there] = pairs.get(id)!
    there.shown = now.shown
    // Repair and tracking belong to a finding: an earlier save's must not outlast it.
    const { isRecovered, isTrack } = now.answer.normalFlag === 'false' ? now.answer : there.loaded
    amend(atServer, there, { ...now.answer, isRecovered, isTrack })
  }

  const { recordTime, recordUserId, woId, woopId, woChecklistGroupId } = record
  const { complete: _complete, ...counters } = countersOf(run)
  const saved: SavedGroup = {
    save: Math.max(0, ...all.map(({ save }) => save)) + 1,
    record: {
      ...{ recordTime, recordUserId, woId, woopId, woChecklistGroupId },
      checklistRecLines: changesOf(atServer).map(({ locationId: _place, ...line }) => line),
      trigger: [],
      ...(hasId(object.assetId) && { assetId: object.assetId }),
    },
    answers,
    uploaded,
    hiddenIds: run.items.filter(({ shown }) => !shown).map(idOf),
    counters,
    ...(hasId(object.assetId) && { object }),
  }
  return earlier ? all.with(all.indexOf(earlier), saved) : [...all, saved]
}
