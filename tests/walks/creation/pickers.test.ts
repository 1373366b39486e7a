/*
 * Fills the creation form through its pickers and checks what one choice brings along or leaves
 * alone. Each walk starts from sourceOf, which fixes site and type, so only the fields under test
 * are handled. Changes to the sandbox come before openForm, because the form is to meet them from
 * the start. Results are read from the fields and, for the installation, from the saved order too.
 */
import { expect, test } from 'vitest'
import { tap } from '../materials/steps'
import { press, sheet } from '../steps'
import { sandbox } from '../support'
import { field, openForm, saves, sourceOf, textOf } from './form'

test('An installation takes its project with a task, and its address from the map', async () => {
  // The setting for the map engine travels with the user's info and is therefore merged in before
  // the form opens. The last check relies on it: with this engine no call to GetGeoProxyApi may
  // occur.
  await sandbox.rules({ path: 'getUserInfo', merge: { map_engine: 'AMAP' } })
  const here = { permissions: ['geolocation'], geolocation: { latitude: 28.23, longitude: 112.93 } }
  const page = await openForm({ sourceData: await sourceOf('INSTALL') }, here)
  // Object.entries keeps the order of the keys, so the project is confirmed before its task is
  // picked.
  for (const [name, entry] of Object.entries({ project: '年度大修', projectTask: '冲压线大修' })) {
    await field(page, name).tap()
    await tap(sheet(page), entry, 'radio')
    await tap(sheet(page), '确认提交')
  }
  await press(page, '从地图上选择')
  await page.getByRole('dialog', { name: '选择地点' }).getByText('泵站路').first().waitFor()
  await press(page, '确定')
  expect(await textOf(field(page, 'address'))).toContain('泵站路')
  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  const { id: projectTaskId, projectId } = await sandbox.row('projectTasks', { number: 'PJ02-1' })
  // The longitude is compared by its beginning only: the browser stands at 112.93, and the chosen
  // place has to lie at 112.9 and something.
  expect(await saves()).toMatchObject([
    { projectId, projectTaskId, country: '中国', longitude: expect.stringMatching(/^112\.9/) as string },
  ])
  expect(await sandbox.sent('GetGeoProxyApi')).toEqual([])
})

test('A typed code finds the asset of a repair; its own faults stay, and a chosen customer before its owner', async () => {
  const [chosen, owner] = await sandbox.rows('customers')
  await sandbox.change('workOrderTypes', { number: 'REPAIR' }, { rules: { customerConfig: 'NOT_REQUIRED' } })
  // A-2005 gets an owner other than the customer handed to the form, so taking over the owner
  // would show in the last check.
  await sandbox.change('assets', { number: 'A-2005' }, { more: { ownerCompanyId: owner!.id } })
  const { id: assetId } = await sandbox.row('assets', { number: 'A-2004' })
  const customer = { userOrgId: chosen!.id, userOrgName: chosen!.name.zh_CN }
  const page = await openForm({ sourceData: await sourceOf('REPAIR', { assetId, ...customer }) })
  await press(page, '添加故障', '密封件', '泄漏', '滴漏', '设备', '寿命到期', '确认提交')
  const faults = field(page, 'malfunctionNoOver').getByText('密封件')
  // Typing the code of the asset already chosen keeps its fault, hence 1. A-2005 is a different
  // asset, so the fault recorded for A-2004 has to go, hence 0.
  for (const [code, asset, count] of [
    ['A-2004', '二号循环水泵', 1],
    ['A-2005', '消防泵', 0],
  ] as const) {
    await page.locator('.create-card header .text-link').first().tap()
    await page.getByRole('textbox').last().fill(code)
    await press(page, '确定', '确定', '继续创建')
    expect(await textOf(field(page, 'asset'))).toContain(asset)
    expect(await faults.count()).toBe(count)
  }
  expect(await textOf(field(page, 'customer'))).toContain(customer.userOrgName)
})

test('In the wide form a standard activity is picked on its line, brings its people, and can be taken out', async () => {
  const { id: assetId } = await sandbox.row('assets', { number: 'A-2001' })
  const sourceData = await sourceOf('MAINT', { assetId })
  const page = await openForm({ isPC: 'yes', sourceData }, { viewport: { width: 1280, height: 800 } })
  const line = page.locator('.edit-line', { hasText: '标准作业' })
  await line.tap()
  await tap(sheet(page), '空压机换油', 'radio')
  await tap(sheet(page), '确认提交')
  expect([await textOf(line), await textOf(page.locator('.held-line'))]).toEqual(['标准作业 空压机换油', '机械维修班'])
  // The delete mark sits on a line that opens the picker when tapped. The tap must empty the line
  // without reaching it, which the missing dialog confirms below.
  await line.getByLabel('删除').tap()
  await expect.poll(() => textOf(line)).toBe('标准作业 请选择')
  expect(await page.getByRole('dialog').count()).toBe(0)
})
