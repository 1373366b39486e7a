/*
 * Walks through the settings page in a browser, both before and after a sign-in: typing a server
 * address, choosing a data centre, time format, language or colours, then saving or leaving.
 * openSetup gets there without a sign-in, choose handles one dialog, and toHome signs in to show
 * what the settings led to. Results are read from the page, from what the app has stored, and from
 * the requests the sandbox has logged. Rules and held requests have to be in place before the tap
 * or key that sends the request.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { holdBack, seen } from '../steps'
import { atOnce, atRest, openApp, sandbox, signIn, type AppOptions } from '../support'

const loginPage = '[data-path="pages/tova-login/view/tova-login"]'
const setupPage = '[data-path="pages/setup/setup"]'
const articles = '[data-path="pages/kbartical-detail/kbartical-tree"]'
/**
 * Kept as a string because a JavaScript number can not hold it exactly: this id and the one ending
 * in 601 would both round to a number ending in 600.
 */
const eastern = '1672839450112345602'
const refusal = '服务器地址错误'

const field = (page: Page) => page.getByLabel('服务器地址')
const save = (page: Page) => page.getByText('保存配置信息').tap()

const toSetup = async (page: Page) => {
  await page.getByText('设置/setup').tap()
  await page.waitForSelector(setupPage)
}

const openSetup = async (options?: AppOptions) => {
  const app = await openApp(options)
  await toSetup(app.page)
  return app
}

/**
 * Waiting for the home page matters to callers that go on to read the log or the storage: by then
 * the login has been answered.
 */
const toHome = async (page: Page, user: string) => {
  await signIn(page, user)
  await page.waitForSelector('[data-path="pages/main/main"]')
}

/**
 * Picks one option in a dialog and confirms it. The button may read Chinese or English, since
 * choosing a language can change the labels. Waiting until the dialog has left the DOM keeps a
 * following call from finding the old one.
 */
const choose = async (page: Page, line: string, choice: string) => {
  await page.getByText(line).first().tap()
  await page.getByRole('dialog').getByText(choice, { exact: true }).tap()
  await page
    .getByRole('dialog')
    .getByText(/^(确定|确认提交|OK|Submit)$/)
    .tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
}

test('A typed address is cleaned, and a wrong one refused at once', async () => {
  const { page, stored } = await openSetup()
  await page.getByText('指定服务器地址').tap()

  // The message has to vanish before the next address is tried. Otherwise the second pass could
  // take the first refusal for its own.
  for (const address of ['Http://192.168.1.10', `http://${'a'.repeat(60)}/A`]) {
    await field(page).fill(address)
    await field(page).press('Enter')
    await seen(page, refusal)
    await page.getByText(refusal).waitFor({ state: 'detached' })
  }
  // The last refused address is still in the field, so the save must refuse it too, and the
  // missing deployment-way shows that nothing was written for it.
  await save(page)
  await seen(page, refusal)
  expect(await stored('deployment-way')).toBeUndefined()

  await field(page).fill(' http://192.168.1.10/ierp/')
  await field(page).press('Enter')
  await expect.poll(() => field(page).inputValue()).toBe('http://192.168.1.10/ierp')
})

test('A save waits for the data centres of a server just typed, and the next sign-in goes there', async () => {
  const { page, address } = await openSetup()
  await page.getByText('指定服务器地址').tap()
  await field(page).fill(`${address}/east/ierp`)
  // Enter was not pressed, so the save comes straight after the typing and has to cope with a list
  // of data centres that is not there yet.
  await save(page)
  await page.waitForSelector(setupPage, { state: 'detached' })

  await toHome(page, 'both')
  const login = (await sandbox.log()).find(({ path }) => path.endsWith('userLogin'))
  // The path shows that the typed prefix /east/ierp is used, and the header that a data centre of
  // that server was already set when the login was sent.
  expect(login).toMatchObject({ path: '/east/ierp/kapi/app/tova_setup/userLogin', headers: { accountid: eastern } })

  // Dropping the login makes the sign-in after the reload fail. Its message is confirmed, and the
  // settings can then be reached from the login page again.
  await sandbox.rules({ path: 'userLogin', drop: true })
  await page.reload()
  await page.getByText('确定').tap()
  await toSetup(page)
  await page.getByText('自动连接').tap()
  await save(page)
  await seen(page, '可访问多个数据中心，请选择其一')
  // This user has several data centres, so the save has to stop and ask. An empty list proves that
  // no login was sent on a guess.
  expect((await sandbox.log()).filter(({ path }) => path.endsWith('postLogin'))).toEqual([])
  await toHome(page, 'both')
})

test('A new server gets no password that was typed for another; the same one does', async () => {
  const { page, address } = await openApp()
  await toHome(page, 'tech')
  await sandbox.rules({ path: 'postLogin', drop: true })
  await page.reload()
  await page.getByText('确定').tap()
  // Called without a rule, this lifts the drop set above. If it stayed, the sign-in that the save
  // starts would be cut off as well.
  await sandbox.rules()

  await toSetup(page)
  // The server is unchanged here, so the save leads to the home page without the password being
  // typed again.
  await save(page)
  await page.waitForSelector('[data-path="pages/main/main"]')

  await sandbox.rules({ path: 'postLogin', drop: true })
  await page.reload()
  await page.getByText('确定').tap()
  await toSetup(page)
  await page.getByText('指定服务器地址').tap()
  await field(page).fill(`${address}/ierp`)
  await save(page)
  await page.waitForSelector(setupPage, { state: 'detached' })
  // The typed address counts as another server: the password field is empty, and no userLogin has
  // carried the old password there.
  expect(await page.inputValue('input[name=password]')).toBe('')
  expect((await sandbox.log()).filter(({ path }) => path.endsWith('userLogin'))).toEqual([])
})

test('What was chosen before the sign-in stands after it, however late the server takes it', async () => {
  const { page, stored } = await openSetup()
  await choose(page, '时间格式', '12小时制')
  await save(page)
  await page.waitForSelector(setupPage, { state: 'detached' })
  // The delay gives the rest of the sign-in time to overtake the saving of the settings, so a
  // value loaded meanwhile could replace the chosen one.
  await sandbox.rules({ path: 'putUserTimezoneAndLang', delayMs: 500 })
  await toHome(page, 'tech')
  expect(await stored('time-format')).toBe('hh:mm:ss')
})

test('A server with several data centres lets one be chosen, which is there again at the next opening', async () => {
  const { page, address, stored } = await openSetup()
  await page.getByText('指定服务器地址').tap()
  await field(page).fill(`${address}/east/ierp`)
  await field(page).press('Enter')
  await choose(page, '选择数据中心', '澄川制造（培训）')
  // The centre picked here is not the eastern one, so a save that ignored the choice and took that
  // id would be noticed.
  expect(await stored('accountId')).not.toBe(eastern)
  await save(page)
  await page.waitForSelector(setupPage, { state: 'detached' })
  await toSetup(page)
  await seen(page, '澄川制造（培训）')
})

test('A look at another server that is not saved leaves the sign-in as it was', async () => {
  const { page, address } = await openSetup()
  await page.getByText('指定服务器地址').tap()
  await field(page).fill(`${address}/ierp`)
  await save(page)
  await page.waitForSelector(setupPage, { state: 'detached' })
  await toSetup(page)
  await field(page).fill(`${address}/east/ierp`)
  await field(page).press('Enter')
  // Waiting for this row makes sure that the other server's list has arrived before the user goes
  // back. Leaving earlier would not test a finished look.
  await seen(page, '选择数据中心')
  await page.goBack()
  await page.waitForSelector(setupPage, { state: 'detached' })
  await toHome(page, 'tech')
})

test('The list of a former address does not count', async () => {
  const { page, address, stored } = await openSetup()
  await page.getByText('指定服务器地址').tap()
  // The hold is set before the address is typed. asked settles once the request is on its way, and
  // release lets it go on.
  const former = await holdBack(page, /east.*getAllDatacenters/)
  await field(page).fill(`${address}/east/ierp`)
  await field(page).press('Enter')
  await former.asked

  await field(page).fill(`${address}/ierp`)
  await field(page).press('Enter')
  await expect.poll(() => stored('accountId')).toBe('1672839450112345601')
  former.release()
  // The late list needs time to be handled before the checks. Looked at too early, the id ending
  // in 601 would stand even if the list were about to replace it.
  await atRest(page)
  expect(await stored('accountId')).toBe('1672839450112345601')
  expect(await page.getByText('选择数据中心').count()).toBe(0)
})

test('A save does not wait for a server that the user has given up', async () => {
  const { page, address, stored } = await openSetup()
  await page.getByText('指定服务器地址').tap()
  const givenUp = await holdBack(page, /east.*getAllDatacenters/)
  await field(page).fill(`${address}/east/ierp`)
  await save(page)
  await givenUp.asked
  // The eastern request is never released in this test, so the page can close only if the save has
  // turned to the new address.
  await field(page).fill(`${address}/ierp`)
  await field(page).press('Enter')
  await page.waitForSelector(setupPage, { state: 'detached' })
  expect(await stored('alone-api')).toBe(encodeURIComponent(`${address}/ierp`))
})

test('The device’s zone is offered; without one the save asks for it', async () => {
  const { page: inChina } = await openSetup()
  await seen(inChina, '北京')

  // With Europe/Paris no zone is filled in, so the save stops with a question and stores no
  // deployment-way.
  const { page, stored } = await openSetup({ timezone: 'Europe/Paris' })
  await save(page)
  await seen(page, '请选择时区')
  expect(await stored('deployment-way')).toBeUndefined()
})

test('Language and colours: saved they stay, cancelled the language goes back', async () => {
  const { page, stored } = await openSetup()
  await choose(page, '语言/Language', 'English')
  await seen(page, 'Localization')
  // The button already reads Cancel because the chosen language shows at once, before any save.
  // Going back must then bring the Chinese login page again.
  await page.getByText('Cancel', { exact: true }).tap()
  await page.waitForSelector(setupPage, { state: 'detached' })
  await page.locator(loginPage).getByText('登录', { exact: true }).first().waitFor()

  await toSetup(page)
  await choose(page, '语言/Language', 'English')
  await page.getByText('主题配色').tap()
  await page.getByRole('dialog').getByText('工程-黄黑').tap()
  await page.getByText('Submit', { exact: true }).tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.getByText('Save configurations').tap()
  await page.waitForSelector(setupPage, { state: 'detached' })

  await page.reload()
  await seen(page, 'Log in')
  expect(await stored('themeName')).toBe('CONSTR_YELLOW')
  const shell = await page.locator('.app').evaluate((app) => getComputedStyle(app).getPropertyValue('--Shell'))
  // A custom property can come back with the white space of its declaration, hence the trim before
  // the comparison.
  expect(shell.trim()).toBe('#161616')
})

test('The signed-in user’s settings go to the server, and what it refuses can be saved again', async () => {
  const { page, stored } = await openApp()
  await toHome(page, 'tech')
  await page.getByText('我的').tap()
  await page.getByText('设置/Setup').tap()
  await page.waitForSelector(setupPage)
  expect(await page.getByRole('radio').first().isDisabled()).toBe(true)

  await choose(page, '时间格式', '12小时制')
  await choose(page, '语言/Language', 'English')
  // The refusal holds for one call, so the first save fails and the second, with the same choices,
  // gets through.
  await sandbox.rules({ path: 'putUserTimezoneAndLang', times: 1, answer: { success: false, message: '时区不可用' } })
  await page.getByText('Save configurations').tap()
  await seen(page, '时区不可用')
  await page.getByText('OK', { exact: true }).tap()
  // The page shows English by now, but the stored language must stay as it was until the server
  // has agreed.
  expect(await stored('locale')).toBe('zh-Hans')

  await page.getByText('Save configurations').tap()
  await seen(page, 'Get update')
  await page.locator('.tab-bar').getByText('Home').waitFor()
  expect(await stored('locale')).toBe('en')
  // The refused attempt is in the log as well, so the last entry is the one that counts. English
  // is sent as en_US but stored as en, and the 12-hour choice is sent as hh:mm:ss.
  expect((await sandbox.log()).findLast(({ path }) => path.endsWith('putUserTimezoneAndLang'))?.body).toEqual({
    inteUserTimezone: '320881823238577152',
    inteUserLang: 'en_US',
    userDateFormat: 'yyyy-mm-dd',
    userTimeFormat: 'hh:mm:ss',
  })
})

test('Who leaves while his settings are being saved is not called back', async () => {
  const { page } = await openApp()
  await toHome(page, 'tech')
  await page.getByText('我的').tap()
  await page.getByText('设置/Setup').tap()
  await page.waitForSelector(setupPage)
  const saving = await holdBack(page, /putUserTimezoneAndLang/)
  // The wait is set up before the save and awaited after the release, so a quick response is not
  // missed. Only after it can the check tell whether the finished save has pulled the user away
  // from the articles.
  const saved = page.waitForResponse(/getUserInfo/)
  await save(page)
  await saving.asked
  await atOnce(() => page.goBack())
  await page.getByText('知识文章').tap()
  await page.waitForSelector(articles)
  saving.release()
  await saved
  expect(await page.locator(articles).count()).toBe(1)
})
