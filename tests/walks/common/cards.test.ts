/*
 * Tests two pieces on trial pages: a downtime card that counts by the clock of the signed-in user,
 * and an evaluation sheet that must be complete before it is sent. The first test fixes the page's
 * time and moves it by hand, so durations are exact. The second answers by touch and compares the
 * one request in the sandbox's log.
 */
import { expect, it } from 'vitest'
import { drag } from '../steps'
import { atRest, openApp, sandbox } from '../support'

it("measures a downtime by the user's clock, wherever the phone is", async () => {
  // The user's zone differs from the phone's, so a duration taken from the phone's clock would
  // come out wrong.
  const user = JSON.stringify({ id: '1', userTimezoneNumber: 'Europe/Berlin' })
  const { page } = await openApp({
    path: '/?trial=Cards',
    timezone: 'America/New_York',
    storage: { locale: 'zh-Hans', 'current-user-info': user },
  })
  await page.locator('#typed-downtime').waitFor()
  // Half past two in the afternoon in Berlin.
  await page.clock.setFixedTime('2024-05-10T12:30:03Z')
  await page.fill('[name=downtime-start]', '2024-05-08 13:25:00')

  const card = page.locator('#typed-downtime')
  // From 13:25:00 on the 8th to 14:30:03 on the 10th is 2 days, 1 hour, 5 minutes and 3 seconds.
  // By the New York clock, 08:30:03, it would be 1 day and 19 hours.
  await card.getByText('停用时长： 2 天 1 小时 5 分钟 3 秒').waitFor()
  // `[^]*` also crosses line breaks. The start is shown without its seconds.
  expect(await card.innerText()).toMatch(/^因故障停用[^]*2024-05-08 13:25[^]*暂未恢复$/)
  const frame = () => card.evaluate((element) => getComputedStyle(element).borderColor)
  expect(await frame()).toBe('rgb(220, 27, 14)')

  // One second later the card must have moved on by itself, with no input touched.
  await page.clock.setFixedTime('2024-05-10T12:30:04Z')
  await card.getByText('5 分钟 4 秒').waitFor()

  await page.selectOption('[aria-label=theme]', 'TEST_ONLY')
  expect(await frame()).toBe('rgb(137, 64, 0)')

  // An end 45 seconds after the start stops the count, and units that are zero are left out.
  await page.fill('[name=downtime-end]', '2024-05-08 13:25:45')
  await card.getByText('停用时长： 45 秒').waitFor()
  expect(await card.innerText()).toMatch(/^因故障停用,现已恢复[^]*2024-05-08 13:25$/)
})

it('scrolls the evaluation sheet, asks for what is required and sends the answers', async () => {
  const { page } = await openApp({ path: '/?trial=Cards,Objects,Evaluation' })
  await page.getByRole('button', { name: '服务评价' }).tap()
  const questions = page.locator('.questions')
  await questions.waitFor()
  await atRest(page)

  const { x, y, width, height } = (await questions.boundingBox())!
  // The finger moves up from near the bottom, 4 pixels inside the right edge, which scrolls the
  // content down.
  await drag(page, [x + width - 4, y + height - 20], [x + width - 4, y + 40])
  await expect.poll(() => questions.evaluate((element) => element.scrollTop)).toBeGreaterThan(50)

  const submit = page.getByRole('button', { name: '提交' })
  await submit.tap()
  const dialog = page.getByRole('alertdialog').filter({ hasText: '为必须评价项' })
  // Three required questions are open, and each has its own message. The tap closes one, and the
  // wait lets the next settle before it is tapped.
  for (let left = 3; left > 0; left--) {
    await dialog.getByRole('button').tap()
    await atRest(page)
  }
  expect(await dialog.count()).toBe(0)
  const section = (name: string) => questions.locator('section').filter({ hasText: name })
  await section('总体满意度').getByRole('radio').nth(3).tap()
  await section('响应速度').getByRole('radio').nth(4).tap()
  // The second tap replaces the first: the fifth choice gives way to the second, which is sent as
  // 2.
  await section('响应速度').getByRole('radio').nth(1).tap()
  await section('设备目前的状态').getByText('正常运行').tap()
  await submit.tap()
  await questions.waitFor({ state: 'detached' })

  const sent = (await sandbox.log()).filter(({ path }) => path.endsWith('/PostAppraisalRecordBatchSave'))
  expect(sent).toHaveLength(1)
  const answers = sent[0]!.body as Record<string, { value: unknown }>
  // The keys are the places of the questions, counted from 0, and the fourth radio gives 4. Places
  // 2 and 3 were not answered and are missing from the request.
  expect(Object.entries(answers).map(([place, { value }]) => [place, value])).toEqual([
    ['0', 4],
    ['1', 2],
    ['4', '正常运行'],
  ])
})
