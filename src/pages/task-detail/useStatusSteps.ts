/*
 * Turns what the user does with a task into status changes on the server. Steps check what they
 * need with `passes`, `have` or a question, then send, and then go through `conclude`, which runs
 * the saves that depend on the change and reloads the task. That order matters: `offerStart` reads
 * the status from the reloaded task. Steps for buttons go through `run`, while `explain` and
 * `addLog` only open a dialog and enter `run` when the user saves.
 */
import { told } from '@/core/http'
import { inLanguage, t } from '@/core/labels'
import { packToast } from '@/core/toast'
import { reading, sending } from '@/core/writes'
import type { AttachmentRecord } from '@/domain/capture/attachments'
import { hasId } from '@/domain/ids'
import type { LabourTimes } from '@/domain/on-site/labour'
import { sentSecond } from '@/domain/server-time'
import { givenUpShutdown } from '@/domain/tasks/shutdown-entry'
import { mayStartNow } from '@/domain/tasks/task-actions'
import {
  fileLogsOf,
  taskOperationRequest,
  type Assignee,
  type OperationDetails,
  type TaskOperationType,
} from '@/domain/tasks/task-operation'
import { asksForSignIn } from '@/domain/tasks/task-roles'
import { showModal } from '@/runtime/dialogs'
import { taskDetailService } from '@/services/tasks/task-detail'
import { useStays } from '@/store/on-site/stays'
import type { TaskWork } from './task-work'

/** What the user has to give a reason for, with the title of the question. */
const reasonTitles = {
  'need-assign': 'LBL_WO_BTN_RQST_REARRANGE',
  precancel: 'LBL_WO_BTN_RQST_CANCEL',
  cancel: 'LBL_WO_CONFIRM_CANCEL',
  pause: 'LBL_WO_CONFIRM_LEAVE',
  rework: 'LBL_WO_CONFIRM_REWORK',
  reject: 'LBL_REJECT_ACR',
  wo_reject: 'LBL_WO_CONFIRM_APPROV_REJECT',
  wo_pass: 'LBL_WO_CONFIRM_APPROV_AGREE',
  assign: 'LBL_EXPLAIN_HINT',
}

export type Explained = keyof typeof reasonTitles

/** A save that follows an accepted status change. */
export interface Sequel {
  name: string
  save: () => Promise<unknown>
}

/** Moves a task through its statuses. */
export const useStatusSteps = ({ task, policy, dialog, run, saving, have, passes, ask, tell }: TaskWork) => {
  const saveStay = useStays(task)

  // `details` come last, so they can replace the acting person and the empty list of files.
  const send = (type: TaskOperationType, details: OperationDetails = {}) =>
    task.TASK_OPERATION(
      taskOperationRequest(type, task.taskDetailData, {
        actingPersonId: task.getCenterPeopleIdFromUser,
        files: [],
        ...details,
      }),
    )

  /** The status has changed, whatever becomes of the saves that follow: the page shows it, and names those that failed. */
  const conclude = async (sequels: readonly Sequel[] = []) => {
    const failed: string[] = []
    // One after the other, and a failure is only noted, so the next save still runs. If the first
    // of two fails, the second is still sent, the task is reloaded, and the message lists the
    // first by its error text or else its `name`.
    for (const { name, save } of sequels) await saving(save).catch((failure) => failed.push(told(failure) ?? name))
    await saving(task.reload)
    if (!failed.length) return
    void tell({
      title: inLanguage('任务状态已更新', 'The status has changed'),
      content: inLanguage(`以下内容未能保存：${failed.join('、')}`, `Not saved: ${failed.join(', ')}`),
    })
  }

  // If `send` is refused, the rejection skips `conclude`, and with it the reload.
  const operate = async (type: TaskOperationType) => {
    await saving(() => send(type))
    await conclude()
  }

  // The question isn't awaited, so the step that led here ends before the user answers, and an
  // agreed start begins a `run` of its own.
  const offerStart = () => {
    if (task.taskDetailData.woopStatusCode !== 'APPROVED' || !mayStartNow(task)) return
    if (policy.startOffer === 'prompt') return void dialog('startQuestion')?.openPopup()
    void showModal({
      title: t('LBL_START_WORK_WARNING'),
      cancelText: t('LBL_NOT_START_YET'),
      confirmText: t('LBL_START_IMMEDIATELY'),
    }).then((agreed) => void (agreed && run(start)))
  }

  // Claiming needs the user's person id. Without one the user is told why: a task that names no
  // work centre is reported as faulty, otherwise the message names the centre.
  const claim = async () => {
    const centre = task.taskDetailData.woopWorkcenterName
    if (task.getCenterPeopleIdFromUser) return operate('claim').then(offerStart)
    if (!centre) return packToast({ title: '单据有问题，请联系管理员' })
    await tell({ topicon: 'close-circle', title: '认领失败', content: `当前用户在${centre}下没有查询到人员信息！` })
  }

  const depart = async () => {
    if ((await passes('depart')) && (await ask({ title: '确定出发' }))) await operate('depart')
  }

  // Where a sign-in is asked for, this only opens its dialog and sends no 'start' itself.
  const begin = async () => {
    if (!asksForSignIn(task.taskDetailData)) return operate('start')
    if (await have('taskOperationCondition')) dialog('signIn')?.openSignMainPopup()
  }

  const start = async () => {
    // What is in progress changes on other pages and phones: it is asked for each time.
    const asked = task.refresh('inProgressTasks')
    if (!(await passes('start')) || !(await reading(() => asked))) return
    // The list can hold this task itself. With this one and one other in it, `others` has 1 entry
    // and the dialog opens; with this one alone, work begins.
    const others = task.inProgressTasks.filter(({ woopId }) => woopId !== task.woopId)
    if (others.length) dialog('parallel')?.open(others)
    else await begin()
  }

  const sendExplained = async (
    type: Explained,
    details: { text: string; files: AttachmentRecord[] },
    assignee?: Assignee,
  ) => {
    // Rework has its own service call, with other names for the text and the files; the assignee
    // isn't sent there.
    if (type !== 'rework') return sending(() => send(type, { ...details, assignee }), '状态切换中...')
    const said = { logDescription: details.text, fileLogs: fileLogsOf(details.files) }
    return saving(() =>
      taskDetailService.postReworkWoAction({ woId: task.taskDetailData.woId, woStatus: 'REWORK', ...said }),
    )
  }

  const explain = (type: Explained, assignee?: Assignee) =>
    dialog('reason')?.open({
      title: t(reasonTitles[type]),
      empty: type === 'wo_pass' ? 'allowed' : 'told',
      // The order matters: the linked request is fetched before anything is sent, since the
      // shutdown record uses its `srId`, and the dialog closes only after the server has taken the
      // change. The shutdown is saved as a sequel, so its failure is reported beside a
      // cancellation that stands.
      save: (text, files, close) =>
        run(async () => {
          const record = task.taskDetailData
          const endsRepair = type === 'cancel' && record.isFailureType && hasId(record.woopAssetId)
          if (endsRepair && !(await have('taskConnectSr'))) return
          await sendExplained(type, { text, files }, assignee)
          close()
          const save = () => taskDetailService.saveShutdownRecord(givenUpShutdown(record, task.taskConnectSr[0]?.srId))
          await conclude(endsRepair ? [{ name: t('LBL_SHUTDOWN_DIALOG_TITLE'), save }] : [])
          if (type === 'assign') offerStart()
        }),
    })

  const addLog = () =>
    dialog('reason')?.open({
      title: t('LBL_ADD_WORKLOG'),
      empty: 'disabled',
      save: (text, files, close) =>
        run(() => saving(() => task.CREATE_ONE_LOG(text, files).then(task.GET_TASK_LOGS)).then(close)),
    })

  const submit = async () => {
    await saving(() => taskDetailService.postReworkWoAction({ woId: task.taskDetailData.woId, woStatus: 'SUBMITTED' }))
    await conclude()
  }

  const close = async () => {
    if (!(await passes('close'))) return
    const { woId, woTypeClosedRules } = task.taskDetailData
    const { errorCode, message = '' } = await saving(() => taskDetailService.closeWoOperation({ woId }))
    // The server's message is put to the user as a question. Only a yes sends the call again, with
    // `isIgnoreValidation`; a no ends here, without a reload.
    if (errorCode === '10000') {
      if (!(await ask({ title: `${message}是否关闭工单？` }))) return
      await saving(() => taskDetailService.closeWoOperation({ woId, isIgnoreValidation: true }))
    }
    if (woTypeClosedRules === 'WORKFLOW') {
      void showModal({ title: '已启动工作流审批', content: '请等待审核通过!', showCancel: false })
    }
    await conclude()
  }

  const writeLabour = async () => {
    const signs = task.woTypeDetail.assistWhRule === 'ASSIST_SIGN' && asksForSignIn(task.taskDetailData)
    if (!signs) dialog('labour')?.openPopup()
    else if (await have('taskOperationCondition')) dialog('signIn')?.openSignMainPopup('', true)
  }

  const saveLabour = async ({ startTime, endTime }: LabourTimes) => {
    const { workCenterId, workCenterPeopleId } = task.currentParticipant ?? {}
    const { woId, woopId } = task.taskDetailData
    const entry = { woId, woopId, workCenterId, workCenterPeopleId, startTime: sentSecond(startTime) }
    // A stay without an end leaves the key `endTime` out instead of sending it empty.
    await saving(() => saveStay({ ...entry, ...(endTime && { endTime: sentSecond(endTime) }) }))
    // Closed as soon as the stay is saved, so a refused 'join_start' doesn't leave the form open
    // for a second save.
    dialog('labour')?.closePopup()
    // The stay is on record, also when the server does not take the joining.
    await operate('join_start').catch((failure: unknown) => told(failure) ?? task.reload())
  }

  return {
    send,
    conclude,
    explain,
    addLog,
    take: (type: TaskOperationType) => run(() => operate(type)),
    claim: () => run(claim),
    depart: () => run(depart),
    start: () => void run(start),
    // Skips the check and the list of `start`, for a user who goes on in spite of other tasks in
    // progress.
    startAnyway: () => run(begin),
    dispatch: () => run(async () => (await have('defaultRuleCenterList')) && dialog('people')?.openMainPopup()),
    submit: () => run(submit),
    close: () => run(close),
    writeLabour: () => run(writeLabour),
    saveLabourRecode: (times: LabourTimes) => run(() => saveLabour(times)),
  }
}

export type StatusSteps = ReturnType<typeof useStatusSteps>
