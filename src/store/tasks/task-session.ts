import { computed, inject, provide, reactive, shallowRef, toRefs, watch, type InjectionKey } from 'vue'
import { languageTransform, multilingual, t } from '@/core/labels'
import { session as login } from '@/core/session'
import type { AttachmentRecord } from '@/domain/capture/attachments'
import { fieldsOfRecord, stageOfTask, withDescription } from '@/domain/configured-fields'
import { stepsLocked, type TaskStep } from '@/domain/on-site/conditions'
import { manualLog, tellsStep, type TaskOperationRequest } from '@/domain/tasks/task-operation'
import type { TaskRecord } from '@/domain/tasks/task-record'
import {
  allowsChanges,
  checksCompleted,
  participantOf,
  plannedDuration,
  rolesOf,
  signMethodsOf,
} from '@/domain/tasks/task-roles'
import { startsOf, workLogsOf } from '@/domain/tasks/work-logs'
import { onDoubt, pages, usePage, type Page } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { taskDetailService } from '@/services/tasks/task-detail'
import { createEvidence } from '../evidence'
import { createRecordSession } from '../record-session'
import { rows, type TaskContext } from './parts/part'
import { serverSource, storedWoType, type TaskPartKey, type TaskSource, type TaskValues } from './task-source'

/** What an opener may ask of a task's page. */
export interface TaskOpening {
  readOnly?: boolean
  autoStart?: boolean
}

const noTask: TaskRecord = { woopId: '', woId: '', woopStatusCode: '' }

const times = ['woopSchedualedStart', 'woopSchedualedFinish', 'woopActualStart', 'woopActualFinish'] as const

/** The field "description" is the work order's, and is saved there: it never holds the task's own text. */
const held = (task: TaskRecord): TaskRecord => ({
  ...task,
  ...Object.fromEntries(times.map((time) => [time, task[time]?.replaceAll('-', '/')])),
  description: task.woDescription,
})

/** One open task with all that is loaded around it, as one reactive object. */
export const createTaskSession = (source: TaskSource = serverSource) => {
  const read = (id: string) => source.read(id).then((record) => record && held(record))
  const session = createRecordSession<TaskRecord, TaskValues, TaskContext>({
    read,
    context: (task): TaskContext => ({
      task,
      woId: task.woId,
      woopId: task.woopId,
      type: type.value,
      tabs: tabConfig.value,
    }),
    parts: source.parts,
  })
  const { values } = session
  const refresher =
    (...keys: TaskPartKey[]) =>
    () =>
      session.refresh(...keys)

  const task = computed(() => session.record.value ?? noTask)
  const typeId = computed(() => task.value.woTypeId)
  const type = computed(() => storedWoType(typeId.value))
  const tabConfig = computed(() => type.value.tabConfig ?? {})
  const places = computed(() => login.user()?.workcenters ?? [])
  const roles = computed(() => rolesOf(task.value, places.value))
  const taskWorkLogs = computed(() => workLogsOf(values.logs, task.value, languageTransform))

  const opening = shallowRef<TaskOpening>({})
  const operable = computed(() => !!session.record.value && !opening.value.readOnly && source.operable(task.value))
  const autoStartWorkFlag = shallowRef(false)
  /** Checks were saved: the task's page offers to complete the task when it shows again. */
  const signTaskCompletedFlag = shallowRef(false)

  // Ticks of steps lie on the phone until the completion has sent them. Another page of the task may have changed them
  // by the time the steps are read again.
  const ticksKey = () => `step_ticks_${login.user()?.id}/${session.id.value}`
  const ticks = shallowRef<Record<string, TaskStep['acValue'] | undefined>>({})
  watch(
    () => values.steps,
    () => (ticks.value = storage.get<typeof ticks.value>(ticksKey()) ?? {}),
    { flush: 'sync' },
  )
  const taskStepList = computed(() =>
    stepsLocked(task.value.woopStatusCode)
      ? values.steps
      : values.steps.map((step) => ({ ...step, acValue: ticks.value[step.id] ?? step.acValue })),
  )

  const stepWithProof = createEvidence(
    () => (session.states.logs === 'ready' ? values.logs : undefined),
    () => rows(taskDetailService.getTaskLogs(undefined, session.id.value)),
    ({ id }) => id,
  )

  const fieldsOf = (record: TaskRecord) =>
    fieldsOfRecord(
      record,
      withDescription(values.fieldTemplate, t('LBL_DESCRIPTION')),
      stageOfTask(record.woopStatusCode),
      values.extContractFields,
    )

  return reactive({
    ...toRefs(values),
    woopId: session.id,
    state: session.state,
    states: session.states,
    unread: session.unread,
    unreadParts: session.unreadParts,
    taskDetailData: task,
    woTypeDetail: type,
    tabConfig,
    woTypeRelated: computed(() => type.value.woTypeRelated ?? []),
    currentUserInfo: computed(() => login.user()),
    operable,
    autoStartWorkFlag,
    signTaskCompletedFlag,

    taskWorkLogs,
    taskStepList,
    acceptanceData: computed(() => values.appraisals.acceptanceData),
    serviceEvaData: computed(() =>
      values.appraisals.serviceEvaData.toSorted((one, other) => Number(one.seqGroup) - Number(other.seqGroup)),
    ),
    taskCostList: computed(() => values.costs.taskCostList),
    woopMaterialSum: computed(() => values.costs.woopMaterialSum),
    woSubCost: computed(() => values.costs.woSubCost),
    extendedFields: computed(() => fieldsOf(task.value)),
    headerTags: computed(() => [
      ...(task.value.multiwoopFlag ? ['多任务工单'] : []),
      ...(task.value.offlineStatus === 'OFFLINE' && !source.operable(task.value) ? ['离线中'] : []),
      ...(values.logs.some(({ targetStatusCode }) => targetStatusCode === 'REWORK') ? ['存在返工'] : []),
    ]),

    taskCenterIsUser: computed(() => roles.value.taskCenterIsUser),
    taskCenterPeopleIsUser: computed(() => roles.value.taskCenterPeopleIsUser),
    woCenterPeopleIsUser: computed(() => roles.value.woCenterPeopleIsUser),
    getCenterPeopleIdFromUser: computed(() => roles.value.getCenterPeopleIdFromUser),
    currentParticipant: computed(() => participantOf(places.value, values.taskLabourTotal, values.taskLabourList)),
    allButtonShow: computed(() => allowsChanges(task.value, operable.value)),
    judgeCheckCompleted: computed(() => checksCompleted(task.value, values.taskCheckList)),
    getDuration: computed(() => plannedDuration(task.value)),
    signMethods: computed(() => signMethodsOf(task.value)),
    viewSignIn: computed(
      () =>
        task.value.woSign !== 'NO_REQUIRED' &&
        startsOf(values.logs).some(({ originalStatusCode }) => originalStatusCode !== 'INPRG'),
    ),

    /** Turns to another task; `DATA_INIT` reads it. */
    UPDATE_WOOP_ID(woopId: string, asked: TaskOpening = {}) {
      session.open(woopId)
      opening.value = asked
      autoStartWorkFlag.value = !!asked.autoStart
      signTaskCompletedFlag.value = false
    },
    UPDATE_AUTO_START_WORK: (on: boolean) => void (autoStartWorkFlag.value = on),
    UPDATE_COMPLETED_FLAG: (on: boolean) => void (signTaskCompletedFlag.value = on),
    CHANGE_TASK_STEP({ id, acValue }: TaskStep) {
      const tick = acValue === 'YES' ? 'NO' : 'YES'
      // A step that stands again as it was read is left to the server: the start may turn it.
      const asRead = values.steps.some((step) => step.id === id && step.acValue === tick)
      ticks.value = { ...ticks.value, [id]: asRead ? undefined : tick }
      void storage.set(ticksKey(), ticks.value)
    },
    /** The server has taken these steps. */
    TASK_STEPS_SAVED(steps: readonly TaskStep[]) {
      void storage.remove(ticksKey())
      values.steps = [...steps]
    },

    /** The configured fields as they are stored now; the session stays as it is. */
    async readFieldsNow() {
      const now = await read(session.id.value)
      return now && fieldsOf(now)
    },
    ready: session.ready,
    refresh: session.refresh,
    reload: session.reload,
    DATA_INIT: session.load,
    REFRESH_TASK_DATA: session.refreshRecord,
    GET_TASK_LOGS: refresher('logs'),
    REFRESH_ASSET_LOC_GROUPS_DATA: refresher('assetLocGroupsDetail'),
    REFRESH_TASK_CHECK: refresher('taskCheckList'),
    REFRESH_TASK_LABOUR: refresher('taskLabourList'),
    REFRESH_TASK_MALFUNCTION: refresher('taskMalfunction'),
    REFRESH_TASK_MATERIAL: refresher('taskMaterialData'),

    /**
     * Writes reject when they are refused, and reload nothing. A step without an answer counts as taken where the log
     * tells so.
     */
    TASK_OPERATION: (request: TaskOperationRequest) =>
      request.woopData.id === session.id.value
        ? stepWithProof(
            (log) => tellsStep(log, request, multilingual(login.user()?.name)),
            (proof) => source.taskOperation(request, proof),
          )
        : source.taskOperation(request),
    CREATE_ONE_LOG: (text: string, files?: readonly AttachmentRecord[], title = t('LBL_ADD_WORKLOG')) =>
      source.saveLog(manualLog(task.value, { userId: login.user()?.id, title, text, files })),
  })
}

export type TaskSession = ReturnType<typeof createTaskSession>

const sessionKey: InjectionKey<TaskSession> = Symbol('task')
const sessionOfPage = new WeakMap<Page, TaskSession>()

/** Hands a session to the panels of this page, and to the pages that it opens. */
export const provideTaskSession = (task: TaskSession) => {
  provide(sessionKey, task)
  sessionOfPage.set(usePage(), task)
  return task
}

/** The task of the page that the calling component stands on. */
export const useTaskSession = () => {
  const task = inject(sessionKey)
  if (!task) throw new Error('This component stands on no page of a task')
  return task
}

/** For a page that works on a task: the session of the page below, or a new one for the `woopId` of its query. */
export const useOpenerTask = (source?: TaskSource) => {
  const page = usePage()
  const { woopId } = page.query
  const below = pages
    .slice(0, pages.indexOf(page))
    .map((each) => sessionOfPage.get(each))
    .findLast(Boolean)
  if (below && (!woopId || below.woopId === woopId)) {
    onDoubt(below.DATA_INIT)
    return provideTaskSession(below)
  }

  const task = createTaskSession(source)
  task.UPDATE_WOOP_ID(woopId ?? '')
  void task.DATA_INIT()
  return provideTaskSession(task)
}
