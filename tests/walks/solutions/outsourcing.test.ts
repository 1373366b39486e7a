/*
 * Takes one outsourcing request through its whole life in a single session, from refused hand-ins
 * to its deletion. Each step works on the record that the one before has left, so their order
 * cannot change. What the user sees is checked by waiting for texts, and what the server gets by
 * the logged bodies of saveOutsourceReqInfo.
 */
import { expect, test } from 'vitest'
import { meter, openRequest } from '../requests/request-page'
import { front, press } from '../steps'
import { atRest, sandbox } from '../support'

test('An application is checked, handed in, read-only; once withdrawn it is a draft to edit, save unchecked and delete', async () => {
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
  await press(page, 'back')
  await page.getByText('当前输入的内容将不会被保存').waitFor()
  await press(page, '取消', '确认提交')

  const listed = page.locator('.page-frame:not(.covered) .sr-detail').getByText('带压开孔 & 焊接')
  await listed.tap()
  await front(page).getByText('吊运管段').waitFor()
  expect(await page.getByLabel('申请概述').isDisabled()).toBe(true)
  await press(page, '撤销申请')
  await press(page, '确定')
  await front(page).getByText('暂存').waitFor()
  await listed.tap()
  expect(await page.getByLabel('申请概述').isEditable()).toBe(true)
  // The lists must be equally long, so exactly two saves have gone out: the hand-in with status B
  // and the withdrawal with A. The two refused hand-ins above have therefore sent nothing.
  expect(await sandbox.sent('saveOutsourceReqInfo')).toMatchObject([
    { id: null, status: 'B', createTime: expect.stringMatching(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:00$/) },
    { status: 'A', entryList: [{ entryType: 'service', serviceAmount: '900' }] },
  ])

  const draft = page.locator('.page-frame:not(.covered) .sr-detail').getByText('暂存')
  await press(page, '添加材料费')
  await page.getByPlaceholder('请输入/选择材料').fill('石墨垫片')
  await press(page, '确认提交')
  await page.getByText('请选择计量单位').waitFor()
  await page.locator('[data-field=uomName]').tap()
  await page.getByRole('radio', { name: '套' }).tap()
  await press(page, '确认提交')
  await page.getByLabel('预计单价').fill('0.125')
  // A price of 0.125 gives 0.13, rounded up at the half cent, while the request further down still
  // carries the unrounded price.
  await page.getByText('￥0.13').waitFor()
  await press(page, '确认提交')
  // A draft may lack the name that a hand-in demands. It is then found by its status, as no name
  // is left to look for.
  await page.getByLabel('申请概述').fill('')
  await press(page, '存为草稿', '确定')
  await draft.tap()
  await front(page).getByText('石墨垫片').waitFor()
  expect((await sandbox.sent('saveOutsourceReqInfo')).at(-1)).toMatchObject({
    status: 'A',
    name: '',
    entryList: [
      { entryType: 'service' },
      { entryType: 'material', itemName: '石墨垫片', uomName: '套', price: 0.125, amount: 0.13 },
    ],
  })

  await front(page).locator('.footer-bar').getByRole('button', { name: '删除' }).tap()
  await atRest(page)
  await press(page, '确定')
  // The detail page must be in front first. While the form still covers it, `draft` matches
  // nothing, and the wait for 'detached' would pass before anything is deleted.
  await page.locator('.page-frame:not(.covered) .sr-detail').waitFor()
  await draft.waitFor({ state: 'detached' })
})
