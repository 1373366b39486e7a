/*
 * Follows one request through its life as a draft: it is filled and put aside, opened again from
 * its detail page, edited and submitted. The sandbox's rows are compared by the draft's id, so the
 * walk shows that submitting changes the stored draft.
 */
import { expect, test } from 'vitest'
import { press } from '../steps'
import { openApp, sandbox } from '../support'
import { field, textOf } from './form'
import { fillContact, openRequestForm, requestPage, requestSource } from './request-form'

test('A draft comes back with its fault and its fields, and is submitted as the same request', async () => {
  const assetId = (await sandbox.row('assets', { number: 'A-2004' })).id
  const form = await openRequestForm({ sourceData: await requestSource('FAULT', { assetId }) })
  await form.getByLabel('对生产的影响').fill('停产')
  await press(form, '添加故障', '密封件', '泄漏', '存为草稿', '确定')
  const { id } = await sandbox.row('requests', { name: '二号循环水泵：密封件 / 泄漏', status: 'DRAFT' })
  // Gives the draft a file link, copied from an existing one of the same form. pkId stands after
  // the spread so that it replaces the owner of the copy.
  await sandbox.add('fileLinks', { ...(await sandbox.row('fileLinks', { formMark: 'tova_servicerequest' })), pkId: id })

  const { page } = await openApp({ as: 'clerk', at: '/pages/sr-detail/view/sr-detail', query: { srId: id } })
  await page.getByRole('button', { name: /编辑/ }).first().tap()
  expect(await page.getByLabel('对生产的影响').inputValue()).toBe('停产')
  expect(await textOf(field(page, 'malfunctionNoOver'))).toBe('密封件 / 泄漏 删除')
  await fillContact(page)
  await press(page, '确认提交')
  await requestPage(page).getByText('钱工').first().waitFor()
  expect(await sandbox.row('requests', { id })).toMatchObject({ status: 'APPROVED', more: { tova_ext_effect: '停产' } })
  // One fault and one link must remain: submitting may neither store them a second time nor drop
  // them.
  expect(await sandbox.rows('faults', { srId: id })).toHaveLength(1)
  expect(await sandbox.rows('fileLinks', { pkId: id })).toHaveLength(1)
})
