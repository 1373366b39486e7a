/*
 * Changes a request in the sandbox while its page stands open, then acts on that page. A new cause
 * must appear in the sheet, and a changed status must stop the action with a notice and without a
 * dialog. atRest comes before each change, so that the page surely holds the old state.
 */
import { expect, test } from 'vitest'
import { press, seen, sheet } from '../steps'
import { atRest, sandbox } from '../support'
import { actionsOn, curtain, leak, openRequest } from './request-page'

test('What a colleague has done while the page stood open shows before anything is sent', async () => {
  const { page, request } = await openRequest(leak, 'tech')
  await atRest(page)
  await sandbox.change('faults', { srId: request.id }, { causeManual: '冻裂' })
  await press(page, '完善信息')
  await sheet(page).getByText('冻裂').waitFor()

  const other = await openRequest(curtain, 'tech')
  await atRest(other.page)
  await sandbox.change('requests', { name: curtain }, { status: 'CLOSED' })
  await press(other.page, '驳回')
  await seen(other.page, '申请的状态已变化')
  expect(await actionsOn(other.page)).toEqual([])
  expect(await other.page.getByRole('dialog').count()).toBe(0)
})
