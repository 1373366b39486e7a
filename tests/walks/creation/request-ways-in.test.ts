/*
 * Reaches the request form by other ways than opening it empty: from a rejected request, from a
 * task, from a scanned asset, and as a user from outside. Each walk looks at what the form has
 * taken over from its opener before anything is typed. Where a request is submitted, the sent or
 * stored values must still agree with that origin.
 */
import { expect, test } from 'vitest'
import { press } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { field, front, textOf } from './form'
import { fillContact, openRequestForm, requestPage, submits } from './request-form'

const choice = (page: Parameters<typeof front>[0], name: string) => textOf(page.getByRole('group', { name }))

const openRequest = async (srId: string) => {
  const { page } = await openApp({ as: 'clerk', at: '/pages/sr-detail/view/sr-detail', query: { srId } })
  return page
}

test('A rejected request is submitted again with its foreign address, its contact and its failure time', async () => {
  const before = await sandbox.row('requests', { name: '海外展厅样机无法启动' })
  const page = await openRequest(before.id)
  await press(page, '重新提交')
  expect(await choice(page, '类型')).toBe('类型* 故障报修')
  // A request that is submitted again can't be put aside as a draft.
  expect(await page.getByText('存为草稿').count()).toBe(0)
  await press(page, '确认提交')
  await requestPage(page).getByText('Werkstraße 12').first().waitFor()
  const { status, description, workCentreId, more } = await sandbox.row('requests', { id: before.id })
  // Compared with the row read before the form was opened, so a field that the form drops or
  // rewrites on the way shows up here.
  expect([status, description, workCentreId]).toEqual(['APPROVED', before.description, before.workCentreId])
  // The foreign address has no province or city of the form's own regions; both are stored as null
  // while the rest of the location stays as it was.
  expect(more).toMatchObject({
    ...before.more,
    mapLocation: { ...before.more!.mapLocation!, province: null, city: null },
  })
})

test("A task's related request starts with its object and its people, and names its source", async () => {
  const order = await sandbox.row('workOrders', { name: '一号循环水泵轴承异响' })
  const task = await sandbox.row('tasks', { woId: order.id })
  const { page } = await openApp({ as: 'tech', at: '/pages/task-detail/view/task-detail', query: { woopId: task.id } })
  await page.getByRole('button', { name: '创建相关' }).first().tap()
  await page.getByRole('dialog').getByText('故障报修').tap()
  expect(await textOf(field(page, 'asset'))).toContain('一号循环水泵')
  await atRest(page)
  await fillContact(page)
  await press(page, '确认提交')
  await requestPage(page).waitFor()
  expect(await submits()).toMatchObject([
    {
      relatedTypeCode: 'FOLLOW',
      srSources: [{ sourceReference: order.id }],
      srAcceptList: [{ workcenterPeopleId: task.memberId }],
    },
  ])
})

test('A scanned asset stays, with its site and its class, and the class finds its crew', async () => {
  const query = { scanResult: { assetNumber: 'A-2003' }, targetType: 'ASSET' }
  const { page } = await openApp({ as: 'clerk', at: '/pages/scan-result/scan-result', query })
  await press(page, '新增报修/工作申请单', '服务申请')
  // No button to choose again: the scanned asset has settled the site.
  expect(await choice(page, '服务区域')).not.toContain('重新选择')
  // Nobody tapped a class or a crew. Both follow from the asset, the class first and the crew from
  // it.
  expect(await choice(page, '专业归类')).toBe('专业归类* 机械')
  expect(await textOf(field(page, 'workcenter'))).toContain('机械维修班')
  await fillContact(page)
  await press(page, '时间段', '确认提交')
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 预约可处理时间 确定')
  // Going back to any time lifts the demand for a period, so the same button now submits.
  await press(page, '确定', '任意时间', '确认提交')
  expect(await submits()).toMatchObject([{ name: '一号循环水泵：服务申请' }])
})

test('Somebody from outside is offered his one site, and is asked before he leaves a chosen type', async () => {
  const page = await openRequestForm({}, { as: 'guest' })
  await press(page, '故障报修', '取消')
  // With a single site there is nothing to choose, and the group is left out.
  expect(await page.getByRole('group', { name: '服务区域' }).count()).toBe(0)
  await page.getByText('你确认退出？').waitFor()
})
