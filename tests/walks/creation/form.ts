import type { Locator, Page } from 'playwright-core'
import { row } from '../objects/trial'
import { press } from '../steps'
import { atRest, openApp, sandbox, type AppOptions } from '../support'

export const front = (page: Page) => page.locator('[data-path]').last()
export const field = (page: Page, name: string) => front(page).locator(`[data-field=${name}]`).first()

export const openForm = async (query: Record<string, unknown> = {}, options: AppOptions = {}) => {
  const { page } = await openApp({ as: 'tech', at: '/pages/tova-create/view/create-wo', query, ...options })
  // The sign-in and the form's load together take their time on a busy machine.
  await page.getByRole('group').first().waitFor()
  await atRest(page)
  return page
}

/** What an opener hands over for an order of a type on the first site. */
export const sourceOf = async (typeNumber: string, given: object = {}) => ({
  createWoParam: {
    siteId: (await sandbox.row('sites', { number: 'S1' })).id,
    woTypeId: (await sandbox.row('workOrderTypes', { number: typeNumber })).id,
    ...given,
  },
})

/** A repair that lacks nothing, for the technician himself. */
export const ownRepair = async () => {
  const centre = await sandbox.row('workCentres', { number: 'WC-ME' })
  const person = await sandbox.row('people', { login: 'tech' })
  return sourceOf('REPAIR', {
    priorityId: (await sandbox.row('priorities', { number: 'P3' })).id,
    assetId: (await sandbox.row('assets', { number: 'A-2005' })).id,
    workcenterId: centre.id,
    workcenterName: centre.name.zh_CN,
    workcenterPeopleId: (await sandbox.row('members', { personId: person.id, workCentreId: centre.id })).id,
    workcenterPeopleName: person.name.zh_CN,
  })
}

export const goDown = async (page: Page, ...names: string[]) => {
  for (const name of names) await row(page, name).tap()
  await atRest(page)
}

/** Turns the wheels of an open picker from left to right. */
export const turnTo = async (page: Page, texts: readonly string[]) => {
  for (const [column, text] of texts.entries()) {
    const wheel = page.getByRole('dialog').last().locator('.van-picker-column').nth(column)
    await wheel.getByText(text, { exact: true }).dispatchEvent('click')
    await atRest(page)
  }
  await press(page, '确定')
}

/** On the form for finished work: a bearing for a used one. */
export const exchangeBearing = async (page: Page) => {
  await press(page, '添加物料投入', '以旧换新', '添加库存编码物料')
  await page.getByRole('checkbox', { name: '深沟球轴承' }).tap()
  await press(page, '下一步', '确认提交')
  await page.getByText('退回仓库').tap()
  await page.getByRole('radio', { name: '机修班组库' }).tap()
  await press(page, '确认提交')
  await press(page, '确认提交')
}

/** On the form for finished work: a line of each kind. */
export const recordWork = async (page: Page) => {
  await exchangeBearing(page)
  await press(page, '添加费用', '差旅费', '确认提交', '添加工器具', '添加直接工器具')
  await page.locator('[data-field=toolName] :is(input, textarea)').fill('撬棍')
  await press(page, '确认提交')
}

export const saves = () => sandbox.sent('PostWorkOrderSave')

export const textOf = async (element: Locator) => (await element.innerText()).replace(/\s+/g, ' ').trim()
