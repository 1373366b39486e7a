/*
 * Pins down what a task offers by status, role and fields: the buttons with their order, size and
 * disabled state, the further statuses, and the small buttons whose rules differ on the wide page.
 * One builder makes the standing of a case, which then lays its own fields over it.
 */
import { expect, test } from 'vitest'
import { actionsOf, canChangeToOtherStatus, wideTaskActions, type TaskStanding } from './task-actions'
import type { TaskRecord } from './task-record'

/**
 * The order takes the same status as the task unless a case sets it apart. Person 7 counts as
 * assigned, and only TASK_OWNER makes the task the user's own.
 */
const standing = (status: string, role: string, task: Partial<TaskRecord> = {}, more: Partial<TaskStanding> = {}) => ({
  taskDetailData: {
    woId: '1',
    woopId: '2',
    woopStatusCode: status,
    woStatusCode: status,
    userRestrict: role,
    woopWorkcenterPeopleId: '7',
    woTypeClosedRules: 'MANUAL',
    ...task,
  },
  woTypeDetail: {},
  operable: true,
  taskCenterIsUser: true,
  taskCenterPeopleIsUser: role === 'TASK_OWNER',
  woCenterPeopleIsUser: false,
  ...more,
})

/**
 * An id of 0 means that nobody is assigned.
 */
const free = { woopWorkcenterPeopleId: '0' }
const travels = { isLeaveSign: true }
const begun = { woopActualStart: '2024/05/06 08:00:00' }

// Large buttons in capitals, grey ones in brackets.
test.each([
  ['APPROVED', 'VIEWER', free, 'CLAIM'],
  ['APPROVED', 'TASK_MGR', free, 'DISPATCH claim'],
  ['APPROVED', 'TASK_OWNER', {}, 'START need-assign otherStatus report'],
  ['APPROVED', 'TASK_OWNER', travels, 'DEPART start need-assign otherStatus report'],
  [
    'APPROVED',
    'TASK_OWNER',
    { ...travels, skdStatusValue: 'FIXED' },
    '(DEPART) (start) need-assign otherStatus report',
  ],
  ['APPROVED', 'TASK_MGR', travels, 'DEPART reassign'],
  ['APPROVED', 'TASK_MGR', { ...begun, ...travels }, 'depart reassign'],
  ['DEPART', 'TASK_OWNER', travels, 'START need-assign otherStatus report'],
  ['INPRG', 'TASK_OWNER', begun, 'COMPLETE need-assign pause otherStatus report'],
  ['INPRG', 'VIEWER', begun, ''],
  ['PAUSE', 'TASK_OWNER', { ...begun, ...travels }, 'START depart need-assign otherStatus report'],
  ['WRD', 'WO_MGR', {}, 'REASSIGN cancel reject'],
  ['PRECANCEL', 'WO_MGR', {}, 'CANCEL reassign'],
  ['COMPLETED', 'WO_MGR', begun, 'CLOSE rework reassign'],
  ['COMPLETED', 'WO_MGR', { multiwoopFlag: true }, 'rework reassign'],
  ['COMPLETED', 'TASK_OWNER', { woTypeClosedRules: 'WORKFLOW' }, 'CLOSE rework otherStatus report'],
  ['REJECTED', 'TASK_OWNER', {}, 'SUBMIT precancel editOrder'],
  ['SUBMITTED', 'WO_MGR', free, ''],
])('%s as %s with %j offers: %s', (status, role, task, offered) => {
  const names = actionsOf(standing(status, role, task)).map(({ name, kind, disabled }) => {
    const shown = kind ? name.toUpperCase() : name
    return disabled ? `(${shown})` : shown
  })
  // Joined in the order offered, so a case also fails when two buttons change places.
  expect(names.join(' ')).toBe(offered)
})

// Without a person at the order a WO_MGR may cancel; with person 9, who is not the user, the same
// role may not.
test.each([
  ['COMPLETED', 'TASK_OWNER', undefined, {}, ['need-assign']],
  ['APPROVED', 'TASK_MGR', undefined, {}, []],
  ['APPROVED', 'TASK_MGR', 'WOOP_OWNER', {}, ['cancel']],
  ['APPROVED', 'TASK_MGR', 'WO_OWNER', {}, ['precancel']],
  ['WPCOND', 'WO_MGR', undefined, {}, ['cancel']],
  ['WPCOND', 'WO_MGR', undefined, { woWorkcenterPeopleId: '9' }, []],
])('%s as %s, cancelled by %s, with %j may become %j', (status, role, cxlByWoowner, task, states) => {
  // Without a value the rules are missing altogether, and a TASK_MGR who is not assigned himself
  // may then neither cancel nor ask for it.
  const more = { maintainReliability: cxlByWoowner ? { cxlByWoowner } : undefined }
  expect(canChangeToOtherStatus(standing(status, role, task, more)).map(({ state }) => state)).toEqual(states)
})

test.each([
  ['claim', standing('WRD', 'TASK_MGR', free), true],
  ['need-assign', standing('COMPLETED', 'TASK_OWNER', { woStatusCode: 'INPRG' }), false],
  ['report', standing('CANCEL', 'TASK_OWNER'), false],
])('The wide page has a rule of its own for %s', (action, task, offered) => {
  // Undefined picks the default table. The two answers must be opposite, so each case proves a
  // real difference.
  const offers = [wideTaskActions, undefined].map((table) =>
    actionsOf(task, false, table).some(({ name }) => name === action),
  )
  expect(offers).toEqual([offered, !offered])
})
