/*
 * Picks a stored contact, adds two that exist nowhere but in the picker, confirms, then opens the
 * picker again and unticks one. Unsaved contacts have no id to tell them apart, so their names and
 * remarks must do.
 */
import { expect, test } from 'vitest'
import { answer } from '../steps'
import { field, start, tap } from './steps'

test('The contact picker keeps unsaved contacts apart, returns their remarks and makes the first the main one', async () => {
  const page = await start('Contacts of a lead')
  await page.getByRole('checkbox').filter({ hasText: '晨湖物流' }).tap()
  for (const name of ['甲', '乙']) {
    await tap(page, '添加新联系人')
    const typed = {
      姓名: name,
      联系电话: '1',
      电子邮箱: 'a@example.com',
      联系人身份: '工程师',
      联系人部门: '技术部',
      备注说明: `${name}的备注`,
    }
    for (const [label, text] of Object.entries(typed)) await field(page, label).fill(text)
    await tap(page, '添加')
    // The sheet must be gone before the next contact, or its fields would be filled a second time.
    await field(page, '姓名').waitFor({ state: 'detached' })
  }
  await tap(page, '确定(3)')
  await expect.poll(async () => (await answer(page)).peoples.length).toBe(3)

  await tap(page, 'Contacts of a lead')
  await page.locator('[aria-checked=true]', { hasText: '乙' }).tap()
  await tap(page, '确定(2)')
  // 甲 has no id because it was never saved. It comes first and is therefore the main contact; the
  // stored one has its 19 digits and loses the flag.
  await expect
    .poll(async () => (await answer(page)).peoples)
    .toMatchObject([
      { contactName: '甲', contId: null, description: '甲的备注', mainContactFlag: true },
      { contId: expect.stringMatching(/^\d{19}$/), mainContactFlag: false },
    ])
})
