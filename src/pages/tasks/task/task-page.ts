/*
 * Joins the parts that act on a task into one object for the page and hands it to the components
 * below. The shared work is made first, because the status steps build on it, the completion
 * builds on both, and the links need it along with the way to turn to another task. A press on a
 * button goes by its name through `act` to a handler. What other pages have asked for waits in
 * flags until this page is shown and its task is loaded.
 */
import { computed, inject, provide, type InjectionKey } from 'vue'
import { provideTaskProgress } from '@/components/tasks/task-progress'
import { actionsOf, mayStartNow, type TaskActionName } from '@/domain/tasks/task-actions'
import { onMessage } from '@/runtime/messages'
import { onPageShow, pages, usePage } from '@/runtime/pages'
import { openSr } from '@/store/open-record'
import { useTaskSession } from '@/store/tasks/task-session'
import { usualPolicy, useTaskWork } from './task-work'
import { useCompletion } from './useCompletion'
import { useStatusSteps, type Explained } from './useStatusSteps'
import { useTaskLinks } from './useTaskLinks'

/** All that can be done with the session's task. It lives as long as one page shows this one task. */
const createTaskPage = (showTask: (woopId: string) => void, policy = usualPolicy) => {
  const page = usePage()
  const task = useTaskSession()
  const work = useTaskWork(task, policy)
  const steps = useStatusSteps(work)
  const completion = useCompletion(work, steps)
  const links = useTaskLinks(work, showTask)

  const explain = (type: Explained) => () => steps.explain(type)
  const handlers: Record<TaskActionName, () => unknown> = {
    claim: steps.claim,
    dispatch: steps.dispatch,
    depart: steps.depart,
    start: steps.start,
    close: steps.close,
    submit: steps.submit,
    writeLabour: steps.writeLabour,
    complete: completion.signTaskCompleted,
    cancel: explain('cancel'),
    precancel: explain('precancel'),
    'need-assign': explain('need-assign'),
    pause: explain('pause'),
    reject: explain('reject'),
    rework: explain('rework'),
    otherStatus: () => work.dialog('otherStatus')?.showLovPopup(),
    createRelated: () => work.dialog('related')?.openPopup(),
    reassign: () => links.toForm('reassign-task', 'bottom'),
    report: () => links.toForm('overtime-report'),
    editOrder: links.changeWoInfo,
    outsource: () => links.createOutsourceApplication(),
  }

  /** The page of a person's stays has asked for the completion; it is meant for the task's page right below it. */
  let completionAsked = false

  /** Does what other pages have asked for, once the task is there as it now stands. */
  const followUp = async () => {
    // If the task cannot be read, or the page was left while it loaded, the flags stay set and the
    // next showing tries again.
    if (!(await task.ready()) || !page.shown) return
    const asked = { start: task.autoStartWorkFlag, offer: task.signTaskCompletedFlag, complete: completionAsked }
    // The flags are cleared before anything is done, so a showing that comes while a question is
    // still open does not do the same thing twice. `asked` keeps what they said.
    task.UPDATE_AUTO_START_WORK(false)
    task.UPDATE_COMPLETED_FLAG(false)
    completionAsked = false
    // At most one request is met. If start and offer are both set and the task may not start now,
    // the offer is made; if it may start, the offer is dropped.
    if (asked.start && mayStartNow(task)) steps.start()
    else if (asked.complete) await completion.signTaskCompleted()
    else if (asked.offer) await completion.autoCompletedWorkOperation()
  }
  onPageShow(followUp)

  onMessage('completion', (confirmed) => {
    // Several open pages can share this path. Only the last of them takes the message, or an
    // earlier one would complete its own task when it is shown again.
    if (confirmed !== true || pages.findLast(({ path }) => path === page.path) !== page) return
    completionAsked = true
    // A hidden page leaves the request to `onPageShow`.
    if (page.shown) void followUp()
  })

  return {
    ...work,
    steps,
    completion,
    links,
    actions: computed(() => actionsOf(task, work.busy.value, policy.actions)),
    act: (name: TaskActionName) => void handlers[name](),
  }
}

const pageKey: InjectionKey<ReturnType<typeof createTaskPage>> = Symbol('task page')

/** For a shell, under its session; `TaskDialogs` must stand in it. */
export const provideTaskPage = (...options: Parameters<typeof createTaskPage>) => {
  const taskPage = createTaskPage(...options)
  provide(pageKey, taskPage)
  const { actions, act, steps, links } = taskPage
  provideTaskProgress({
    actions,
    act,
    addLog: steps.addLog,
    openLog: () => links.toPage('task-logs'),
    links: {
      toWorkflow: links.toWorkflow,
      toReport: (reportId) => links.toPage('overtime-report', { reportId }),
      toRequest: openSr,
    },
  })
  // Returned as well, because `inject` does not find what the same component has provided.
  return taskPage
}

/**
 * The `!` hides that this is undefined where no component above has called `provideTaskPage`.
 */
export const useTaskPage = () => inject(pageKey)!
