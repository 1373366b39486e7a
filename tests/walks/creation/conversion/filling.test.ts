/*
 * Follows values into the conversion form and out again in its payload: from the request, the
 * asset, the type's rules and the calling page. Stored rows and merged answers are prepared before
 * the form opens, since it reads them on the way in. Each test then disturbs the form, by another
 * type or by folded groups, and submits to see which values have lasted.
 */
import { expect, test } from 'vitest'
import { leak, meter } from '../../requests/request-page'
import { press } from '../../steps'
import { sandbox } from '../../support'
import { field, front, textOf } from '../form'
import { conversions, openConversion } from './conversion'

test("The rules choose the type; object, shutdown and the request's address outlast it and the customer's look-up", async () => {
  const description = '积水'.repeat(40)
  const mapLocation = { country: '中国', province: '浙江省', city: '宁波市', addressName: '港口路 1 号' }
  const more = { mapLocation: { ...mapLocation, mapLng: '121.5', mapLat: '29.8' } }
  await sandbox.change('requests', { name: leak }, { description, more })
  await sandbox.rules(
    { path: 'getSrDetailList', merge: { srName: { zh_CN: leak, en_US: 'Leak' } } },
    { path: 'getAssetDetailOne', merge: { serialNumber: 'SN-7', managementClassName: '动力设备' } },
  )
  const page = await openConversion(leak, {}, { as: 'clerk' })
  // No type was pressed up to here, so the form has chosen it by itself.
  expect(await textOf(page.getByRole('group', { name: '类型' }))).toContain('故障维修 重新选择')
  expect(await textOf(field(page, 'downtimeStart'))).toContain('15:40')
  expect(await textOf(page.locator('.source-request'))).toMatch(new RegExp(`^${leak}`))
  expect(await textOf(field(page, 'asset'))).toContain('动力设备 | SN-7')

  await press(page, '重新选择')
  await page.getByText('已有数据可能会重置').waitFor()
  await press(page, '确定', '安装调试')
  // The asset is read again after the change of type, which had warned that data may be reset.
  expect(await textOf(field(page, 'asset'))).toContain('一号循环水泵')
  await front(page).getByLabel('联系人').fill('孙工')
  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  // The customer is compared with the request's own row, as the test never enters one.
  const { customerId: customer } = await sandbox.row('requests', { name: leak })
  expect((await conversions())[0]!.workOrder).toMatchObject({
    ...mapLocation,
    name: '一号循环水泵：安装调试',
    description,
    customer,
    contacts: '孙工',
    priorityId: (await sandbox.row('priorities', { number: 'P3' })).id,
  })
})

test("The wide form has titled groups and top buttons; folding keeps values, and the host's people stay", async () => {
  const centre = await sandbox.row('workCentres', { number: 'WC-EL' })
  const createWoParam = { workcenterId: centre.id, workcenterName: '电气维修班', status: 'CLOSED' }
  // The undefined index overrides the helper's default of 0, so no line is meant and srAcceptId is
  // sent as null. The CLOSED passed in createWoParam doesn't get through either: the order goes
  // out as APPROVED.
  const source = { sourcePage: 'kav', changeWorkCenter: false, srAcceptListIndex: undefined, createWoParam }
  const page = await openConversion(meter, source, { query: { isPC: 'yes' }, viewport: { width: 1100, height: 800 } })
  await press(page, '计划保养', '计划待定', '2 小时')
  expect(await textOf(page.locator('.sr-card'))).toMatch(`${meter} 周敏 13800010003 二号螺杆空压机`)
  expect(await textOf(page.locator('.wide-form > .buttons'))).toBe('确认提交 退出')

  const description = '很长的描述'.repeat(20)
  await page.getByLabel('详细描述').fill(description)
  await press(page, '报修/工作申请单', '工作内容', '描述信息', '工作计划')
  // The description must be hidden before the submit, or the payload would not prove that folding
  // keeps values.
  expect(await page.getByLabel('详细描述').isVisible()).toBe(false)
  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  expect(await conversions()).toMatchObject([
    { serviceRequest: { srAcceptId: null }, workOrder: { description, workcenterId: centre.id, status: 'APPROVED' } },
  ])
})
