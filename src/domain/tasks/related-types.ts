/*
 * Builds the titled groups of related records that a user may create, either from the related
 * types of a work order, grouped by their type, or from the manual triggers of checks, split into
 * requests and work orders. Both ways give the same shape without empty groups.
 */
import type { Text } from '../texts'
import type { RelatedType } from './task-record'

/** A rule of a check by which the user may begin a request or a work order; the types stand by their names. */
export interface ManualTrigger {
  srType?: Text
  woType?: Text
  priorityName?: Text
}

export type RelatedChoice = Partial<RelatedType> & ManualTrigger & Pick<RelatedType, 'orderType' | 'orderTypeName'>

export interface RelatedGroup {
  title: string
  entries: RelatedChoice[]
}

const requests = 'tova_servicerequesttypes'
const orders = 'tova_workordertypes'

const titles: Record<string, string> = {
  UPGRADE: 'LBL_CREATE_RELEATED_UPGRADE',
  FOLLOW: 'LBL_CREATE_RELEATED_FOLLOWUP',
  EXTEND: 'LBL_CREATE_RELEATED_FOLLOWUP',
}

/**
 * Groups stand in the order in which their types first appear, and a type without a title drops
 * out. FOLLOW and EXTEND share a title but stay two groups.
 */
export const relatedGroups = (related: readonly RelatedType[]): RelatedGroup[] =>
  [...new Set(related.map(({ type }) => type))]
    .filter((type) => titles[type])
    .map((type) => ({ title: titles[type]!, entries: related.filter((entry) => entry.type === type) }))

/**
 * A trigger that names both types gets an entry in both groups.
 */
export const manualGroups = (triggers: readonly ManualTrigger[]): RelatedGroup[] =>
  (
    [
      ['创建报修单', 'srType', requests],
      ['创建工作单', 'woType', orders],
    ] as const
  )
    .map(([title, member, orderType]) => ({
      title,
      entries: triggers
        .filter((trigger) => trigger[member])
        .map((trigger) => ({
          ...trigger,
          orderType,
          orderTypeName: trigger[member]!,
          description: trigger.priorityName,
        })),
    }))
    .filter(({ entries }) => entries.length)
