/*
 * Checks how the task list asks for its rows: the first query, the paging, the return from a task,
 * overtaken and failed requests, and filters preset from outside. Most tests compare the rows on
 * the page with the requests in the sandbox's log. Where only later requests matter, the log's
 * length is noted first and used as the starting point. Rules that make a request fail or change
 * its answer are set just before the step that sends it, so that no earlier request uses them up.
 */
import { expect, test } from 'vitest'
import { holdBack, lastSent, onPage } from '../steps'
import { atRest, done, openApp, sandbox } from '../support'
import { names, openList, openPanel, row, scrollTo, tap, taskList } from './steps'

const operation = 'getWoopTaskPage'

/** The list begins with the assigned tasks, and these are 45. */
const assign45 = async () => {
  // The model is read before the tasks are closed, so its 45 copies keep the status it had. Ids
  // run from "90" to "944" and names from 点检 1 to 点检 45.
  const [model] = await sandbox.rows('tasks')
  const tasks = Array.from({ length: 45 }, (_, n) => ({ ...model!, id: `9${n}`, name: `点检 ${n + 1}` }))
  // Closing must come before adding. The empty filter picks every task there is, so the new ones
  // would be closed as well.
  await sandbox.change('tasks', {}, { status: 'CLOSED' })
  await sandbox.add('tasks', ...tasks)
  await sandbox.rules({ path: 'getCommonDataList', times: 1, answer: done([{ tova_def_task_view: 'assigned' }]) })
}

test('The user centre opens all tasks, latest start first, and nothing is asked twice', async () => {
  const { page } = await openApp({ as: 'manager', at: '/pages/mine/mine' })
  await page.getByText('工作单', { exact: true }).waitFor()
  await atRest(page)
  const before = (await sandbox.log()).length
  await tap(page, '工作单')
  await expect.poll(() => names(page)).toHaveLength(20)

  expect(await sandbox.sent(operation)).toMatchObject([
    { taskType: 'allWoop', orderField: 'plan_start', orderDirection: 'desc', page: '0', size: '20', type: '' },
  ])
  // A Set keeps the first of equal paths, so the two lists agree only if no path was asked for
  // twice since the tap.
  const paths = (await sandbox.log(before)).map(({ path }) => path)
  expect(paths).toEqual([...new Set(paths)])
})

test('45 tasks come in three pages; a return reads them in one request and stays in place', async () => {
  await assign45()
  const page = await openList(taskList)
  expect(await page.locator('.head.status').innerText()).toContain('已明确分配，待完工')
  for (const count of [20, 40, 45]) {
    // Each turn waits for its count before it scrolls, because the scroll is what brings the next
    // page: 20, then 40, then 45. The last scroll reaches the end mark.
    await expect.poll(() => names(page)).toHaveLength(count)
    await scrollTo(page, 1e6)
  }
  await page.getByText('--列表结束--').waitFor()
  await atRest(page)

  // The line is on the third page, so it can be in the same place after the return only if all
  // three pages are back.
  const place = await row(page, '点检 43').boundingBox()
  await row(page, '点检 43').tap()
  await onPage(page, 'task-detail')
  await atRest(page)
  const before = (await sandbox.log()).length
  // The new name proves that the rows are read again and not kept from before. It is as long as
  // the old one, so the box can stay equal in size as well.
  await sandbox.change('tasks', { name: '点检 43' }, { name: '复检 43' })
  await page.goBack()
  await row(page, '复检 43').waitFor()
  // Three pages of 20 come back as one request for page 0 with size 60. The array also fixes that
  // there is just one.
  expect(await sandbox.sent(operation, before)).toMatchObject([{ page: '0', size: '60' }])
  expect(await row(page, '复检 43').boundingBox()).toEqual(place)
})

test('Only the last query counts, and a failed page can be asked for again', async () => {
  const page = await openList(taskList)
  const all = await names(page)
  // The first filter's request is held until the second filter's rows are shown. Waiting for
  // `asked` makes sure that it is really under way before the second tap. When its answer arrives
  // late, it must neither replace the newer rows nor be added to them.
  const former = await holdBack(page, new RegExp(operation))
  await page.locator('.quick').getByText('巡检').tap()
  await former.asked
  await page.locator('.quick').getByText('安装调试').tap()
  await row(page, '办公楼照明改造').waitFor()
  former.release()
  await atRest(page)
  const both = await names(page)
  expect(both).toEqual(expect.arrayContaining(['水泵房日常巡检', '办公楼照明改造']))
  expect(both).toEqual([...new Set(both)])

  // The same two taps again take both filters off, which brings back the unfiltered list held in
  // `all`.
  await tap(page, '巡检', page.locator('.quick'))
  await tap(page, '安装调试', page.locator('.quick'))
  // Set after the filters, so that the single failure hits the next page and not the first. The 20
  // rows already shown must stay, and the retry adds the next 20.
  await sandbox.rules({ path: operation, times: 1, status: 500 })
  await scrollTo(page, 1e6)
  await page.getByText('加载失败，点击重试').waitFor()
  expect(await names(page)).toEqual(all)
  await page.getByText('加载失败，点击重试').tap()
  await expect.poll(() => names(page)).toHaveLength(40)
})

test('A failed first load offers a retry in place of the skeleton', async () => {
  // The task request fails once, but the other rule has no limit. The retry must therefore succeed
  // without the data from getCommonDataList.
  await sandbox.rules({ path: operation, times: 1, status: 500 }, { path: 'getCommonDataList', status: 500 })
  const page = await openList(taskList)
  await tap(page, '加载失败，点击重试')
  expect(await names(page)).toHaveLength(20)
})

test('Preset types narrow the first request, and the panel keeps one of them', async () => {
  const [repair, upkeep] = await sandbox.rows('workOrderTypes')
  const page = await openList(taskList, { query: { defaultWoTypeIds: [upkeep, { id: '7' }, repair] } })
  // The unknown id 7 is dropped. The others go out as repair before upkeep, the order of the
  // sandbox's types and not that of the query.
  expect(await sandbox.sent(operation)).toMatchObject([{ type: `${repair!.id},${upkeep!.id}` }])

  const panel = await openPanel(page, 'more')
  // Both types start out ticked. The first tap unticks one, the second is refused because it would
  // leave none, and so upkeep is still ticked when the panel is confirmed.
  await tap(page, '故障维修', panel)
  await tap(page, '计划保养', panel)
  await page.getByText('工单类型不能为空').waitFor()
  await tap(page, '确定')
  expect(await lastSent(operation)).toMatchObject({ type: upkeep!.id })
  expect(await page.locator('.quick button').allInnerTexts()).toEqual(['计划保养', '故障维修'])
})

test('A draft reopens in the form, a rejected task on its page', async () => {
  const page = await openList(taskList)
  // Both tasks stand under the same status, so the page that opens is decided by each task and not
  // by the filter.
  await tap(page, '待提交', await openPanel(page, 'status'))
  await row(page, '增设检修平台').tap()
  await onPage(page, 'task-detail')
  await atRest(page)
  await page.goBack()
  await row(page, '减速机油封漏油').tap()
  await onPage(page, 'create-wo')
})
