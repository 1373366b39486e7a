/*
 * Walks through the replacement of a forgotten password: the account with its picture code, the
 * code from the SMS, the new password, and a login with it. The same steps run on two kinds of
 * server, which differ in how the page is reached and how the account is found. The helpers build
 * on one another: a recovery page is opened, the account is found on it, and then its picture can
 * be read. Both codes are read as a user would get them, from the drawing and from the printed
 * message.
 */
import type { Page } from 'playwright-core'
import { afterEach, beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { asked, holdBack } from '../steps'
import { atRest, openApp, sandbox } from '../support'

/** The sandbox prints the SMS codes that it "sends". */
let printed: MockInstance<typeof console.info>
// The spy has to stand before a code is sent, and it also keeps the messages out of the test's
// output.
beforeEach(() => void (printed = vi.spyOn(console, 'info').mockImplementation(() => {})))
afterEach(() => printed.mockRestore())
/**
 * Takes the code from the latest message alone: 'SMS to tech: 123456' gives '123456'. Before any
 * message, or after one of another form, it gives ''.
 */
const smsCode = () => /SMS to \w+: (\d+)/.exec(String(printed.mock.lastCall?.[0]))?.[1] ?? ''

const openRecovery = async (kind: 'unify' | 'alone') => {
  const { page, address } = await openApp()
  if (kind === 'unify') {
    await page.getByText('忘记密码').tap()
    return page
  }
  // The first app serves here to learn the server's address and the id of its account. Both go
  // into the storage with which a second app starts, after the first is closed.
  const [account] = (await (await fetch(`${address}/ierp/auth/getAllDatacenters.do`)).json()) as { accountId: string }[]
  const storage = {
    'deployment-way': 'private',
    'login-type': 'alone',
    'alone-api': encodeURIComponent(`${address}/ierp`),
    accountId: account!.accountId,
  }
  await page.context().close()
  const { page: alone } = await openApp({ storage })
  await alone.getByText('忘记密码').tap()
  return alone
}

const field = (page: Page, name: string) => page.locator(`.forget-password [name=${name}]`)
const next = (page: Page) => page.locator('.forget-password .tova-button').tap()

/** Touching the field brings a new picture: read that one. */
const typePictureCode = async (page: Page) => {
  const picture = page.locator('.forget-password .picture img')
  // Read before the focus, which replaces the picture. Without the wait below, the figures could
  // be those of the former picture, whose code no longer counts.
  const former = await picture.getAttribute('src')
  await field(page, 'picture-code').focus()
  await expect.poll(() => picture.getAttribute('src')).not.toBe(former)
  // The source is a data address: behind its comma stands the drawing in base64. Its figures stand
  // singly between tags, so 4, 0 and 7 are joined to '407'.
  const drawing = Buffer.from((await picture.getAttribute('src'))!.split(',')[1]!, 'base64').toString()
  await field(page, 'picture-code').fill([...drawing.matchAll(/>(\d)</g)].map(([, figure]) => figure).join(''))
}

/** Keyboards put a blank behind a word. */
const findAccount = async (page: Page, kind: 'unify' | 'alone', user = 'tech') => {
  await field(page, 'username').pressSequentially(`${user} `)
  // On 'unify' the tap looks the account up; on 'alone' the step with the picture comes without
  // it.
  if (kind === 'unify') await next(page)
  await page.getByText('登录账号信息验证').waitFor()
}

test.each(['unify', 'alone'] as const)('A forgotten password is replaced on a server of the kind %s', async (kind) => {
  const page = await openRecovery(kind)
  await findAccount(page, kind)
  await typePictureCode(page)
  // Entering the account field again without a change must not look the account up anew: the count
  // below stays at 1, or at 0 on 'alone'.
  await field(page, 'username').focus()
  await next(page)
  await page.getByText('手机验证').waitFor()
  expect(await asked('getTenantList')).toHaveLength(kind === 'unify' ? 1 : 0)
  await field(page, 'sms-code').fill(smsCode())
  await next(page)

  const reset = async (password: string, repetition = password) => {
    await field(page, 'new-password').fill(password)
    await field(page, 'confirm-password').fill(repetition)
    await next(page)
  }
  // Five characters, one short of the least length.
  await reset('fresh')
  await page.getByText('密码长度最小为6位').waitFor()
  await reset('fresh-1', 'fresh-2')
  await page.getByText('两次密码不一致').waitFor()
  // The page itself has refused both tries, before it asked for a key.
  expect(await asked('getPublicKey')).toEqual([])

  await reset('fresh-1')
  await page.getByText('密码被重置成功').waitFor()
  const [key] = await asked('getPublicKey')
  const [sent] = await asked('resetPassword')
  // Five word characters follow the name directly, so the blank typed behind 'tech' must have been
  // cut off.
  expect(key?.query.accessKey).toMatch(/^tech\w{5}$/)
  expect(sent?.body).toMatchObject({ accessKey: key?.query.accessKey, phone: 'tech' })
  // Searches the whole request, not just the body, for the password in plain text.
  expect(JSON.stringify(sent)).not.toContain('fresh-1')

  await page.locator('.login [name=username]').fill('tech')
  await page.locator('.login [name=password]').fill('fresh-1')
  await page.locator('.login .tova-button').tap()
  await page.waitForSelector('[data-path="pages/main/main"]')
})

test('An account that nobody knows gets no picture', async () => {
  const page = await openRecovery('unify')
  await findAccount(page, 'unify', 'no body')
  await page.getByText('用户名/相关身份信息不存在').waitFor()
  // The blank at the end is cut off, the one inside the name stays.
  expect((await asked('getTenantList')).at(-1)?.query.username).toBe('no body')
  expect(await field(page, 'picture-code').count()).toBe(0)
  expect(await page.locator('.forget-password .tova-button').isEnabled()).toBe(false)

  await field(page, 'username').fill('both')
  // Leaving the field is enough to look the account up; no tap on the button is needed.
  await field(page, 'username').blur()
  await page.locator('.forget-password .picture img').waitFor()
  await page.getByText('澄川制造（本部）').tap()
  // The second entry of the menu is chosen, and the next picture must come from the server that
  // belongs to it.
  await page.getByRole('menuitem').nth(1).tap()
  await typePictureCode(page)
  expect((await asked('getVerifyCode')).at(-1)?.query.qehUrl).toMatch(/east/)
})

test('After a change of the account the step waits for its picture, and asks for no SMS with the former one', async () => {
  const page = await openRecovery('unify')
  await findAccount(page, 'unify', 'both')
  await typePictureCode(page)
  const picture = page.locator('.forget-password .picture img')
  const former = await picture.getAttribute('src')
  // With the answer for the new account held back, the tap falls while the former picture and its
  // typed code still stand. The step may not go on with them.
  const account = await holdBack(page, /getTenantList/)
  await field(page, 'username').fill('tech')
  await next(page)
  await account.asked
  await atRest(page)
  account.release()
  await expect.poll(() => picture.getAttribute('src')).not.toBe(former)
  expect(await asked('validateVerifyCode')).toEqual([])
  expect(await page.getByText('登录账号信息验证').isVisible()).toBe(true)
})

test('After a lost answer the step can be tried again, and a minute later another SMS be had', async () => {
  const page = await openRecovery('alone')
  // Installed before the countdown starts, so that its minute can be run through at once.
  await page.clock.install()
  await findAccount(page, 'alone')
  await typePictureCode(page)
  await sandbox.rules({ path: 'verifyCode4Pwd', drop: true })
  await next(page)
  await page.clock.runFor(1000)
  await expect.poll(() => asked('verifyCode4Pwd')).not.toEqual([])
  await expect.poll(() => page.locator('.forget-password .tova-button').isEnabled()).toBe(true)
  // Lifts the rule that drops answers, so that the second try gets through.
  await sandbox.rules()
  await next(page)
  await page.clock.runFor(1000)

  const resend = page.locator('.forget-password .resend')
  await resend.waitFor()
  expect(await resend.innerText()).toMatch(/^重新发送\(\d+s\)$/)
  expect(await resend.isEnabled()).toBe(false)
  await page.clock.runFor(60_000)
  expect(await resend.innerText()).toBe('重新发送')
  // Kept before the new request, as `smsCode` knows just the latest message. Another SMS takes a
  // newly typed picture code as well.
  const first = smsCode()
  await typePictureCode(page)
  await resend.tap()
  await expect.poll(smsCode).not.toBe(first)
})
