import { shallowRef, type Ref } from 'vue'
import { useGaps } from '@/components/common/forms/useGaps'
import { usePrompt } from '@/components/common/popups/usePrompt'
import type { ReasonQuestion } from '@/components/common/record/ReasonDialog.vue'
import { t } from '@/core/labels'
import { reading, sending, useWrite } from '@/core/writes'
import { firstGap } from '@/domain/ordered-checks'
import type { ShutdownRecord } from '@/domain/tasks/shutdown'
import { taskActions } from '@/domain/tasks/task-actions'
import { taskChecks, type GuardedStep } from '@/domain/tasks/task-checks'
import type { RunningTask } from '@/domain/tasks/task-parts'
import { openFilled } from '@/store/filled-forms'
import type { TaskSession } from '@/store/tasks/task-session'
import type { TaskPartKey } from '@/store/tasks/task-source'
import { useFieldEdits } from './useFieldEdits'

/** What a shell decides about the work on a task. */
export interface TaskPolicy {
  actions: typeof taskActions
  checks: typeof taskChecks
  /** Whoever completes with open demands is asked whether he means it. */
  asksAboutMaterials: boolean
  /** What offers the start after a claim. */
  startOffer: 'prompt' | 'modal'
  customerOpens: 'sheet' | 'account'
  /** The layout of its form, and whether it takes over description, priority, terms, faults and fields. */
  relatedOrder: { isPC: 'yes' | 'no'; copiesWork: boolean }
  /** How the text of a configured field is typed. */
  fieldText: { maxlength: number; oneLine: boolean }
  /** The downtime can still be changed on a task that is closed or cancelled. */
  editsPastDowntime: boolean
  /** Faults can be completed only while the panels take changes, too. */
  locksFaultsWithPanels: boolean
  /** Lines of other records name places and assets as the company displays them, or by their plain names. */
  objectNames: 'displayed' | 'plain'
  /** People, materials and costs stand in tables. */
  tableStyle: boolean
}

export const usualPolicy: TaskPolicy = {
  actions: taskActions,
  checks: taskChecks,
  asksAboutMaterials: true,
  startOffer: 'prompt',
  customerOpens: 'sheet',
  relatedOrder: { isPC: 'no', copiesWork: true },
  fieldText: { maxlength: 1001, oneLine: false },
  editsPastDowntime: false,
  locksFaultsWithPanels: true,
  objectNames: 'displayed',
  tableStyle: false,
}

interface TimesDialog {
  openPopup: (needShut: boolean | null | undefined, record: ShutdownRecord, started?: string | null) => void
  closePopup: () => void
}

interface Dialogs {
  warning: { warn: (text: string) => void }
  reason: { open: (question: ReasonQuestion) => void }
  parallel: { open: (running: readonly RunningTask[]) => void }
  startQuestion: { openPopup: () => unknown }
  signIn: { openSignMainPopup: (point?: '', labourMode?: boolean) => void }
  labour: { openPopup: () => void; closePopup: () => void }
  complete: TimesDialog
  shutdown: TimesDialog
  people: { openMainPopup: () => unknown }
  otherStatus: { showLovPopup: () => void }
  related: { openPopup: () => void }
}

const fields: TaskPartKey[] = ['fieldTemplate', 'extContractFields']

/** The parts that each step tests or sends. One that is on its way, or has failed, must not pass as empty. */
const needs: Record<GuardedStep, TaskPartKey[]> = {
  depart: ['taskCheckList'],
  start: ['attachList', 'taskCheckList'],
  complete: [
    ...fields,
    'attachList',
    'taskCheckList',
    'taskMaterialData',
    'assetLocGroupsDetail',
    'shutdownDate',
    'sourceWoopDetail',
    'steps',
  ],
  close: [...fields, 'attachList', 'appraisals', 'taskMalfunction', 'assetMalRelation', 'taskMaterialData'],
}

/** What all actions on one task share: one write at a time, the dialogs, and the way gaps are told. */
export const useTaskWork = (task: TaskSession, policy: TaskPolicy) => {
  const dialogs = shallowRef<{ [Name in keyof Dialogs]: Readonly<Ref<Dialogs[Name] | null>> }>()
  const dialog = <Name extends keyof Dialogs>(name: Name) => dialogs.value?.[name].value as Dialogs[Name] | undefined
  const gaps = useGaps()
  const fieldEdits = useFieldEdits(task)

  const saving = <Result>(work: () => Promise<Result>) => sending(work, t('LBL_SAVING'))

  /** Waits, behind the mask, for parts and for what the user has just typed. */
  const have = (...parts: TaskPartKey[]) => reading(() => fieldEdits.settled().then(() => task.ready(...parts)))

  /** Opens what is filled from the record and these parts, and sends them back: they are read anew for it. */
  const openCurrent = (open: () => unknown, ...parts: TaskPartKey[]) =>
    openFilled(async () => {
      await fieldEdits.settled()
      const reads = await Promise.all([task.REFRESH_TASK_DATA(), task.refresh(...parts)])
      return reads.every(Boolean)
    }, open)

  const passes = async (step: GuardedStep) => {
    if (!(await have(...needs[step]))) return false
    const gap = firstGap(task, policy.checks[step])
    if (gap?.toast) dialog('warning')?.warn(t(gap.text ?? ''))
    else if (gap) void gaps.show(gap)
    else gaps.marked.value = ''
    return !gap
  }

  return {
    task,
    policy,
    dialogs,
    dialog,
    gaps,
    fieldEdits,
    saving,
    have,
    openCurrent,
    passes,
    ...useWrite(),
    ...usePrompt(),
  }
}

export type TaskWork = ReturnType<typeof useTaskWork>
