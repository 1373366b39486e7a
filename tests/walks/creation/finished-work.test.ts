import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { stockOf } from '../materials/steps'
import { located, press, refusal } from '../steps'
import { atRest, sandbox } from '../support'
import { field, front, openForm, ownRepair, saves } from './form'

const lines = (page: Page, text: string) => front(page).locator('.held-line', { hasText: text })

const exchangeBearing = async (page: Page) => {
  await press(page, '添加物料投入', '以旧换新', '添加库存编码物料')
  await page.getByRole('checkbox', { name: '深沟球轴承' }).tap()
  await press(page, '下一步', '确认提交')
  await page.getByText('退回仓库').tap()
  await page.getByRole('radio', { name: '机修班组库' }).tap()
  await press(page, '确认提交')
  await press(page, '确认提交')
}

test('Finished work takes materials, costs and tools, and is closed with its save', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  const carried = await stockOf('M-1001', 'VAN-01')
  await press(page, '完工补单')
  await exchangeBearing(page)
  await press(page, '添加费用', '差旅费', '确认提交', '添加工器具', '添加直接工器具')
  await page.locator('[data-field=toolName] :is(input, textarea)').fill('撬棍')
  await press(page, '确认提交')

  // The failure was entered as of now, so the work is, too.
  await front(page).getByText('设定为当前时间').getByRole('button').tap()
  await field(page, 'schedualedStart').tap()
  await press(page, '确定', '确认提交')
  await page.getByText('创建成功').waitFor()
  expect(await saves()).toMatchObject([
    { status: 'CLOSED', saveWay: 'SUPPLEMENT', woMaterials: [{}], woReturnMaterials: [{}] },
  ])
  const task = await sandbox.row('tasks', { name: '消防泵：故障维修', status: 'CLOSED' })
  expect(await sandbox.rows('tools', { taskId: task.id })).toMatchObject([{ name: '撬棍' }])
  expect(await sandbox.rows('costs', { taskId: task.id })).toHaveLength(1)
  expect(await sandbox.rows('materialReturns', { woopId: task.id })).toHaveLength(1)
  expect(await stockOf('M-1001', 'VAN-01')).toBe(carried - 1)
})

test('A draft whose files could not be linked doubles nothing at the next save', async () => {
  const page = await openForm({ sourceData: await ownRepair() }, located)
  const carried = await stockOf('M-1001', 'VAN-01')
  await press(page, '完工补单')
  await exchangeBearing(page)
  await press(page, '添加费用', '差旅费', '确认提交', '添加工器具', '添加直接工器具')
  await page.locator('[data-field=toolName] :is(input, textarea)').fill('撬棍')
  await press(page, '确认提交')
  await pick(front(page), await photo(page, 'pump.jpg'))
  await atRest(page)
  await sandbox.rules(refusal('postAttachmentUpload', '存储已满'))
  await press(page, '存为草稿', '确定', '确定', '确定')

  await front(page).getByText('设定为当前时间').getByRole('button').tap()
  await field(page, 'schedualedStart').tap()
  await press(page, '确定', '确认提交')
  await page.getByText('编辑的内容被成功保存').waitFor()
  const { id: woopId, woId } = await sandbox.row('tasks', { name: '消防泵：故障维修', status: 'CLOSED' })
  const counts = await Promise.all([
    sandbox.rows('demands', { woId }),
    sandbox.rows('materialReturns', { woopId }),
    sandbox.rows('costs', { taskId: woopId }),
    sandbox.rows('tools', { taskId: woopId }),
    sandbox.rows('fileLinks', { pkId: woId }),
  ])
  expect(counts.map(({ length }) => length)).toEqual([1, 1, 1, 1, 1])
  expect(await stockOf('M-1001', 'VAN-01')).toBe(carried - 1)
})

test('An issue and its returned part go together; once stored, each is deleted on the server', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '完工补单')
  await exchangeBearing(page)
  expect(await lines(page, '深沟球轴承').count()).toBe(2)
  await lines(page, '深沟球轴承').last().getByLabel('删除').tap()
  await expect.poll(() => lines(page, '深沟球轴承').count()).toBe(0)

  await exchangeBearing(page)
  await press(page, '存为草稿', '确定', '确定')
  await page.getByRole('link').filter({ hasText: '消防泵：故障维修' }).first().tap()
  await lines(page, '深沟球轴承').last().getByLabel('删除').tap()
  await atRest(page)
  await press(page, '存为草稿', '确定')
  const { id: woId } = await sandbox.row('workOrders', { name: '消防泵：故障维修' })
  expect([(await sandbox.rows('demands', { woId })).length, await sandbox.rows('materialReturns', { woId })]).toEqual([
    1,
    [],
  ])
})
