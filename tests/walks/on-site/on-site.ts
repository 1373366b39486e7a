import type { Locator, Page } from 'playwright-core'
import { atRest, openApp, sandbox, type AppOptions } from '../support'

export const pump = '一号循环水泵轴承异响'

/** Opens a task by its name, or one of the pages that work on it. */
export const openTask = async (name: string, options: AppOptions & { operation?: string } = {}) => {
  const { operation, query, ...more } = options
  const task = await sandbox.row('tasks', { name })
  const at = `/pages/task-detail/view/${operation ? `task-operation/${operation}` : 'task-detail'}`
  const { page } = await openApp({ as: 'tech', at, query: { woopId: task.id, ...query }, ...more })
  return { page, task }
}

/** Taps the button of that name that came last, as that of a dialog does, and waits for what follows. */
export const press = async (within: Page | Locator, name: string | RegExp) => {
  const button = within.getByRole('button', { name }).last()
  await button.tap()
  await atRest(button.page())
}
