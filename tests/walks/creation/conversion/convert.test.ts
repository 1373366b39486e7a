/*
 * Turns lines of a service request into work orders, starting from the request's page or directly
 * on the form. After the presses, the tests compare three places: what the page shows, the payload
 * of the conversion call and the rows the sandbox has stored. The last test needs its order: its
 * second page counts on the order made from the first.
 */
import { expect, test } from 'vitest'
import { meter, openRequest } from '../../requests/request-page'
import { press } from '../../steps'
import { atRest, sandbox } from '../../support'
import { front, textOf } from '../form'
import { assignTo, conversions, openConversion } from './conversion'

test("The second line is converted with the request's fault, its task is started, and the request shows it", async () => {
  const { page, request } = await openRequest(meter, 'tech')
  // The first accept line is skipped; the id and the class of the second must turn up in the
  // payload.
  const [, line] = await sandbox.rows('acceptLines', { srId: request.id })
  await press(page, '创建工作单')
  await page.getByRole('listitem').filter({ hasText: '电气维修班' }).getByRole('button').tap()
  await press(page, '故障维修', '添加其他故障', '密封件', '泄漏', '滴漏', '设备', '寿命到期', '确认提交')
  const faults = await front(page).locator('[data-field=malfunctionNoOver] .held-line').all()
  // The request's own fault can be edited but not deleted, while the one added by hand offers
  // both.
  expect(await Promise.all(faults.map(textOf))).toEqual(['传感器 / 无信号 编辑', '密封件 / 泄漏 编辑 删除'])

  await assignTo(page, '李伟')
  await press(page, '确认提交', '立即开始')
  // He is at work elsewhere already.
  await page.getByRole('checkbox', { name: '可并行处理当前任务' }).tap()
  await press(page, '开始当前任务')
  const name = '二号螺杆空压机：传感器 / 无信号'
  await expect.poll(async () => (await sandbox.row('tasks', { name })).status).toBe('INPRG')
  // toMatchObject ignores extra properties but compares the length of arrays: one conversion, no
  // sources and two failures, the request's first.
  expect(await conversions()).toMatchObject([
    {
      serviceRequest: { id: request.id, srAcceptId: line!.id },
      workOrder: {
        status: 'APPROVED',
        description: request.description,
        professionalClassId: line!.classId,
        reporterId: request.reporterId,
        workOrderSources: [],
        woFailures: [{ failureSourceCode: 'SR' }, { failureSourceCode: 'Manual' }],
      },
    },
  ])

  await atRest(page)
  await page.goBack()
  // The number is read from the stored order, so the time line must name that very order.
  const { number } = await sandbox.row('workOrders', { name })
  await front(page).locator('.request-time-line').getByText(`${number} ${name}`).waitFor()
  await front(page).getByText('被受理为以下工单').waitFor()
})

test("The request's fault is completed on the form, and stays the request's", async () => {
  const { page } = await openRequest(meter, 'tech')
  await press(page, '创建工作单')
  await page.getByRole('listitem').filter({ hasText: '机械维修班' }).getByRole('button').tap()
  await press(page, '故障维修', '编辑', '原因待查', '继续观察', '确认提交')
  expect(await textOf(front(page).locator('[data-field=malfunctionNoOver]'))).toBe(
    '传感器 / 无信号 / 原因待查 / 继续观察 编辑',
  )
  await assignTo(page, '李伟')
  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  expect((await conversions())[0]!.workOrder.woFailures).toMatchObject([
    { failureSourceCode: 'SR', riskName: '无信号', causeManual: '原因待查', isOver: true },
  ])
})

test("The class is that of the line, whatever the asset's own", async () => {
  // The index counts from zero, so 1 is the second line.
  const page = await openConversion(meter, { srAcceptListIndex: 1 })
  await press(page, '巡检')
  expect(await textOf(page.getByRole('group', { name: '专业归类' }))).toContain('电气')
})

test('One order per submit and per line, also after the prompt is closed by Back', async () => {
  const first = await openConversion(meter)
  await press(first, '计划保养', '计划待定', '2 小时', '确认提交')
  await first.getByText('创建成功').waitFor()
  await first.keyboard.press('Escape')
  await atRest(first)
  // Off for good, not busy for good.
  expect(await first.locator('.footer-bar .disabled').innerText()).toBe('确认提交')
  // dispatchEvent skips the checks a tap makes before acting, so the click reaches the button
  // though it is switched off; the count below shows that nothing more was sent.
  await first.getByRole('button', { name: '确认提交' }).dispatchEvent('click')
  await atRest(first)
  expect(await conversions()).toHaveLength(1)

  const second = await openConversion(meter)
  await press(second, '计划保养', '计划待定', '2 小时', '确认提交')
  await second.getByText('服务申请单已创建工作单无需重复创建').waitFor()
  expect(await sandbox.rows('workOrders', { name: '二号螺杆空压机：计划保养' })).toHaveLength(1)
})
