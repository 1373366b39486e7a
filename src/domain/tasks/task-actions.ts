/*
 * Decides what a user may do with a task from its status, the status of its order, the user's role
 * and who is assigned. A standing is first turned into a situation with ready answers; the rules
 * of the action table read that, and actionsOf hands both to offeredActions. The same situation
 * feeds the list of further statuses and the question whether a start is possible at once. The
 * wide page takes the same table with a few rules replaced.
 */
import { offeredActions, type Action } from '../action-table'
import { hasId } from '../ids'
import type { Text } from '../texts'
import type { RelatedType, TaskRecord, WoType } from './task-record'

/** What decides about a task's actions. */
export interface TaskStanding {
  taskDetailData: TaskRecord
  woTypeDetail: WoType
  /**
   * False leaves actionsOf empty and mayStartNow false; canChangeToOtherStatus does not look at
   * it.
   */
  operable: boolean
  taskCenterIsUser: boolean
  /**
   * Becomes `mine`, on which starting and completing depend, whatever the role is.
   */
  taskCenterPeopleIsUser: boolean
  woCenterPeopleIsUser: boolean
  maintainReliability?: { cxlByWoowner?: Text }
  currentParticipant?: object
}

/** Nobody sets out, starts or completes before the plan is released. */
export const isOnHold = (task: TaskRecord) => task.skdStatusValue === 'PENDING' || task.skdStatusValue === 'FIXED'

/** What may follow from a work order of a type: requests, work orders, both, or nothing. */
export const createConnectOrderType = (related: readonly RelatedType[]) => {
  // REWORK entries do not count: a type that is related only by rework gives NONE.
  const has = (orderType: string) => related.some((entry) => entry.type !== 'REWORK' && entry.orderType === orderType)
  if (has('tova_servicerequesttypes')) return has('tova_workordertypes') ? 'SRWO' : 'SR'
  return has('tova_workordertypes') ? 'WO' : 'NONE'
}

/**
 * A missing code matches none of the listed ones, so a rule of the form "not one of these" passes
 * for it.
 */
const among =
  (code: Text | undefined) =>
  (...codes: string[]) =>
    codes.includes(code ?? '')

const situationOf = (standing: TaskStanding, busy = false) => {
  const { taskDetailData: task, woTypeDetail: type, maintainReliability: rules } = standing
  const role = among(task.userRestrict)
  // Only this value lets a TASK_MGR cancel outright. Under other rules that role may ask for it,
  // and without any rules only if the task is the user's own.
  const ownersCancel = rules?.cxlByWoowner === 'WOOP_OWNER'
  return {
    ...standing,
    task,
    type,
    busy,
    role,
    is: among(task.woopStatusCode),
    orderIs: among(task.woStatusCode),
    manager: role('TASK_MGR', 'WO_MGR'),
    mayCancel: role('WO_MGR') || (role('TASK_MGR') && ownersCancel),
    asksToCancel:
      role('TASK_OWNER') || (role('TASK_MGR') && (standing.taskCenterPeopleIsUser || (!!rules && !ownersCancel))),
    mine: standing.taskCenterPeopleIsUser,
    staffed: hasId(task.woopWorkcenterPeopleId),
    started: !!task.woopActualStart,
    onHold: isOnHold(task),
    related: createConnectOrderType(type.woTypeRelated ?? []),
  }
}

export type Situation = ReturnType<typeof situationOf>

/**
 * PRECANCEL, WRD, SUBMITTED and DRAFT are not in here; a rule that must shut them out names them
 * besides.
 */
const ended = ['CANCEL', 'COMPLETED', 'REJECTED', 'PRECLOSED', 'CLOSED', 'UNABLE']

/**
 * Feeds both the list and the otherStatus button, so the two cannot disagree. Cancelling also
 * needs the user to be the order's person, or the order to have none. For a COMPLETED task both
 * cancelling entries are shut, and a TASK_OWNER is left with need-assign alone.
 */
const otherStatuses = (now: Situation) => {
  const { is, role, task } = now
  const settled = is(...ended, 'DRAFT', 'PRECANCEL', 'WRD')
  const answersForOrder = now.woCenterPeopleIsUser || !hasId(task.woWorkcenterPeopleId)
  const entries = [
    { state: 'need-assign', label: 'LBL_WO_WRD', open: role('TASK_OWNER') && is('COMPLETED', 'PRECLOSED') },
    { state: 'precancel', label: 'LBL_WO_PRECANCEL', open: !settled && !is('WPCOND') && now.asksToCancel },
    { state: 'cancel', label: 'LBL_SR_CANCELED', open: !settled && answersForOrder && now.mayCancel },
  ] as const
  return entries.filter(({ open }) => open).map(({ state, label }) => ({ state, label }))
}

/** The changes that the list of further statuses offers. */
export const canChangeToOtherStatus = (standing: TaskStanding) => otherStatuses(situationOf(standing))

const free = ({ is, staffed }: Situation) => !staffed && !is(...ended, 'SUBMITTED', 'DRAFT', 'WRD', 'PRECANCEL')
/**
 * Says nothing of a hold: a task on hold keeps its start button, which is only disabled.
 */
const workable = ({ is, mine }: Situation) => mine && !is(...ended, 'INPRG', 'SUBMITTED')
/**
 * A task that has begun gets the back-to-work entry instead.
 */
const startable = (now: Situation) => workable(now) && !now.started
/** Setting out comes first, and the start steps back. */
const travelsFirst = ({ task, is }: Situation) => !!task.isLeaveSign && is('APPROVED')
/**
 * A manager may set out too, but not for a task that nobody is assigned to.
 */
const departs = (now: Situation) => travelsFirst(now) && !now.started && now.staffed && (now.mine || now.manager)

const mayReport = ({ is, mine }: Situation) =>
  mine && !is('DRAFT', 'CLOSED', 'ERROR', 'UNABLE', 'REJECTED', 'SUBMITTED', 'PRECLOSED')

const onHold = (now: Situation) => now.onHold
/**
 * Busy comes from the caller of actionsOf and disables only the large start buttons.
 */
const onHoldOrBusy = (now: Situation) => now.onHold || now.busy

/**
 * These are the shared parts of actions that stand in the table more than once; each entry adds
 * its own rule and, for a large button, its kind.
 */
const claim = { name: 'claim', text: 'LBL_SR_BTN_SELF_DISPATCH', icon: 'icon-tray-arrow-down' } as const
const depart = { name: 'depart', text: 'LBL_WO_BTN_TRAVEL', icon: 'icon-navigation', disabled: onHold } as const
const start = { name: 'start', text: 'LBL_WO_BTN_START', icon: 'icon-play' } as const
const cancel = { name: 'cancel', text: 'LBL_CANCEL', icon: 'icon-close-thick' } as const
const reassign = { name: 'reassign', text: 'LBL_WO_BTN_REARRANGE', icon: 'icon-account-clock' } as const

export type TaskActionName =
  | 'claim'
  | 'dispatch'
  | 'depart'
  | 'start'
  | 'complete'
  | 'cancel'
  | 'reassign'
  | 'close'
  | 'submit'
  | 'writeLabour'
  | 'rework'
  | 'precancel'
  | 'editOrder'
  | 'need-assign'
  | 'pause'
  | 'reject'
  | 'otherStatus'
  | 'report'
  | 'createRelated'
  | 'outsource'

export type TaskAction = Action<Situation, TaskActionName>

/**
 * Entries with a kind are the large buttons, those without are the small ones. Entries of one name
 * have rules that exclude each other, so a name is offered at most once; a change to one rule has
 * to keep that. With isLeaveSign, an APPROVED task of the user's own has a large depart and a
 * small start; without it, the start is large.
 */
export const taskActions: readonly TaskAction[] = [
  { ...claim, kind: 'secondary', shown: (now) => free(now) && !now.manager && now.taskCenterIsUser },
  {
    name: 'dispatch',
    text: 'LBL_SR_BTN_DISPATCH',
    icon: 'icon-account-arrow-up',
    kind: 'secondary',
    shown: ({ is, manager, staffed }) => is('APPROVED', 'WSCH') && manager && !staffed,
  },
  { ...depart, kind: 'primary', shown: departs },
  { ...start, kind: 'primary', disabled: onHoldOrBusy, shown: (now) => startable(now) && !travelsFirst(now) },
  {
    ...start,
    text: 'LBL_WO_BTN_BACKTOWORK',
    kind: 'primary',
    disabled: onHoldOrBusy,
    // A paused task with a recorded start comes here. Setting out again is then left to the small
    // depart button.
    shown: (now) => workable(now) && now.started,
  },
  {
    name: 'complete',
    text: 'LBL_WO_BTN_COMPLETION',
    icon: 'icon-check-bold',
    kind: 'secondary',
    disabled: onHold,
    shown: ({ is, mine }) => is('INPRG') && mine,
  },
  { ...cancel, kind: 'secondary', shown: ({ is, mayCancel }) => is('PRECANCEL') && mayCancel },
  { ...reassign, kind: 'secondary', shown: ({ is, manager }) => is('WRD') && manager },
  {
    name: 'close',
    text: 'LBL_WO_BTN_CLOSE',
    icon: 'icon-marker-check',
    kind: 'primary',
    // Goes by the order's status, not the task's. MANUAL leaves closing to the WO_MGR; under other
    // rules everyone but a VIEWER may close.
    shown: ({ is, orderIs, role, task }) =>
      !is('SUBMITTED') &&
      orderIs('COMPLETED', 'PRECLOSE') &&
      !task.multiwoopFlag &&
      (task.woTypeClosedRules === 'MANUAL' ? role('WO_MGR') : !role('VIEWER')),
  },
  { name: 'submit', text: 'LBL_SUBMIT', kind: 'primary', shown: ({ orderIs }) => orderIs('REJECTED') },
  {
    name: 'writeLabour',
    text: '填写工时投入',
    kind: 'secondary',
    bold: true,
    shown: ({ is, type, currentParticipant }) =>
      is('INPRG') && among(type.assistWhRule)('ASSIST_SIGN', 'ASSIST') && currentParticipant,
  },

  {
    ...depart,
    // Takes up what the large button leaves out: a TASK_OWNER during a pause, and a manager with
    // somebody else's task that is paused or has already begun.
    shown: (now) =>
      now.task.isLeaveSign &&
      now.staffed &&
      !departs(now) &&
      ((now.is('PAUSE') && now.role('TASK_OWNER')) || (now.is('APPROVED', 'PAUSE') && now.manager && !now.mine)),
  },
  { ...start, disabled: onHold, shown: (now) => startable(now) && travelsFirst(now) },
  { ...claim, shown: (now) => free(now) && now.manager },
  {
    name: 'rework',
    text: 'LBL_WO_BTN_REWORK',
    icon: 'icon-restart',
    shown: ({ is, role }) => is('COMPLETED') && !role('VIEWER'),
  },
  {
    name: 'precancel',
    text: 'LBL_WO_BTN_RQST_CANCEL',
    // The list of further statuses does not offer precancel in these three states, so it has a
    // button here.
    shown: ({ is, role }) => is('REJECTED', 'WPCOND', 'WRD') && role('TASK_OWNER'),
  },
  { ...cancel, shown: ({ is, mayCancel }) => is('WRD', 'REJECTED') && mayCancel },
  {
    name: 'editOrder',
    text: 'LBL_WO_BTN_EDIT',
    icon: 'icon-file-document-edit',
    shown: ({ orderIs, role }) => orderIs('REJECTED') && !role('VIEWER'),
  },
  {
    name: 'need-assign',
    text: 'LBL_WO_BTN_RQST_REARRANGE',
    icon: 'icon-human-greeting',
    // Looks at the order: a COMPLETED task in an order that is still INPRG keeps this button.
    shown: ({ orderIs, role }) => !orderIs(...ended, 'SUBMITTED', 'DRAFT', 'WRD', 'WSCH') && role('TASK_OWNER'),
  },
  {
    ...reassign,
    // An APPROVED task without a person is dispatched rather than reassigned, and WRD belongs to
    // the large button.
    shown: ({ is, manager, staffed, mine }) =>
      (is('WSCH') && mine) ||
      (manager &&
        !is('SUBMITTED', 'DRAFT', 'REJECTED', 'CANCEL', 'CLOSED', 'UNABLE', 'INPRG', 'WRD', 'PRECLOSED') &&
        (staffed || !is('APPROVED'))),
  },
  {
    name: 'pause',
    text: 'LBL_WO_BTN_LEAVE',
    icon: 'icon-pause',
    shown: ({ is, mine, manager }) => is('INPRG') && (mine || manager),
  },
  {
    name: 'reject',
    text: 'LBL_WO_BTN_KEEP_ARRANGEMENT',
    icon: 'icon-hand-back-left',
    shown: ({ is, manager }) => is('WRD') && manager,
  },
  {
    name: 'otherStatus',
    text: 'LBL_SR_BTN_OTHER_STATUS',
    icon: 'icon-dots-vertical',
    // A count of 0 hides the button, so it never opens an empty list.
    shown: (now) => !now.is('SUBMITTED') && otherStatuses(now).length,
  },
  {
    name: 'report',
    text: 'LBL_WO_BTN_DECLARE',
    icon: 'icon-note-plus',
    shown: mayReport,
  },
  {
    name: 'createRelated',
    text: ({ related }) =>
      related === 'SRWO'
        ? ['LBL_WO_CREATE_RELATED_DOC']
        : ['LBL_WO_BTN_ADD_RELATED', related === 'SR' ? 'LBL_SR' : 'LBL_WO'],
    icon: 'icon-clipboard-edit',
    shown: ({ is, orderIs, role, manager, related }) =>
      related !== 'NONE' &&
      !is('SUBMITTED') &&
      !orderIs('DRAFT', 'REJECTED', 'CLOSED', 'CANCEL', 'UNABLE') &&
      (manager || role('TASK_OWNER')),
  },
  {
    name: 'outsource',
    text: '创建委外申请',
    shown: ({ is, type }) => type.outsourceFlag && !is('INPRG', 'CANCEL', 'CLOSED', 'COMPLETED'),
  },
]

const wideRules: Partial<Record<TaskActionName, TaskAction['shown']>> = {
  // Unlike `free` this lets WRD pass, so a manager can claim an unassigned task in that state.
  claim: ({ is, staffed, manager }) => manager && !staffed && !is(...ended, 'SUBMITTED', 'DRAFT', 'PRECANCEL'),
  'need-assign': ({ is, orderIs, role }) =>
    !is(...ended, 'SUBMITTED', 'DRAFT', 'WRD') && !orderIs('WSCH') && role('TASK_OWNER'),
  // A cancelled task still takes reports by the common rule, but not here.
  report: (now) => mayReport(now) && !now.is('CANCEL'),
}

/** On the wide page three of the small buttons have rules of their own. */
export const wideTaskActions: readonly TaskAction[] = taskActions.map((action) => ({
  ...action,
  shown: (!action.kind && wideRules[action.name]) || action.shown,
}))

/** What the user may do with a task now; nothing where it may only be looked at. */
export const actionsOf = (standing: TaskStanding, busy = false, table = taskActions) =>
  standing.operable ? offeredActions(situationOf(standing, busy), table) : []

/** The user could begin the task at once, and may be asked to. */
export const mayStartNow = (standing: TaskStanding) => {
  // Holds also where setting out comes first, since the small start button is offered then too.
  const now = situationOf(standing)
  return standing.operable && startable(now) && !now.onHold
}
