/*
 * Books finished work with materials, costs, tools and files, directly or by way of drafts, and
 * checks that nothing is lost or stored twice. Most checks compare the held lines on the page with
 * the rows of the order and its task, and the van's stock before and after. A draft closes the
 * form, so reopen brings it back from the list. workedJustNow comes right before a submit where a
 * draft went ahead, so that the times are fresh.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { stockOf } from '../materials/steps'
import { located, press, refusal } from '../steps'
import { atRest, sandbox } from '../support'
import { exchangeBearing, field, front, openForm, ownRepair, recordWork, saves } from './form'

const lines = (page: Page, text: string) => front(page).locator('.held-line', { hasText: text })

/**
 * Relies on the order's derived name and waits for the edit title, so that the list is not
 * mistaken for the form.
 */
const reopen = async (page: Page) => {
  await page.getByRole('link').filter({ hasText: '消防泵：故障维修' }).first().tap()
  await page.getByText('编辑工作单').waitFor()
  await atRest(page)
}

const workedJustNow = async (page: Page) => {
  // The end comes last: a minute may begin in between.
  await field(page, 'schedualedStart').tap()
  // The picker is confirmed as it opens, so the start is the time it proposes.
  await press(page, '确定')
  await front(page).getByText('设定为当前时间').getByRole('button').tap()
}

/** How many issues, returns, costs, tools and files the books have. */
const countsOf = async (woId: string, woopId: string) => {
  // The order of the queries is the order of the counts. Issues and files hang on the work order,
  // the other three on its task.
  const kinds = await Promise.all([
    sandbox.rows('demands', { woId }),
    sandbox.rows('materialReturns', { woopId }),
    sandbox.rows('costs', { taskId: woopId }),
    sandbox.rows('tools', { taskId: woopId }),
    sandbox.rows('fileLinks', { pkId: woId }),
  ])
  return kinds.map(({ length }) => length)
}

test('Finished work takes materials, costs and tools, keeps them over a slip, and is closed with its save', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  // Read before anything is entered, as the expected stock is one less than this.
  const carried = await stockOf('M-1001', 'VAN-01')
  await press(page, '完工补单')
  await recordWork(page)
  // The failure was entered as of now, so the work is, too.
  await workedJustNow(page)
  // Going to another plan and back is the slip; the entries must still be there for the submit.
  await press(page, '计划待定', '完工补单')
  await press(page, '确认提交')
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
  await recordWork(page)
  await pick(front(page), await photo(page, 'pump.jpg'))
  await atRest(page)
  // Refuses the linking of files, so the draft is stored while its photo is not yet attached.
  await sandbox.rules(refusal('postAttachmentUpload', '存储已满'))
  await press(page, '存为草稿', '确定', '确定', '确定')

  await workedJustNow(page)
  await press(page, '确认提交')
  await page.getByText('编辑的内容被成功保存').waitFor()
  const { id: woopId, woId } = await sandbox.row('tasks', { name: '消防泵：故障维修', status: 'CLOSED' })
  // One of each, though the draft and the submit both carried the same entries.
  expect(await countsOf(woId, woopId)).toEqual([1, 1, 1, 1, 1])
  expect(await stockOf('M-1001', 'VAN-01')).toBe(carried - 1)
})

test('An issue and its returned part go together; once stored, each is deleted on the server', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '完工补单')
  await exchangeBearing(page)
  // The exchange adds two lines, the bearing issued and the one returned.
  expect(await lines(page, '深沟球轴承').count()).toBe(2)
  await lines(page, '深沟球轴承').last().getByLabel('删除').tap()
  // Neither is stored yet, so deleting the returned part takes the issue along.
  await expect.poll(() => lines(page, '深沟球轴承').count()).toBe(0)

  await exchangeBearing(page)
  await press(page, '存为草稿', '确定', '确定')
  await reopen(page)
  // After the save the two stand alone: deleting the return leaves its issue, hence one demand and
  // no return below.
  await lines(page, '深沟球轴承').last().getByLabel('删除').tap()
  await atRest(page)
  await press(page, '存为草稿', '确定')
  const { id: woId } = await sandbox.row('workOrders', { name: '消防泵：故障维修' })
  expect([(await sandbox.rows('demands', { woId })).length, await sandbox.rows('materialReturns', { woId })]).toEqual([
    1,
    [],
  ])
})

test('What finished work has stored shows again, outlasts another plan, and is booked once', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  const carried = await stockOf('M-1001', 'VAN-01')
  await press(page, '完工补单')
  await recordWork(page)
  await press(page, '存为草稿', '确定', '确定')
  await reopen(page)
  await lines(page, '撬棍').waitFor()
  // The draft is saved under another plan, and its stored lines have to show again all the same.
  await press(page, '安排在计划时段', '存为草稿', '确定', '确定')
  await reopen(page)
  await lines(page, '撬棍').waitFor()
  await press(page, '完工补单')
  const shown = ['深沟球轴承', '差旅费', '撬棍'].map((text) => lines(page, text).count())
  // The bearing counts twice, as issue and as return.
  expect(await Promise.all(shown)).toEqual([2, 1, 1])

  await workedJustNow(page)
  await press(page, '确认提交')
  await page.getByText('编辑的内容被成功保存').waitFor()
  const { id: woopId, woId } = await sandbox.row('tasks', { name: '消防泵：故障维修', status: 'CLOSED' })
  // The last count is 0 because this test adds no file.
  expect(await countsOf(woId, woopId)).toEqual([1, 1, 1, 1, 0])
  // Two drafts and a submit later, the stock has gone down by one, not by three.
  expect(await stockOf('M-1001', 'VAN-01')).toBe(carried - 1)
})

test('A stored tool is taken out with the next save, and a stored cost is corrected where it is entered', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '完工补单')
  await recordWork(page)
  await press(page, '存为草稿', '确定', '确定')
  const { id: taskId } = await sandbox.row('tasks', { name: '消防泵：故障维修' })

  await reopen(page)
  await lines(page, '撬棍').getByLabel('删除').tap()
  // Leaving without a save gives up the removal, so the tool is still stored.
  await press(page, 'back', '确定')
  expect(await sandbox.rows('tools', { taskId })).toHaveLength(1)

  await reopen(page)
  // A tap on the stored cost opens it for editing, where the quantity is set to 3.
  await lines(page, '差旅费').getByText('差旅费').tap()
  await front(page).locator('[data-field=qty] input').fill('3')
  await press(page, '确认提交', '确定')
  await lines(page, '差旅费').getByText('数量:3').waitFor()
  await lines(page, '撬棍').getByLabel('删除').tap()
  await workedJustNow(page)
  await press(page, '确认提交')
  await page.getByText('编辑的内容被成功保存').waitFor()
  // The tool goes with the save this time, and the cost stays a single row with its new quantity.
  expect(await sandbox.rows('tools', { taskId })).toEqual([])
  expect(await sandbox.rows('costs', { taskId })).toMatchObject([{ qty: 3 }])
})

test('Who submits finished work reads that the server has kept a tool which he took out', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '完工补单')
  await recordWork(page)
  await press(page, '存为草稿', '确定', '确定')
  await reopen(page)
  await lines(page, '撬棍').getByLabel('删除').tap()
  await workedJustNow(page)
  // The server refuses to delete the tool, but the order itself is still saved.
  await sandbox.rules(refusal('DeleteWoTabLineInfo', '工器具已被锁定'))
  await press(page, '确认提交')
  // This message comes first and must be confirmed before the one about the successful save
  // appears.
  await page.getByText('工作单已保存，工器具未能删除').waitFor()
  await press(page, '确定')
  await page.getByText('编辑的内容被成功保存').waitFor()
})
