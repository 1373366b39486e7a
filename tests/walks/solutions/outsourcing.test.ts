import { expect, test } from 'vitest'
import { press } from '../on-site/on-site'
import { meter, openRequest } from '../requests/request-page'
import { front } from '../steps'
import { atRest, sandbox } from '../support'

test('An application is checked, handed in, read-only, and editable again once it is withdrawn', async () => {
  const { page } = await openRequest(meter, 'tech')
  await press(page, '创建委外申请')
  await press(page, '确认提交')
  await page.getByText('请选择创建时间').waitFor()
  await press(page, '确定')
  await page.locator('[data-field=createTime]').tap()
  await atRest(page)
  await press(page, /^确[定认]/)
  await press(page, '确认提交')
  await page.getByText('请填写申请概述').waitFor()
  await press(page, '确定')
  await page.getByLabel('申请概述').fill('带压开孔 & 焊接')
  await page.getByText('委外类型').tap()
  await page.getByRole('radio', { name: '单次采购' }).tap()
  await press(page, /^确[定认]/)

  await press(page, '添加服务费')
  await page.locator('[data-field=serviceItemName]').tap()
  await page.getByRole('radio', { name: '起重吊装' }).tap()
  await press(page, '确认提交')
  await page.getByLabel('费用项描述').fill('吊运管段')
  await page.getByLabel('预计工作量').fill('2')
  await page.getByLabel('预计费用').fill('900')
  await press(page, '确认提交')
  await press(page, '确认提交')

  const listed = page.locator('.page-frame:not(.covered) .sr-detail').getByText('带压开孔 & 焊接')
  await listed.tap()
  await front(page).getByText('吊运管段').waitFor()
  expect(await page.getByLabel('申请概述').isDisabled()).toBe(true)
  await press(page, '撤销申请')
  await press(page, '确定')
  await front(page).getByText('暂存').waitFor()
  await listed.tap()
  expect(await page.getByLabel('申请概述').isEditable()).toBe(true)
  expect(await sandbox.sent('saveOutsourceReqInfo')).toMatchObject([
    { id: null, status: 'B', createTime: expect.stringMatching(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:00$/) },
    { status: 'A', entryList: [{ entryType: 'service', serviceAmount: '900' }] },
  ])
})
