import { test } from 'vitest'
import { clock } from '../../../sandbox/data/values'
import { atRest, browserArguments, openApp, sandbox } from '../support'
import { openTask, press, pump } from './on-site'

browserArguments.push('--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream')

test('A late start tells its delay, and a note with a photo stands at the top', async () => {
  const { id, plannedStart } = await sandbox.row('tasks', { name: pump })
  await sandbox.change('workLogs', { taskId: id, to: 'INPRG' }, { time: plannedStart.replace('08:30', '10:00') })
  const { page } = await openTask(pump, { operation: 'task-logs' })
  await page.getByText(/比计划开始 .* 08:30 晚 1\.5小时/).waitFor()
  await page.getByText('水泵房漏水').waitFor()

  await press(page, '在这里添加任务日志')
  await page.getByRole('textbox').fill('轴承已拆下')
  await page.locator('.add-tile').tap()
  await press(page, '拍照')
  await press(page, 'take photo')
  await page.locator('.task-logs-attachment img').waitFor()
  await atRest(page)
  await sandbox.rules({ path: 'getWoLogList', times: 1, status: 502 })
  await press(page, '确定')
  await page.getByText('水泵房漏水').waitFor()
  await press(page, '已提交成功，但最新内容未能加载，点击重试')
  const newest = page.locator('.work-log .time-line-item').nth(1)
  await newest.getByText('轴承已拆下').waitFor()
  await newest.locator('img').waitFor()
})

test('The log leads to the sign-ins of a start and to the approval', async () => {
  const { page } = await openTask('液压机主油泵振动偏大', { operation: 'task-logs' })
  await press(page, '查看签到')
  await page.getByText('拍照签到').waitFor()

  const submitted = await openTask('办公楼照明改造', { operation: 'task-logs', as: 'manager' })
  await press(submitted.page, '查看审批流程')
  await submitted.page.frameLocator('iframe').getByText('审批流程').waitFor()
})

test('A running clock turns red when it passes its target', async () => {
  const target = new Date(Math.ceil(Date.now() / 1000) * 1000 + 3_600_000)
  const slaDetail = { ruleName: 'A&B 100%', status: 'START', targetFinishTime: clock(target) }
  const { page } = await openApp({
    as: 'tech',
    at: '/pages/task-detail/view/task-operation/sla-detail',
    query: { slaDetail },
  })
  await page.getByText('A&B 100%').waitFor()
  await page.getByText(/剩余 .*(分钟|小时)/).waitFor()
  await page.clock.setFixedTime(target.getTime() + 4000)
  await page.locator('.late', { hasText: '超时 04秒' }).waitFor()
})
