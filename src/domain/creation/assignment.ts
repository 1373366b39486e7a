import { hasId } from '../ids'
import type { Text } from '../texts'

/** Who gets the work: a work centre, and perhaps one of its people. */
export interface Assignment {
  workcenterId: string
  workcenterName: string
  workcenterPeopleId: string
  workcenterPeopleName: string
  /** The address of the person's picture; empty where the name stands for it. */
  userPicture: string
  /** Nobody has entered it, so the next proposal takes its place. */
  isProposed?: boolean
}

/** A professional class of a request, with those who answer for it. */
export interface ClassLine {
  managementClassId: string
  managementClassName: string
  assignment: Assignment
}

/** As the people picker and the assignment rules name them. */
export interface CentreAndPerson {
  workCenterId?: Text
  workCenterName?: Text
  workCenterPeopleId?: Text
  workCenterPeopleName?: Text
  userPictureType?: Text
  userPicture?: Text
}

export interface RuleRow extends CentreAndPerson {
  woWcDefault?: boolean
  srWcDefault?: boolean
  mgmtClassId?: Text
  srWoTypeId?: Text
}

export interface StandardActivity extends Partial<Record<keyof Assignment, Text>> {
  actId?: Text
  name?: Text
  priorityId?: Text
  durationStandard?: number | string | null
  durationUom?: Text
  needShut?: unknown
}

const nobody = { workcenterPeopleId: '', workcenterPeopleName: '', userPicture: '' }

export const unassigned = (): Assignment => ({ workcenterId: '', workcenterName: '', ...nobody })

/** A centre that is named brings its own person or none; what is not named stays as it is `before`. */
export const assignmentOf = (named: CentreAndPerson, before = unassigned()): Assignment => ({
  ...before,
  ...(hasId(named.workCenterId) && {
    workcenterId: named.workCenterId,
    workcenterName: named.workCenterName ?? '',
    ...nobody,
  }),
  ...(hasId(named.workCenterPeopleId) && {
    workcenterPeopleId: named.workCenterPeopleId,
    workcenterPeopleName: named.workCenterPeopleName ?? '',
    userPicture: (named.userPictureType === 'url' && named.userPicture) || '',
  }),
})

/** From a record that spells the members as the forms do. It doesn't tell who has named its crew: perhaps the rules. */
export const storedAssignment = (
  record: Partial<Record<Exclude<keyof Assignment, 'isProposed'> | 'userPictureType', Text>>,
  before?: Assignment,
): Assignment => ({
  ...assignmentOf(
    {
      ...record,
      workCenterId: record.workcenterId,
      workCenterName: record.workcenterName,
      workCenterPeopleId: record.workcenterPeopleId,
      workCenterPeopleName: record.workcenterPeopleName,
    },
    before,
  ),
  isProposed: !hasId(record.workcenterPeopleId),
})

/** What the type's control leaves of an assignment: the centre alone, or nothing without a person. */
const controlled = (one: Assignment, workCenterControl: string): Assignment => {
  if (workCenterControl === 'ORG_REQUIRED') return one.workcenterPeopleId ? { ...one, ...nobody } : one
  return workCenterControl === 'PEOPLE_REQUIRED' && !one.workcenterPeopleId ? unassigned() : one
}

/** Somebody has entered it, and the type takes it as it is. */
export const isEntered = (one: Assignment, workCenterControl: string) =>
  !!one.workcenterId && !one.isProposed && controlled(one, workCenterControl) === one

/** What a row of the rules makes of an assignment. */
export const ruledAssignment = (before: Assignment, row: RuleRow, workCenterControl: string): Assignment =>
  isEntered(before, workCenterControl)
    ? before
    : { ...controlled(assignmentOf(row, before), workCenterControl), isProposed: true }

/** What the rules make of an order's assignment: their only row, or the one marked as default, decides. */
export const proposedAssignment = (before: Assignment, rows: readonly RuleRow[], workCenterControl: string) => {
  const row = rows.length === 1 ? rows[0] : rows.find(({ woWcDefault }) => woWcDefault)
  return row ? ruledAssignment(before, row, workCenterControl) : before
}
