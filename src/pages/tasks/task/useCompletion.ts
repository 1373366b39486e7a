/*
 * Leads a task from the check for gaps, past the question about open demands, to the dialog for
 * its times, and from there to the `complete` step. The work is split in two: `signTaskCompleted`
 * ends when the dialog opens, and the dialog's answer comes back through `completeConfirmNext`.
 * The downtime is saved before the status changes; the other saves are handed over as sequels and
 * go out after it. The downtime can also be changed alone, through the same opening but without
 * the checks.
 */
import { inLanguage, t } from '@/core/labels'
import { followUpsOf } from '@/domain/checks/listing'
import { shutdownRequest, type ShutdownResult } from '@/domain/tasks/shutdown-entry'
import { actionsOf } from '@/domain/tasks/task-actions'
import { asksAboutMaterials, completeConfirmFlag } from '@/domain/tasks/task-checks'
import { taskOperationRequest } from '@/domain/tasks/task-operation'
import { saveWoStepEntry } from '@/services/on-site/conditions'
import { taskDetailService } from '@/services/tasks/task-detail'
import { createFollowUps } from '@/store/checks/follow-ups'
import type { Completion } from './dialogs/CompleteConfirm.vue'
import type { TaskWork } from './task-work'
import type { Sequel, StatusSteps } from './useStatusSteps'

/** Completes a task, and keeps the record of its asset's downtime. */
export const useCompletion = (work: TaskWork, steps: StatusSteps) => {
  const { task, policy, dialog, gaps, run, saving, have, openCurrent, passes, ask } = work

  /** The downtime that the server has taken from a completion that it then refused; another try need not repeat it. */
  let savedDowntime = ''

  const openTimes = (name: 'complete' | 'shutdown') => {
    // The status before the record is read anew. The callback compares it with the fresh one and
    // opens nothing if they differ.
    const { woopStatusCode } = task.taskDetailData
    return openCurrent(
      () => {
        const { woNeedShut, woopActualStart, woopStatusCode: status } = task.taskDetailData
        // Somebody else has moved the task on.
        if (status !== woopStatusCode) return
        // The dialog starts from the downtime just read, so an earlier save no longer counts, even
        // if the same times are entered again.
        savedDowntime = ''
        dialog(name)?.openPopup(woNeedShut, task.shutdownDate, woopActualStart)
      },
      'shutdownDate',
      'steps',
    )
  }

  const saveShutdown = (result: ShutdownResult) =>
    saving(() => taskDetailService.saveShutdownRecord(shutdownRequest(task.taskDetailData, result)))

  const goesOnWithOpenDemands = async () => {
    if (
      await ask({ title: '存在未完成的物料投入是否标记完成？', confirmText: t('LBL_YES'), cancelText: t('LBL_NO') })
    ) {
      return true
    }
    // Declining points the user to the materials and ends the completion before the dialog for the
    // times.
    await gaps.mark('materialcheck')
    return false
  }

  const signTaskCompleted = () =>
    run(async () => {
      if (!(await passes('complete'))) return
      const asks = policy.asksAboutMaterials && asksAboutMaterials(task)
      if (!asks || (await goesOnWithOpenDemands())) await openTimes('complete')
    })

  const updateSourceWoTask = async (choice: Completion['sourceWoOperaCode']) => {
    // Somebody else may have settled it meanwhile.
    await task.refresh('sourceWoopDetail')
    // With no source task, or one that is no longer retained, this ends without an error, so the
    // sequel counts as done.
    if (task.sourceWoopDetail?.woopStatusCode !== 'RETAINED') return
    // Every choice but `RELEASE` completes the source task.
    const type = choice === 'RELEASE' ? 'release_retain' : 'complete'
    await task.TASK_OPERATION(taskOperationRequest(type, { woopId: task.sourceWoopDetail.woopId }, { text: '' }))
  }

  // Called before the completion is sent, so it goes by the task as it stood then. Two ticked
  // steps, no pending follow-ups and a retained source task give two sequels: the steps first,
  // then the source task.
  const sequelsOf = ({ sourceWoOperaCode }: Completion): Sequel[] => {
    const { woId } = task.taskDetailData
    // The same list is sent and then reported as saved, also when the sequel is repeated after a
    // reload.
    const ticked = task.taskStepList
    const saveSteps = () => saveWoStepEntry(woId, ticked).then(() => task.TASK_STEPS_SAVED(ticked))
    const observed = task.sourceWoopDetail?.woopStatusCode === 'RETAINED'
    return [
      ...(ticked.length ? [{ name: t('LBL_WO_STEPS'), save: saveSteps }] : []),
      ...(task.taskCheckList.some((group) => followUpsOf(group).pending.length)
        ? [{ name: t('LBL_WO_CHECKLIST'), save: () => createFollowUps(task) }]
        : []),
      ...(observed
        ? [{ name: inLanguage('被观察工作单', 'The observed task'), save: () => updateSourceWoTask(sourceWoOperaCode) }]
        : []),
    ]
  }

  const complete = async (result: Completion) => {
    const downtime = JSON.stringify(shutdownRequest(task.taskDetailData, result))
    // If the downtime was saved but the completion refused, a second try with the same times goes
    // straight to the completion. A changed end time makes another text, and the downtime is sent
    // again.
    if (downtime !== savedDowntime) await saveShutdown(result)
    // Reached only after a successful save. A failed one throws before it, so the next try sends
    // the downtime again.
    savedDowntime = downtime
    const close = () => dialog('complete')?.closePopup()
    const details = { text: result.taskLogs, files: result.commitFiles }
    await steps.advance({ type: 'complete', details, close, sequels: sequelsOf(result) })
  }

  // Busy is passed as false, so the answer depends on the task and the policy and not on a write
  // that happens to be running.
  const mayComplete = () => actionsOf(task, false, policy.actions).some(({ name }) => name === 'complete')

  return {
    signTaskCompleted,

    completeConfirmNext: (result: Completion) => run(() => complete(result)),

    /** After the checks were saved: offers the completion when nothing else seems left to do. */
    async autoCompletedWorkOperation() {
      // A part that could not be read must not look like nothing left to do, so then no offer is
      // made.
      const known = await have('taskCheckList', 'taskMalfunction', 'assetMalRelation', 'taskMaterialData')
      if (!known || !mayComplete() || !completeConfirmFlag(task)) return
      if (await ask({ title: '是否标记任务完成？', cancelText: t('LBL_WO_BTN_NOT_COMPLETION_YET') }))
        await signTaskCompleted()
    },

    changeShutdown: () => run(() => openTimes('shutdown')),
    shutdownConfirmHandle: (result: ShutdownResult) =>
      run(async () => {
        await saveShutdown(result)
        dialog('shutdown')?.closePopup()
        // There are no sequels here, so this only reloads the task.
        await steps.conclude()
      }),
  }
}
