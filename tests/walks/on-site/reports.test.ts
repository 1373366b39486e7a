import { expect, test } from 'vitest'
import { front } from '../steps'
import { openApp, sandbox } from '../support'
import { openTask, press, pump } from './on-site'

test('A report needs its type; once saved it opens from the log and is only shown', async () => {
  const { page, task } = await openTask(pump, { operation: 'overtime-report' })
  await press(page, '确认提交')
  await page.locator('[role*=dialog]').getByText('报备类型').waitFor()
  await press(page, '确定')
  await press(page, '等待备件')
  await page.getByLabel('原因描述').fill('轴承缺货')
  await page.getByLabel('影响预估').fill('停机延长一天')
  await page.goBack()
  await page.getByText('当前输入的内容将不会被保存').waitFor()
  await press(page, '取消')
  await press(page, '确认提交')
  await page.getByText('保存成功').waitFor()
  expect(await sandbox.sent('saveAbnormalRptApi')).toMatchObject([
    { types: 'WAIT', planFinishTime: task.plannedFinish.replaceAll('-', '/'), rptWcPeopleId: task.memberId },
  ])

  const { page: log } = await openTask(pump, { operation: 'task-logs' })
  await press(log, '查看详细')
  await front(log).getByText('查看流程').waitFor()
  await press(front(log), '天气原因')
  await front(log).getByRole('button', { name: '等待备件', pressed: true }).waitFor()
  expect(await log.getByLabel('原因描述').isDisabled()).toBe(true)
  expect(await log.getByRole('button', { name: '确认提交' }).count()).toBe(0)
})

test('An id that names no report gives a notice, not a form', async () => {
  const { page } = await openTask(pump, { operation: 'overtime-report', query: { reportId: '1' } })
  await page.getByText('未查询到报备记录').waitFor()
})

test('The sheet also needs a reporter, and keeps what was entered between openings', async () => {
  const { page } = await openApp({ path: '/?trial=OnSite' })
  await press(page, 'Report sheet')
  await press(page, '天气原因')
  await page.getByLabel('原因描述').fill('大风')
  await page.getByLabel('影响预估').fill('推迟一天')
  await press(page, '确认提交')
  await press(page, '确定')
  expect(await page.locator('[data-field=rptWcPeopleId] .missing').count()).toBe(1)
  await press(page, '取消')

  await press(page, 'Report sheet')
  await page.locator('[data-field=rptWcPeopleId]').getByText('请选择').tap()
  for (const name of ['机械维修班', '王芳']) await page.locator('.drill-row', { hasText: name }).last().tap()
  await press(page, /^确定/)
  await press(page, '确认提交')
  expect(JSON.parse(await page.getByLabel('handed back').innerText())).toMatchObject({
    typeName: '天气原因',
    reasons: '大风',
    planFinishTime: '2099-05-06 17:30:00',
    rptWcPeopleName: '王芳',
  })
})
