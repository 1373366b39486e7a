/*
 * Opens one stored task in two tabs that share a browser's storage and lets them change it in
 * turn. Each tab may show an outdated page, so the walks check that a save joins with what the
 * other tab has stored, and that one which comes too late is refused with a message.
 */
import { expect, test } from 'vitest'
import { enter, item, line, pump, tap, type } from '../checks/checks'
import * as offline from './offline'

const { back, openStored, save, sees, step, verdict } = offline

/** Two tabs of one browser, each on the page of the pump's task. */
const inTwoTabs = async () => {
  const { page: one, context, address } = await offline.takeAlong([pump])
  const other = await context.newPage()
  await other.goto(address)
  for (const tab of [one, other]) await openStored(tab, pump)
  return { one, other }
}

test('Two tabs answer different items of one group: both arrive, and nothing more once it is uploaded', async () => {
  const { one, other } = await inTwoTabs()
  // Both tabs enter before either saves, so the second save starts from a page that doesn't know
  // the first.
  for (const tab of [one, other]) await enter(tab, '水泵运行检查')
  await verdict(one, '轴封无泄漏', '异常')
  await save(one)
  await type(item(other, '出口压力'), '4')
  await save(other)
  // The second tab's line counts both answers: 2 done, 1 of them '异常'.
  expect(await line(other, '水泵运行检查').innerText()).toMatch(/完成2项[^]*异常1项/)

  await enter(other, '水泵运行检查')
  // This answer is tapped but not saved, so the queue below still has 'N' from the first tab.
  await verdict(other, '轴封无泄漏', '正常')
  await back(one)
  await offline.upload(one, '成功1条，失败0条')
  const [queue] = await offline.queues()
  const [record] = Object.values(queue!.woCheckListRecMap)[0]!
  expect(record!.checklistRecLines.map(({ value }) => value)).toEqual(['N', '4'])

  await tap(one, '退出离线模式')
  await one.locator('.offline-home').waitFor({ state: 'detached' })
  await tap(other, '确认提交')
  await sees(other, '任务已在其他窗口上传，本次更改未保存')
})

test('A step that another tab has taken is not taken again, and an uploaded task takes no note', async () => {
  const { one, other } = await inTwoTabs()
  await step(one, '标记任务完成', '等待确认工作完成')
  // The other tab still shows the button, but the stored status has moved on. After the message it
  // shows the new state.
  await step(other, '标记任务完成', '任务状态已在其他窗口更改')
  await tap(other, '确定')
  await sees(other, '等待确认工作完成')
  await offline.writeNote(other, '先写的备注')
  await back(one)
  await offline.upload(one, '成功1条，失败0条')
  await offline.writeNote(other, '迟到的备注')
  await sees(other, '任务已在其他窗口上传，本次更改未保存')
  // One 'complete' though both tabs tapped it, and the earlier note without the late one.
  expect(await offline.queues()).toMatchObject([
    { woOperationList: [{ type: 'complete' }], woLogs: [{ description: '先写的备注' }] },
  ])
})
