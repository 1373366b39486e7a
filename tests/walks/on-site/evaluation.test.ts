import { expect, test } from 'vitest'
import { openApp, sandbox } from '../support'
import { press } from './on-site'

test('A recorded acceptance is only shown; a new evaluation needs its stars, and one rating sets all', async () => {
  const { page } = await openApp({ path: '/?trial=OnSite' })
  await press(page, 'Recorded acceptance')
  expect(await page.getByLabel('验收意见').inputValue()).toBe('请整改后重新验收')
  expect(await page.getByLabel('验收意见').isDisabled()).toBe(true)
  await page.getByText('合计 ¥725').waitFor()
  await press(page, '取消')

  await press(page, 'New evaluation')
  await press(page, '确认提交')
  await page.getByText('请填写所有带 * 评价').waitFor()
  await press(page, '确定')
  await page.getByRole('radio', { name: '3' }).last().tap()
  await press(page, '确认提交')
  expect(JSON.parse(await page.getByLabel('handed back').innerText())).toMatchObject({
    acceptanceDetail: { result: false, isBackCost: true },
    evaluateTemplate: { lines: [{ value: '正常运行' }, { value: 3 }, { value: 3 }, { value: null }] },
  })
})

test('A rejected work order shows the report of its acceptance', async () => {
  const { id } = await sandbox.row('workOrders', { name: '增设检修平台' })
  const { page } = await openApp({ as: 'manager', at: '/pages/wo-detail/view/wo-detail', query: { woId: id } })
  await press(page, '查看验收报告')
  await page.getByRole('radio', { name: '不认可', checked: true }).waitFor()
  expect(await sandbox.sent('getWoCostList')).toEqual([{ woId: id }])
})

test('A cost whose type is named in two languages shows it in one', async () => {
  await sandbox.rules({ path: 'getWoCostList', merge: { typeName: { zh_CN: '差旅费', en_US: 'Travel' } } })
  const { page } = await openApp({ path: '/?trial=OnSite' })
  await press(page, 'Recorded acceptance')
  await page.getByText('维修费用').waitFor()
  expect(await page.getByText(/^差旅费/).count()).toBeGreaterThan(0)
  expect(await page.getByText('zh_CN').count()).toBe(0)
})
