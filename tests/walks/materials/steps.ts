import type { Locator, Page } from 'playwright-core'
import { sheet } from '../steps'
import { atRest, openApp, sandbox, type AppOptions } from '../support'

export const pump = '一号循环水泵轴承异响'

const views = '/pages/task-detail/view'
export const addMaterials = 'add-materials-demand/add-materials-demand'

/** Opens a page under the task's views, for the task of this name. */
export const openFor = async (taskName: string, view: string, query: object = {}, options: AppOptions = {}) => {
  const { id: woopId, woId } = await sandbox.row('tasks', { name: taskName })
  const { page } = await openApp({ as: 'tech', at: `${views}/${view}`, query: { woId, woopId, ...query }, ...options })
  // A busy machine takes its time over the first page.
  await page.getByRole('button', { name: 'back' }).waitFor()
  return page
}

/** Taps the newest thing of that name on the screen, and waits for what follows. */
export const tap = async (
  within: Page | Locator,
  name: string | RegExp,
  role: 'button' | 'checkbox' | 'radio' | 'tab' = 'button',
) => {
  const target = within.getByRole(role, { name }).filter({ visible: true }).last()
  await target.tap()
  await atRest(target.page())
}

export const lines = (page: Page) => page.locator('.material-line')
export const row = (within: Page | Locator, label: string) => within.locator('.edit-line', { hasText: label }).first()

/** Opens a row's short list and takes one of its entries. */
export const choose = async (within: Locator, label: string, entry: string) => {
  const page = within.page()
  await row(within, label).tap()
  await tap(sheet(page), entry, 'radio')
  await tap(sheet(page), '确认提交')
}

export const type = async (field: Locator, text: string) => {
  await field.fill(text)
  await field.blur()
  await atRest(field.page())
}

/** Ticks rows in the open picker and takes them with the quantities that they start with. */
export const pick = async (page: Page, ...names: string[]) => {
  for (const name of names) await tap(sheet(page), name, 'checkbox')
  await tap(sheet(page), '下一步')
  await tap(sheet(page), '确认提交')
}

/** Reads a dialog and closes it with its confirming button. */
export const confirm = async (page: Page, text: string) => {
  await page.getByText(text).waitFor()
  await atRest(page)
  await tap(page, '确定')
}

export const stockOf = async (materialNumber: string, storeroomNumber: string) => {
  const { id: materialId } = await sandbox.row('materials', { number: materialNumber })
  const { id: storeroomId } = await sandbox.row('storerooms', { number: storeroomNumber })
  return (await sandbox.rows('stock', { materialId, storeroomId })).reduce((sum, { qty }) => sum + qty, 0)
}
