/*
 * Steps and readings that the walks on the task page share. openTask gets the id from the sandbox,
 * opens the app signed in at that task and hands back the page once it is at rest. The sandbox has
 * to be prepared before that, for instance by freeHands, so that the page loads the changed rows.
 */
import type { Frame, Page } from 'playwright-core'
import type { TaskOperationRequest } from '../../../src/domain/tasks/task-operation'
import { front, located, press } from '../steps'
import { atRest, openApp, sandbox, type AppOptions } from '../support'

export const pump = '一号循环水泵轴承异响'

export const status = (page: Page | Frame) => front(page).locator('.object-header .pill').innerText()
export const title = (page: Page) => front(page).locator('.object-header h1').innerText()
/**
 * Does not wait for a button to appear: a bar without buttons gives an empty list.
 */
export const actions = (page: Page | Frame) => front(page).locator('.action-buttons button').allInnerTexts()
/**
 * Includes requests that the server refused.
 */
export const operations = () => sandbox.sent<TaskOperationRequest>('PostWorkOrderOperationUpdateApi')

export const openTask = async (name: string, options: AppOptions = {}) => {
  // Throws when no task bears the name.
  const { id } = await sandbox.row('tasks', { name })
  const at = '/pages/task-detail/view/task-detail'
  // The options come last, so a walk can replace these defaults, such as the account by manager.
  const { page } = await openApp({ as: 'tech', at, query: { woopId: id }, ...located, ...options })
  // The sign-in and the largest page of the app come first.
  await page.locator('.status-card').waitFor()
  await atRest(page)
  return page
}

/** An added field of the order, in the folded half of its card. */
export const openFinding = async (page: Page) => {
  await page
    .locator('.card-detail', { hasText: '描述信息' })
    .getByRole('button', { name: /更多|展开/ })
    .tap()
  return page.getByRole('textbox', { name: '现场情况' })
}

export const reason = (page: Page | Frame) => page.getByRole('dialog').getByRole('textbox')

/** Takes an action that asks why. */
export const explain = async (page: Page, action: string, text: string) => {
  await press(page, action)
  await reason(page).fill(text)
  await press(page, '确定')
}

/** Reads a message and takes it away. */
export const dismiss = async (page: Page, text: string) => {
  // The tap waits for a message with this text and fails without one, so this is a check as well.
  // Where the message offers to send again, the last button does that.
  await page.getByRole('alertdialog').filter({ hasText: text }).getByRole('button').last().tap()
  await atRest(page)
}

export const choosePerson = async (page: Page, name: string) => {
  // The last dialog is the one opened on top of the others.
  const sheet = page.getByRole('dialog').last()
  // Goes down from department to team to person; each level has to be at rest before its row is
  // looked for.
  for (const row of ['设备维修部', '机械维修班', name]) {
    await sheet.locator('.drill-row', { hasText: row }).first().tap()
    await atRest(page)
  }
  await sheet
    .getByRole('button', { name: /^(确定|确认)/ })
    .last()
    .tap()
  await atRest(page)
}

/** The technician has nothing else in hand. */
export const freeHands = async (but = '') => {
  for (const name of [pump, '二号螺杆空压机月度保养']) {
    // The task named by but keeps its status, so that a walk can have exactly that one in
    // progress.
    if (name !== but) await sandbox.change('tasks', { name }, { status: 'APPROVED' })
  }
}
