/*
 * Lets a login run out in the middle of work, and checks what outlives the new sign-in. Each test
 * has the sandbox refuse a request, goes on until somebody is signed in again, and then looks at
 * the page that shows and at what was sent or stored. Forms and their text must be kept for the
 * same user, while another user must find nothing of them.
 */
import { expect, test } from 'vitest'
import { enter, item, pump, saves, submit, tap, type } from '../checks/checks'
import { openRequestForm, requestSource } from '../creation/request-form'
import { arrival, click, openLink } from '../host/host'
import { asked, front, onPage } from '../steps'
import { openApp, password, sandbox, signIn } from '../support'
import { openFinding, openTask } from '../tasks/task'

/**
 * The refusal holds for one request, so whatever follows the new sign-in is answered as usual. A
 * path as wide as '/kapi/' catches the next call of that kind, so the rule has to be set right
 * before the step that shall fail.
 */
const expires = (path: string) => sandbox.rules({ path, times: 1, answer: { success: false, error_code: 1 } })

test('Where a login expires at a save, the app signs in again, and one tap stores what stands there', async () => {
  const { page } = await openApp()
  await signIn(page)
  await page.getByText(pump).first().tap()
  await onPage(page, 'task-detail')
  await enter(page, '水泵运行检查')
  await tap(item(page, '轴封无泄漏'), '正常')
  await type(item(page, '出口压力'), '0.5')
  await item(page, '其他发现').getByRole('textbox').fill('护罩松动')

  await expires('PostCheckListRecAndLineBatchSave')
  await tap(page, '确认提交')
  await tap(page, '确定')
  await onPage(page, 'edit-inspection-item')
  await submit(page)
  // Two saves are right here: the refused one, and the one that the second submit sends. A third
  // would store the list again.
  const [refused, taken, ...more] = await saves()
  expect(more).toEqual([])
  expect(taken!.checklistRecLines).toEqual(refused!.checklistRecLines)
  // The test signs in by hand once, so the second login is the app's own.
  expect(await sandbox.sent('postLogin')).toHaveLength(2)
  await onPage(page, 'task-detail')
})

test('In the frame of the host, the form waits below the sign-in, also while the settings are looked at', async () => {
  const { id: assetId } = await sandbox.row('assets', { number: 'A-1001' })
  const { id: typeId } = (await sandbox.rows('requestTypes'))[0]!
  const contact = { contactName: '钱工', contactPhone: '13700000001' }
  const { app } = await openLink({ page: 'create-sr', assetId, typeId, ...contact }, { as: 'clerk' })
  await arrival(app, 'create-sr')
  await app.getByLabel('详细描述').fill('异响')
  await expires('postSrSave')
  await click(app, '确认提交')
  await click(app, '确定')
  // The settings open on top of the sign-in, and going back must lead to the sign-in again, with
  // the form still below both.
  await app.getByText('设置/setup').click()
  await arrival(app, 'setup')
  await click(app, 'back')
  await app.fill('input[name=username]', 'clerk')
  await app.fill('input[name=password]', password)
  await click(app, '登录')
  await arrival(app, 'create-sr')
  await click(app, '确认提交')
  await arrival(app, 'sr-detail')
  // The refused save has stored nothing and the second has stored once, so a single row bears this
  // text.
  expect(await sandbox.rows('requests', { description: '异响' })).toHaveLength(1)
})

test('Back on the sign-in page leaves a filled form to its user', async () => {
  const page = await openRequestForm({ sourceData: await requestSource('FAULT') })
  await front(page).getByLabel('详细描述').fill('异响')
  await expires('/kapi/')
  // Choosing an asset asks the server, and this is where the form meets the expired login.
  await front(page).getByText('设备/资产').tap()
  await tap(page, '确定')
  // Going back does not get round the sign-in: it is still asked for, and the form then shows with
  // its text.
  await page.goBack()
  await signIn(page, 'clerk')
  await onPage(page, 'create-sr')
  expect(await front(page).getByLabel('详细描述').inputValue()).toBe('异响')
})

test('The files of a group and of its task that waited are asked for with the new login', async () => {
  const page = await openTask(pump)
  await enter(page, '水泵运行检查')
  await expires('/kapi/')
  await tap(page, '确认提交')
  await tap(page, '确定')
  await signIn(page, 'tech')
  await onPage(page, 'edit-inspection-item')
  await front(page).locator('.tile[data-type=file]').getByRole('button').tap()
  // The last `getUserInfo` was sent after the second sign-in, so its header bears the new token.
  // Files carry the token in their address instead, and an address made before the expiry would
  // still hold the old one.
  const token = (await asked('getUserInfo')).at(-1)!.headers.accesstoken
  expect((await asked('pump-manual.pdf')).at(-1)!.query.access_token).toBe(token)

  await page.goBack()
  await page.goBack()
  await onPage(page, 'task-detail')
  // The task's page lay below during the sign-in; its pictures too must have got new addresses.
  const picture = front(page).locator('.tile[data-type=image] img').first()
  expect(await picture.getAttribute('src')).toContain(token)
})

test('A colleague who signs in instead comes to his own home page, and sends nothing that was typed before', async () => {
  const page = await openTask(pump)
  const finding = await openFinding(page)
  await finding.fill('有油迹')
  // Set before the field is left, because leaving it sets off the request that is to be refused.
  await expires('/kapi/')
  await finding.blur()
  await tap(page, '确定')
  await signIn(page, 'manager')
  await onPage(page, 'pages/main/main')
  // A single frame means that no page of the former user lies below, to which the colleague could
  // go back.
  expect(await page.locator('.page-frame').count()).toBe(1)
  expect(await sandbox.sent('PostWorkOrderUpdateApi')).toEqual([])
})
