/*
 * Saves orders as drafts, opens them again from the list and compares what comes back with what
 * was entered. A draft runs through the form, the save call and the stored row, so the tests look
 * at all three: the page, saves() and the sandbox. Rules and changed rows have to be in place
 * before the form needs them. Names matter as well, because the drafts are found again by the name
 * they are stored under.
 */
import { expect, test } from 'vitest'
import { press } from '../steps'
import { atRest, sandbox } from '../support'
import { field, front, openForm, ownRepair, saves, sourceOf, textOf } from './form'

test('A draft with only site and type is saved, opens again from the list with both, and can be deleted', async () => {
  const site = (await sandbox.row('sites', { number: 'S1' })).name.zh_CN
  // The type gets a name of its own, which the draft then bears, so the list and the last check
  // can find it by that.
  await sandbox.change('workOrderTypes', { number: 'REPAIR' }, { name: { zh_CN: '临时抢修' } })
  const page = await openForm()
  await press(page, site, '临时抢修', '存为草稿', '确定')
  await page.getByText('保存成功').waitFor()
  // What was not entered is sent as null, not left out.
  expect(await saves()).toMatchObject([{ status: 'DRAFT', priorityId: null, workcenterId: null }])

  await press(page, '确定')
  await page.getByRole('link').filter({ hasText: '临时抢修' }).first().tap()
  await page.getByText('编辑工作单').waitFor()
  await atRest(page)
  expect(await textOf(page.getByRole('group', { name: '服务区域' }))).toContain(site)
  expect(await textOf(page.getByRole('group', { name: '类型' }))).toContain('临时抢修 重新选择')
  await press(page, '删除', '确定')
  expect(await sandbox.rows('workOrders', { name: '临时抢修' })).toEqual([])
})

test('When its files could not be linked, the next try stores no second draft', async () => {
  // An order that has files already is taken as the source of the new one, which gives the draft
  // files to link.
  const { pkId } = await sandbox.row('fileLinks', { formMark: 'tova_workorders' })
  const related = { relatedTypeCode: 'FOLLOW', workOrderSources: [{ sourceType: 'WO', sourceReference: pkId }] }
  // The refusal holds for two calls, one for each of the two tries below; the third try gets
  // through.
  await sandbox.rules({ path: 'postAttachmentUpload', times: 2, answer: { success: false, message: '存储已满' } })
  const page = await openForm({ sourceData: { ...(await sourceOf('REPAIR', { name: '待补充' })), ...related } })
  await press(page, '存为草稿', '确定', '确定', '确定', '存为草稿', '确定', '确定', '确定')
  // Two tries but one save: the second must go on with the draft that the first has stored.
  expect(await saves()).toHaveLength(1)

  await front(page).getByLabel('详细描述').fill('后来想到的')
  await press(page, '存为草稿', '确定')
  await page.getByText('保存成功').waitFor()
  const drafts = await sandbox.rows('workOrders', { name: '待补充' })
  // The array has one element, so this also proves that the changed description went into the same
  // draft.
  expect(drafts).toMatchObject([{ description: '后来想到的' }])
  expect(await sandbox.rows('fileLinks', { pkId: drafts[0]!.id })).not.toEqual([])
})

test('A draft that is submitted untouched keeps its failure time, its activity and its other contact', async () => {
  await sandbox.change('workOrderTypes', { number: 'REPAIR' }, { rules: { customerConfig: 'NOT_REQUIRED' } })
  const { createWoParam } = await ownRepair()
  const { id: assetId } = await sandbox.row('assets', { number: 'A-2004' })
  // The activity must belong to the asset, and the sandbox has to hold one, or the assertion fails
  // the test here.
  const activity = (await sandbox.rows('standardActivities')).find(({ assetIds }) => assetIds.includes(assetId))!
  const kept = { failureTime: '2026-03-04 05:06:07', actId: activity.id, contactOther: '值班室 8021' }
  const page = await openForm({
    sourceData: { createWoParam: { ...createWoParam, assetId, name: '夜班漏水', ...kept } },
  })
  await press(page, '存为草稿', '确定', '确定')
  await page.getByRole('link').filter({ hasText: '夜班漏水' }).first().tap()
  await front(page).getByText(activity.name.zh_CN).waitFor()
  await press(page, '确认提交')
  // The draft is the first save and the submit the second; polling waits until the latter has
  // arrived.
  await expect.poll(saves).toHaveLength(2)
  // The time is the same, but it is sent with slashes where it was given with hyphens.
  expect((await saves())[1]).toMatchObject({ ...kept, failureTime: '2026/03/04 05:06:07', status: 'APPROVED' })
})

test("A fault and a customer's address come back with the draft, and a stored fault is deleted at once", async () => {
  // With this rule the type asks for a fault, which the test needs in order to add one.
  await sandbox.change('workOrderTypes', { number: 'INSTALL' }, { rules: { failure_required: '1' } })
  const asset = await sandbox.row('assets', { number: 'A-2004' })
  const customer = await sandbox.row('customers', { number: 'C0001' })
  const given = { assetId: asset.id, userOrgId: customer.id, userOrgName: customer.name.zh_CN }
  const page = await openForm({ sourceData: await sourceOf('INSTALL', given) })
  await page.getByRole('button', { name: '科创路' }).tap()
  await page.getByLabel('联系人').fill('门卫')
  await press(page, '添加故障', '密封件', '泄漏', '滴漏', '设备', '寿命到期', '确认提交', '存为草稿', '确定', '确定')

  await page.getByRole('link').filter({ hasText: '二号循环水泵：密封件 / 泄漏' }).first().tap()
  expect(await page.getByLabel('联系人').inputValue()).toBe('门卫')
  expect(await textOf(field(page, 'address'))).toMatch(/详细地址.*科创路/)
  await field(page, 'malfunctionNoOver').getByText('删除').tap()
  await page.getByRole('button', { name: '添加故障' }).waitFor()
  // No save has been pressed since the draft was opened, so the deletion went out by itself.
  expect(await sandbox.sent('deleteLineByLineId')).toHaveLength(1)
})

test('What was chosen in the fields that a company has added can be taken back', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  const choice = (label: string) => front(page).locator('.configured-field', { hasText: label })
  const open = (label: string) => choice(label).getByText(label).tap()
  await open('报修班次')
  // The shift is confirmed without choosing, which takes the value the picker stands on, 早班.
  await press(page, '确定')
  await open('作业许可')
  await page.getByRole('dialog').getByText('动火').tap()
  await press(page, '确认提交')
  await open('费用归属项目')
  await page.getByRole('dialog').getByRole('radio').first().tap()
  await press(page, '确认提交', '存为草稿', '确定', '确定')
  // Reads the row anew at each call, so the same check serves before and after the clearing.
  const stored = async () => {
    const { more } = await sandbox.row('workOrders', { name: '消防泵：故障维修' })
    return [more?.tova_ext_shift, more?.tova_ext_permits, more?.extFieldList]
  }
  expect(await stored()).toMatchObject(['早班', '动火', [{}]])

  await page.getByRole('link').filter({ hasText: '消防泵：故障维修' }).first().tap()
  await choice('作业许可').getByText('动火').waitFor()
  for (const label of ['报修班次', '作业许可', '费用归属项目']) {
    await open(label)
    // The pattern fits both 清除 and 清空, as the pickers don't share one word.
    await press(page, /^清[除空]$/)
  }
  await press(page, '存为草稿', '确定')
  // Cleared fields are stored as empty strings and an empty list, so the old values are
  // overwritten.
  expect(await stored()).toEqual(['', '', []])
})
