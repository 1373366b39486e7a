import type { Text } from '../texts'

/** Shows and hides items while its conditions hold. */
export interface CheckDisplayRule {
  /** Ids of standard items, joined by ",". */
  displayFieldIds?: Text
  hideFieldIds?: Text
  /** The conditions as JSON text. */
  rule?: Text
}

/** The request or work order that a rule leads to. */
export interface FollowUpOffer {
  srTypeId?: Text
  srType?: Text
  woTypeId?: Text
  woType?: Text
  priority?: Text
  priorityName?: Text
  workcenterId?: Text
  workcenterName?: Text
  workcenterPeopleId?: Text
  workcenterPeopleName?: Text
}

/** It follows the answers by itself, or, as "MANUAL", when the technician asks for it. */
export interface CheckCreateRule extends FollowUpOffer {
  id: string
  ruleId?: Text
  triggerType?: Text
  rule?: { rule?: Text } | null
}

/** A follow-up that the answers have switched on; it travels with them. */
export interface CheckTrigger {
  trigerTypeId: string
  ruleId?: Text
  triggerType: 'SR' | 'WO'
  /** The item whose answer did it. */
  woChecklistId: string
  typeName: string
}

export interface Condition {
  lineId: string
  wantsEqual: boolean
  values: string[]
  /** How the next condition joins. */
  relation: unknown
  /** As found when its item last changed. */
  met: boolean
}

export const idsOf = (list: unknown) =>
  String(list ?? '')
    .split(',')
    .filter(Boolean)

/** An id that stands in the text as a bare number would lose its last figures. */
const withQuotedIds = (text: string) => text.replace(/("lineId"\s*:\s*)(\d+)/g, '$1"$2"')

/** Undefined for a text that is no list of conditions. */
export const conditionsOf = (text: Text | undefined): Condition[] | undefined => {
  try {
    const lines = (JSON.parse(withQuotedIds(text || '[]')) ?? []) as Record<string, unknown>[]
    return lines.map(({ lineId, condition, value, relation }) => ({
      lineId: String(lineId),
      wantsEqual: condition === '=',
      values: idsOf(value),
      relation,
      met: false,
    }))
  } catch {
    return undefined
  }
}

const isSame = (answer: string, values: readonly string[]) => {
  const pieces = answer.split(';')
  return pieces.length === values.length && pieces.every((piece, at) => piece === values[at])
}

/**
 * Tests anew the conditions on the standard item that has changed, which may stand in the tree more than once, and joins
 * all from the left: "a OR b AND c" is "(a OR b) AND c".
 */
export const holds = (conditions: readonly Condition[], changedId: string, answers: readonly string[]) => {
  let result = false
  conditions.forEach((condition, at) => {
    if (condition.lineId === changedId)
      condition.met = answers.some((answer) => isSame(answer, condition.values) === condition.wantsEqual)
    const relation = conditions[at - 1]?.relation
    if (at === 0) result = condition.met
    else if (relation === 'OR') result ||= condition.met
    else if (relation === 'AND') result &&= condition.met
  })
  return result
}
