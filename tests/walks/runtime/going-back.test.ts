/*
 * Leaves a page by Back while something is still loading, and checks that nothing of it reaches
 * the user afterwards. Answers are held back or delayed to keep the mask up, and the key is
 * pressed through atOnce, since a normal press would wait for that mask to go.
 */
import { expect, test } from 'vitest'
import { front, holdBack, onPage, press } from '../steps'
import { atOnce, atRest, openApp, sandbox } from '../support'
import { openTask, operations, pump, reason } from '../tasks/task'

test('Who goes back while a write still reads has called it off, keeps what he typed, and hears no more of it', async () => {
  await sandbox.change('tasks', { name: pump }, { status: 'PRECANCEL' })
  await sandbox.rules({ path: 'GetSrListByWo', times: 2, status: 502 })
  const page = await openTask(pump, { as: 'manager' })
  await press(page, '取消')
  await reason(page).fill('重复报修')
  const answer = await holdBack(page, /GetSrListByWo/)
  await page.getByRole('button', { name: '确定' }).last().tap()
  const status = page.getByRole('status')
  await status.getByText('加载中').waitFor()
  // Makes sure that the read is under way, so that Back interrupts it and not a moment before it.
  await answer.asked
  await atOnce(() => page.keyboard.press('Escape'))
  await status.waitFor({ state: 'detached' })
  answer.release()
  expect(await status.count()).toBe(0)
  expect(await reason(page).inputValue()).toBe('重复报修')
  // Even with the answer released, the cancelled action must not have gone on to its write.
  expect(await operations()).toEqual([])
})

test('The mask of a form that still loads does not follow the user to the page below', async () => {
  const { page } = await openApp({ as: 'manager' })
  await page.getByText('今日任务').waitFor()
  // The main page has to load before the delay is set, so that the form is what waits.
  await atRest(page)
  await press(page, 'create')
  // No answer comes while this walk lasts.
  await sandbox.rules({ delayMs: 600_000 })
  await page.getByRole('button', { name: '服务申请', exact: true }).tap()
  await onPage(page, 'create-sr')
  const mask = page.getByRole('status').getByText('加载中')
  await mask.waitFor()
  await atOnce(() => page.keyboard.press('Escape'))
  await front(page).getByText('今日任务').waitFor()
  // A tap waits until no mask is left, so one that had followed the user here would fail this
  // step.
  await front(page).getByRole('button', { name: 'create' }).tap()
  await page.getByRole('button', { name: '服务申请', exact: true }).waitFor()
})
