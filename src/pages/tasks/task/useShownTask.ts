import { shallowReactive } from 'vue'
import { onReturn, usePage } from '@/runtime/pages'
import { usePageScroll } from '@/runtime/scrolling'
import { useTaskDetailStore } from '@/store/tasks/task-detail'
import { createTaskSession, provideTaskSession, type TaskOpening } from '@/store/tasks/task-session'

interface Shown {
  id: string
  opening?: TaskOpening
}

/** The session of a task's page, which can turn to another task in place and back through those it has shown. */
export const useShownTask = () => {
  const scroll = usePageScroll()
  const task = provideTaskSession(createTaskSession())

  let shown: Shown = useTaskDetailStore().take(usePage().query.woopId)
  const woopPageStack = shallowReactive<Shown[]>([])

  const open = (next: Shown) => {
    // Whoever comes back to a task finds it read-only as before, but it starts by itself only once.
    shown = { id: next.id, opening: { ...next.opening, autoStart: false } }
    task.UPDATE_WOOP_ID(next.id, next.opening)
    void task.DATA_INIT()
  }
  // The request sets out before the page is drawn.
  open(shown)

  const turnTo = (next: Shown) => {
    open(next)
    void scroll.scrollTo(0, 0)
  }

  const turnBack = () => turnTo(woopPageStack.pop()!)

  const showTask = (id: string) => {
    if (id === shown.id) return
    if (woopPageStack.at(-1)?.id === id) return turnBack()
    woopPageStack.push(shown)
    turnTo({ id })
  }

  onReturn(task.DATA_INIT)

  return { task, woopPageStack, showTask, turnBack }
}
