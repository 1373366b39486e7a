/*
 * Sends the changes of a task's status and the saves that must follow them. Task operations go
 * through `send`, which keeps a step in `open` when its answer is missing; `advance` then closes
 * the dialog and hands the sequels to `conclude`. That saves them one by one, reloads the task and
 * offers to repeat what failed. Steps that need a reason, a signature or times end by opening a
 * dialog, which comes back later with a call of its own. A watcher picks up a step that turns out
 * to have been accepted.
 */
import { shallowRef, watch } from 'vue'
import { told } from '@/core/http'
import { inLanguage, t } from '@/core/labels'
import { Unsettled } from '@/core/saves'
import { packToast } from '@/core/toast'
import { createSteps, reading, sending } from '@/core/writes'
import { hasId } from '@/domain/ids'
import type { LabourTimes } from '@/domain/on-site/labour'
import { sentSecond } from '@/domain/server-time'
import { givenUpShutdown } from '@/domain/tasks/shutdown-entry'
import { mayStartNow } from '@/domain/tasks/task-actions'
import {
  fileLogsOf,
  outcomes,
  taskOperationRequest,
  type Assignee,
  type OperationDetails,
  type TaskOperationType,
} from '@/domain/tasks/task-operation'
import { asksForSignIn } from '@/domain/tasks/task-roles'
import type { Text } from '@/domain/texts'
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

/** A save that follows an accepted one. */
export interface Sequel {
  /**
   * Shown to the user in the list of what did not go through.
   */
  name: string
  save: () => Promise<unknown>
}

interface Step {
  type: TaskOperationType
  details?: OperationDetails
  /** Ends the dialog that has asked for the step. */
  close?: () => void
  sequels?: readonly Sequel[]
  /**
   * Shown while the step is being sent; without it `moving` uses its own default.
   */
  text?: string
}

/** Moves a task through its statuses. */
export const useStatusSteps = ({ task, policy, dialog, busy, run, saving, have, passes, ask, tell }: TaskWork) => {
  const saveStay = useStays(task)

  /** The saves that follow an accepted one. The page shows what that has changed, whatever becomes of them. */
  const conclude = async (sequels: readonly Sequel[] = []) => {
    const refused: Sequel[] = []
    const unanswered: Sequel[] = []
    // One after the other, in the given order. A failure is told and set aside instead of thrown,
    // so the later saves are still sent.
    for (const sequel of sequels) {
      await saving(sequel.save).catch((failure: unknown) => {
        told(failure)
        const which = failure instanceof Unsettled ? unanswered : refused
        which.push(sequel)
      })
    }
    // The reload comes before the question, so the page already shows the new status while the
    // user decides.
    await saving(task.reload)
    if (refused.length || unanswered.length) await offer(refused, unanswered)
  }

  // Names what failed and repeats only that. If one of three sequels was refused and one got no
  // answer, these two are listed and sent again, and the third is left alone.
  const offer = async (refused: readonly Sequel[], unanswered: readonly Sequel[] = []) => {
    const listed = (sequels: readonly Sequel[]) => sequels.map(({ name }) => name).join(inLanguage('、', ', '))
    const again = await ask({
      title: inLanguage('只完成了一部分', 'Only a part went through'),
      content: [
        refused.length && inLanguage(`以下内容未能保存：${listed(refused)}`, `Not saved: ${listed(refused)}`),
        unanswered.length &&
          inLanguage(`以下内容未能确认：${listed(unanswered)}`, `Not confirmed: ${listed(unanswered)}`),
      ]
        .filter(Boolean)
        .join('\n'),
      confirmText: inLanguage('再次提交', 'Send again'),
    })
    // This goes round until everything is accepted or the user declines.
    if (again) await conclude([...refused, ...unanswered])
  }

  /** The last step, if its answer is missing, and the status that it set out from. */
  const open = shallowRef<Step & { from: Text }>()

  /** What was refused may have met a task that somebody else has changed. */
  const moving = <Answer>(work: () => Promise<Answer>, text = t('LBL_SAVING')) =>
    sending(work, text).catch((failure: unknown) => {
      // Not awaited: the failure goes on to the caller at once, which stops the rest of its step.
      if (!(failure instanceof Unsettled)) void task.reload()
      throw failure
    })

  const send = async (step: Step) => {
    const { type, details, text } = step
    // A repeat of the step whose answer is missing names the status that it first set out from,
    // even if a reload has since shown another one.
    const from = open.value?.type === type ? open.value.from : task.taskDetailData.woopStatusCode
    const request = taskOperationRequest(
      type,
      { ...task.taskDetailData, woopStatusCode: from },
      { actingPersonId: task.getCenterPeopleIdFromUser, files: [], ...details },
    )
    await moving(() => task.TASK_OPERATION(request), text).catch((failure: unknown) => {
      // Only a missing answer is remembered. A plain refusal also clears a step that was kept
      // before.
      open.value = failure instanceof Unsettled ? { ...step, from } : undefined
      throw failure
    })
    open.value = undefined
  }

  const advance = async (step: Step) => {
    // A failure throws here, so the dialog stays open with what was typed, and no sequel goes out
    // for a step that was not accepted.
    await send(step)
    step.close?.()
    await conclude(step.sequels)
  }
  const operate = (type: TaskOperationType) => advance({ type })

  // The server had taken it after all, and what follows it was never sent.
  watch(
    () =>
      !busy.value && !!open.value?.sequels?.length && task.taskDetailData.woopStatusCode === outcomes[open.value.type],
    (isDue) =>
      isDue &&
      run(() => {
        // The step is taken out before it is cleared. Without the clearing the condition would
        // hold again once this run is over, and the same sequels would be offered twice.
        const { close, sequels = [] } = open.value!
        open.value = undefined
        close?.()
        // `offer` and not `conclude`: the user is asked before these saves are sent.
        return offer(sequels)
      }),
  )

  const offerStart = () => {
    // The callers have waited for the reload in `conclude`, so this tests the status after the
    // claim or the assignment.
    if (task.taskDetailData.woopStatusCode !== 'APPROVED' || !mayStartNow(task)) return
    if (policy.startOffer === 'prompt') return void dialog('startQuestion')?.openPopup()
    // The question is not awaited. The claim's run can end meanwhile, and the start gets a run of
    // its own.
    void showModal({
      title: t('LBL_START_WORK_WARNING'),
      cancelText: t('LBL_NOT_START_YET'),
      confirmText: t('LBL_START_IMMEDIATELY'),
    }).then((agreed) => void (agreed && run(start)))
  }

  const claim = async () => {
    const centre = task.taskDetailData.woopWorkcenterName
    // Without a person for the user nothing is sent. The message then depends on whether the
    // record names a work centre at all.
    if (task.getCenterPeopleIdFromUser) return operate('claim').then(offerStart)
    if (!centre) return packToast({ title: '单据有问题，请联系管理员' })
    await tell({ topicon: 'close-circle', title: '认领失败', content: `当前用户在${centre}下没有查询到人员信息！` })
  }

  const depart = async () => {
    if ((await passes('depart')) && (await ask({ title: '确定出发' }))) await operate('depart')
  }

  const begin = async () => {
    // Where signing in is asked for, no start is sent from here; this only opens the dialog, once
    // its conditions are loaded.
    if (!asksForSignIn(task.taskDetailData)) return operate('start')
    if (await have('taskOperationCondition')) dialog('signIn')?.openSignMainPopup()
  }

  const start = async () => {
    // What is in progress changes on other pages and phones: it is asked for each time.
    const asked = task.refresh('inProgressTasks')
    // The list of running tasks was requested before the checks began, so both load side by side.
    // A failed check returns without waiting for the list.
    if (!(await passes('start')) || !(await reading(() => asked))) return
    // The task itself does not count. With tasks 7 and 9 in progress, starting 9 asks about 7
    // only.
    const others = task.inProgressTasks.filter(({ woopId }) => woopId !== task.woopId)
    if (others.length) dialog('parallel')?.open(others)
    else await begin()
  }

  const explain = (type: Explained, assignee?: Assignee) =>
    dialog('reason')?.open({
      title: t(reasonTitles[type]),
      empty: type === 'wo_pass' ? 'allowed' : 'told',
      // The dialog hands over its own `close`, which is called only after the server has accepted,
      // so a refusal keeps the text and the files.
      save: (text, files, close) =>
        run(async () => {
          const record = task.taskDetailData
          // Rework is posted for the whole work order and not as a task operation, so it returns
          // before `advance` and leaves `open` untouched.
          if (type === 'rework') {
            const said = { logDescription: text, fileLogs: fileLogsOf(files) }
            await moving(() => taskDetailService.postReworkWoAction({ woId: record.woId, woStatus: 'REWORK', ...said }))
            close()
            return conclude()
          }
          // Only the cancelling of a failure task that has an asset also writes a downtime record.
          const endsRepair = type === 'cancel' && record.isFailureType && hasId(record.woopAssetId)
          if (endsRepair && !(await have('taskConnectSr'))) return
          // Undefined if no request is linked; the downtime is then not read anew.
          const srId = endsRepair ? task.taskConnectSr[0]?.srId : undefined
          // Somebody else may have recorded a downtime meanwhile.
          if (srId && !record.woNeedShut && !(await reading(() => task.refresh('shutdownDate')))) return
          // Built before the task is cancelled, from the record as it stands now. The save runs
          // after the cancelling, and a repeat sends this same record.
          const shutdown = givenUpShutdown(record, task.shutdownDate, srId)
          const save = () => taskDetailService.saveShutdownRecord(shutdown)
          const sequels = endsRepair ? [{ name: t('LBL_SHUTDOWN_DIALOG_TITLE'), save }] : []
          await advance({ type, details: { text, files, assignee }, close, sequels, text: '状态切换中...' })
          if (type === 'assign') offerStart()
        }),
    })

  const addLog = () =>
    dialog('reason')?.open({
      title: t('LBL_ADD_WORKLOG'),
      empty: 'disabled',
      save: (text, files, close) =>
        run(async () => {
          await saving(() => task.CREATE_ONE_LOG(text, files))
          close()
          // A log changes no status, so only the logs are read again.
          await task.GET_TASK_LOGS()
        }),
    })

  const submit = async () => {
    await moving(() => taskDetailService.postReworkWoAction({ woId: task.taskDetailData.woId, woStatus: 'SUBMITTED' }))
    await conclude()
  }

  const close = async () => {
    if (!(await passes('close'))) return
    const { woId, woTypeClosedRules } = task.taskDetailData
    const { errorCode, message = '' } = await moving(() => taskDetailService.closeWoOperation({ woId }))
    // This code comes as an answer and not as a failure. Its message becomes part of the question,
    // and only a yes sends the request again, this time past the validation. A no ends here
    // without a reload.
    if (errorCode === '10000') {
      if (!(await ask({ title: `${message}是否关闭工单？` }))) return
      await moving(() => taskDetailService.closeWoOperation({ woId, isIgnoreValidation: true }))
    }
    if (woTypeClosedRules === 'WORKFLOW') {
      // Not awaited, so the task is reloaded behind the message.
      void showModal({ title: '已启动工作流审批', content: '请等待审核通过!', showCancel: false })
    }
    await conclude()
  }

  /** A stay and the joining. It is offered to nobody who is on site, so each opening begins anew. */
  const joining = createSteps()

  const writeLabour = async () => {
    if (!(await have('taskLabourList', 'taskLabourTotal')) || !task.currentParticipant) return
    const signs = task.woTypeDetail.assistWhRule === 'ASSIST_SIGN' && asksForSignIn(task.taskDetailData)
    // Drops what an earlier opening has left behind, before either dialog opens.
    joining.forget()
    if (!signs) dialog('labour')?.openPopup()
    else if (await have('taskOperationCondition')) dialog('signIn')?.openSignMainPopup('', true)
  }

  const saveLabour = async ({ startTime, endTime }: LabourTimes) => {
    const { workCenterId, workCenterPeopleId } = task.currentParticipant ?? {}
    const { woId, woopId } = task.taskDetailData
    // The end is left out here and added below only if there is one, so an unfinished stay is sent
    // without that key.
    const entry = { woId, woopId, workCenterId, workCenterPeopleId, startTime: sentSecond(startTime) }
    await joining.attempt(async () => {
      await joining.step(inLanguage('入场时间', 'The time on site'), () =>
        saving(() => saveStay({ ...entry, ...(endTime && { endTime: sentSecond(endTime) }) })),
      )
      // The joining follows the stay. It uses `send` and not `advance`, because the closing and
      // the reload wait until the whole attempt is through.
      await send({ type: 'join_start' })
    })
    joining.finish()
    dialog('labour')?.closePopup()
    await conclude()
  }

  return {
    send,
    advance,
    conclude,
    explain,
    addLog,
    claim: () => run(claim),
    depart: () => run(depart),
    start: () => void run(start),
    // Skips the checks and the question about other running tasks, so it belongs after a `start`
    // that has already passed the checks.
    startAnyway: () => run(begin),
    // The dialog opens only once its list is loaded; otherwise nothing happens here.
    dispatch: () => run(async () => (await have('defaultRuleCenterList')) && dialog('people')?.openMainPopup()),
    submit: () => run(submit),
    close: () => run(close),
    writeLabour: () => run(writeLabour),
    saveLabourRecode: (times: LabourTimes) => run(() => saveLabour(times)),
  }
}

export type StatusSteps = ReturnType<typeof useStatusSteps>
