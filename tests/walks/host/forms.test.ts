/*
 * Checks how forms end when another site embeds the app in a frame and opens it by link.
 * `openLink` gives both sides: `app` for the form and `host` for the embedding page, whose last
 * heard message tells whether the app asked to be closed. A form opened by the link itself closes
 * the frame, one opened from a list goes back to it.
 */
import { expect, test } from 'vitest'
import { atRest, sandbox } from '../support'
import { arrival, click, heard, openLink } from './host'

test.each(['create-wo', 'create-sr'])('%s has the link’s asset fixed, and its exit closes the frame', async (page) => {
  const { id: assetId } = await sandbox.row('assets', { number: 'A-1001' })
  const { host, app } = await openLink({ page, assetId })
  await arrival(app, page)
  await app.getByRole('button', { name: /故障/ }).first().click()
  // Counting does not wait, so the form has to be still before the absence of a dialog means
  // anything.
  await atRest(app)
  // A click on the asset would open a choice if it could be changed.
  await app.locator('.edit-line', { hasText: '630吨液压机' }).first().click()
  expect(await app.getByRole('dialog').count()).toBe(0)

  await click(app, '退出')
  // A type has been chosen by now, so the exit has to be confirmed.
  await app.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => heard(host)).toBe('closeWindow')
  expect(await host.locator('main iframe').count()).toBe(0)
})

test('The exit of a form that was opened from a list leads back to the list', async () => {
  const { host, app } = await openLink({ page: 'sr-list' }, { as: 'clerk' })
  await arrival(app, 'sr-list')
  await click(app, 'plus')
  await arrival(app, 'create-sr')
  await click(app, '退出')
  await arrival(app, 'sr-list')
  // The frame belongs to the list as well, so it must stay open.
  expect(await heard(host)).not.toBe('closeWindow')
})

test('The exit of a conversion closes the frame, and asks first once a type is chosen', async () => {
  const { id: sourceId } = await sandbox.row('requests', { name: '二号空压机加装流量计' })
  const openConversion = async () => {
    const opened = await openLink({ page: 'sr-to-wo', sourceId })
    await arrival(opened.app, 'sr-create-wo')
    // The asset comes from the source request, so its name shows that the request has been loaded.
    await opened.app.getByText('二号螺杆空压机').first().waitFor()
    return opened
  }
  const looked = await openConversion()
  // Nothing is chosen yet, so the frame closes without a question.
  await looked.app.getByRole('button', { name: '退出' }).click()
  await expect.poll(() => heard(looked.host)).toBe('closeWindow')

  const { host, app } = await openConversion()
  await app.locator('.tova-tag').first().click()
  await click(app, '退出')
  await app.getByRole('alertdialog').getByText('当前输入的内容将不会被保存').waitFor()
  // While the question is open the host must not have been told anything; only the confirmation
  // closes the frame.
  expect(await heard(host)).not.toBe('closeWindow')
  await app.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => heard(host)).toBe('closeWindow')
})
