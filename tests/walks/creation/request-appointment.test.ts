/*
 * Walks a service request whose visit is set to a period, from the form to the stored request. The
 * submit button serves as the probe: each refusal has to mark the time that is missing, and
 * turning the wheels for that field moves the refusal on to the next one.
 */
import { expect, test } from 'vitest'
import { clock, daysFrom } from '../../../sandbox/data/values'
import { press } from '../steps'
import { sandbox } from '../support'
import { field, textOf, turnTo } from './form'
import { fillContact, openRequestForm, requestPage, requestSource, submits } from './request-form'

test('An appointed period asks for its start, then for its end, and the request shows it', async () => {
  // Tomorrow as year, month and day strings. The same parts turn the wheels below and, joined by
  // slashes, give the expected times.
  const day = clock(daysFrom(new Date(), 1)).slice(0, 10).split('-')
  const { id: managementClassId } = await sandbox.row('classes', { number: 'ME' })
  const page = await openRequestForm({ sourceData: await requestSource('SERVICE', { managementClassId }) })
  await fillContact(page)
  await press(page, /时间段/)
  for (const [line, hour] of [
    ['maintenanceStartTime', '09'],
    ['maintenanceFinishTime', '11'],
  ] as const) {
    await press(page, '确认提交')
    expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 预约可处理时间 确定')
    await press(page, '确定')
    // The alert reads the same for both ends, so the marked field is what tells which time is
    // missing.
    expect(await page.locator('.gap').getAttribute('data-field')).toBe(line)
    await field(page, line).tap()
    await turnTo(page, [...day, hour, '30'])
  }
  await press(page, '确认提交')
  await requestPage(page).getByText('2小时').waitFor()
  expect(await submits()).toMatchObject([
    {
      maintenanceTime: 'DESIGNATED',
      appointmentCode: 'section',
      startTime: `${day.join('/')} 09:30:00`,
      finishTime: `${day.join('/')} 11:30:00`,
    },
  ])
})
