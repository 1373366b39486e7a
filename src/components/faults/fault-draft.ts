import { reactive } from 'vue'
import { told } from '@/core/http'
import { judgeShowRule, prepareCollection, restoreCollection } from '@/domain/faults/collection'
import type { FaultRecord } from '@/domain/faults/fault-line'
import { clearFrom, levelsOf, offer, take, type Entry, type Restorer } from '@/domain/faults/levels'
import { hasId } from '@/domain/ids'
import {
  getFailureCollectTree,
  getFailureSetRelation,
  getFailureSetTree,
  type FaultObject,
} from '@/services/faults/faults'

/**
 * One fault while it is being told: the levels of its object's failure set, and the collection fields where they are
 * asked for. A set or a template that the server has twice is answered with the text that says so.
 */
export const loadFaultDraft = async (object: FaultObject, collects: boolean) => {
  const [sets, templates] = await Promise.all([
    getFailureSetRelation(object).then(({ data }) => data ?? []),
    collects ? getFailureCollectTree(object).then(({ data }) => data ?? []) : [],
  ])
  if (sets.length > 1) return 'LBL_FAILURE_ERR_MULTI_SET'
  if (templates.length > 1) return '有多个故障收集表,请维护数据'

  const [set] = sets
  const levels = reactive(levelsOf(set))
  const template = set && !levels.length ? undefined : templates[0]
  const collection = reactive(prepareCollection(template ?? {}))
  const relationId = levels.length && hasId(set?.failureRelationId) ? set.failureRelationId : '0'
  /** What else the user's input leaves in the record. */
  const own = reactive<Pick<FaultRecord, 'bomLineId' | 'description'>>({ bomLineId: null, description: '' })

  /** Reads a level's rows. They are dropped when another entry has been chosen above by then. */
  const read = async (at: number) => {
    const level = levels[at]
    const parentId = levels[at - 1]?.Id
    if (!level || parentId === '' || !hasId(relationId)) return
    const isCurrent = () => levels[at - 1]?.Id === parentId
    level.pending = 'loading'
    try {
      const { data } = await getFailureSetTree(object, relationId, parentId)
      if (!isCurrent()) return
      offer(level, data ?? [], parentId)
      level.pending = undefined
    } catch (failure) {
      if (isCurrent()) level.pending = 'failed'
      throw failure
    }
  }

  const type = (at: number, message: string) => judgeShowRule(collection, take(levels[at]!, { message }))

  const choose = (at: number, entry: Entry) => {
    own.bomLineId = entry.failureSetBomlineId
    judgeShowRule(collection, take(levels[at]!, entry))
  }

  const chooseAgain = (at: number) => {
    clearFrom(levels, at)
    for (const level of levels.slice(at)) judgeShowRule(collection, level)
  }

  /** Makes the choices of an edited fault once more, each after the rows that the one before leads to. */
  const restore = async (line: FaultRecord, entryAt: Restorer) => {
    own.description = line.description ?? ''
    for (const [at, level] of levels.entries()) {
      const entry = entryAt(level)
      if (!entry) break
      choose(at, entry)
      await read(at + 1)
    }
    restoreCollection(collection, levels, line)
  }

  await read(0)
  return {
    levels,
    collection,
    own,
    relationId,
    isEmpty: !levels.length && !template,
    /** A failure leaves a level that offers to try again. */
    read: (at: number) => read(at).catch(told),
    type,
    choose,
    chooseAgain,
    restore,
  }
}

export type FaultDraft = Exclude<Awaited<ReturnType<typeof loadFaultDraft>>, string>
