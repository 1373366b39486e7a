// @vitest-environment node

import { getRequestListener } from '@hono/node-server'
import { JSEncrypt } from 'jsencrypt'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { accounts } from './accounts'
import { centres, tenant } from './data/centres'
import { id } from './data/values'
import type { Envelope } from './envelope'
import { createSandbox } from './server'
import type { Logged, Rule } from './testing'

/**
 * The tests sign in as several accounts with this one password, so the accounts they use have to
 * share it.
 */
const password = accounts[0]!.password
/**
 * The sandbox reads this through a closure, so assigning a later date moves its clock in the
 * middle of a test.
 */
let now: Date
let sandbox: ReturnType<typeof createSandbox>

// Each test gets its own sandbox at a fixed time; otherwise a changed password or a bent answer
// would reach the tests after it.
beforeEach(() => {
  now = new Date('2026-03-05T02:00:00Z')
  sandbox = createSandbox('1.2.3', () => now)
})

// Puts console.info back even when the test that replaced it has failed.
afterEach(() => vi.restoreAllMocks())

/**
 * Having something to send makes it a POST, otherwise it is a GET; another method has to be named.
 * It returns the body alone, so a test that needs the status or raw bytes calls sandbox.request
 * itself.
 */
const ask = async <Answer = Envelope>(
  path: string,
  sent?: object,
  headers: Record<string, string> = {},
  method = sent ? 'POST' : 'GET',
) => {
  // Stays undefined when nothing is sent, because a GET request must not have a body.
  const body = sent && JSON.stringify(sent)
  const answer = await sandbox.request(path, {
    method,
    body,
    headers: { 'content-type': 'application/json', ...headers },
  })
  return (await answer.json()) as Answer
}

const login = '/ierp/kapi/app/tova_common_login'

/**
 * Gives undefined when the login is refused, so tests can check success by the token alone.
 */
const signIn = async (username: string, typed = password, dataCenterNumber = 'main') => {
  const place = { dataCenterNumber, tenantNumber: tenant.number, clusterNumber: tenant.cluster }
  const answer = await ask(`/zolapi${login}/postLogin`, { username, password: typed, ...place })
  return (answer.data as { accessToken: string } | undefined)?.accessToken
}

/**
 * The tests' probe for whether a token is accepted, at the main data centre unless another path is
 * given.
 */
const userInfo = (accessToken: string, path = '/ierp') =>
  ask(`${path}/kapi/app/tova_assets/getUserInfo`, undefined, { accessToken })

/**
 * JSEncrypt returns false when it cannot encrypt, for example for too long a text; the cast hides
 * that from the type.
 */
const encrypted = (publicKey: string, text: string) => {
  const crypt = new JSEncrypt()
  crypt.setPublicKey(publicKey)
  return crypt.encrypt(text) as string
}

describe('unified login', () => {
  // The last two columns show that a right password is not enough: "tech" enters main but not
  // east, while "both" enters east. The second row signs in with a number in place of a user name.
  it.each([
    ['tech', password, 'main', true],
    ['13800010001', password, 'main', true],
    ['both', password, 'east', true],
    ['tech', 'wrong', 'main', false],
    ['nobody', password, 'main', false],
    ['tech', password, 'east', false],
  ])('%s with %s into %s: %s', async (user, typed, centre, works) => {
    expect(Boolean(await signIn(user, typed, centre))).toBe(works)
  })

  it('names the data centres of a user at the address that was called', async () => {
    // The headers stand for a phone that comes through an https proxy. The addresses must be built
    // from them, or the app would be sent to a host it cannot reach.
    const { data } = await ask(`/zolapi${login}/getTenantList?username=both`, undefined, {
      host: 'phone.test:5173',
      'x-forwarded-proto': 'https',
    })
    expect((data as { qehUrl: string }[]).map(({ qehUrl }) => qehUrl)).toEqual([
      'https://phone.test:5173/ierp',
      'https://phone.test:5173/east/ierp',
    ])
  })
})

describe('tokens', () => {
  // The same answer is expected for a token that is old, empty or from another data centre.
  const isExpired = { success: false, error_code: 1 }

  it('serve at their own data centre until they are old', async () => {
    const token = (await signIn('tech'))!
    expect(await userInfo(token)).toMatchObject({ success: true })
    expect(await userInfo(token, '/east/ierp')).toMatchObject(isExpired)
    expect(await userInfo('')).toMatchObject(isExpired)
    // Thirteen hours later the token that worked above has to be refused, with nothing else
    // changed.
    now = new Date(now.getTime() + 13 * 3_600_000)
    expect(await userInfo(token)).toMatchObject(isExpired)
  })

  it('do not make an unknown operation known', async () => {
    // Signed in on purpose: without a token the answer could be about the login and would prove
    // nothing about the operation.
    const answer = await ask('/ierp/kapi/app/tova_assets/getNothing', undefined, {
      accessToken: (await signIn('tech'))!,
    })
    expect(answer).toMatchObject({
      success: false,
      message: expect.stringContaining('tova_assets/getNothing') as string,
    })
  })
})

describe('faults', () => {
  const area = '/ierp/kapi/app/tova_maint_pf'
  const woId = id('workOrders', 1)

  // The first case sends nothing and is a GET with one parameter too many; the second posts a time
  // with slashes where dashes are expected. The last column is a piece of the text that the fault
  // must contain.
  it.each([
    ['a parameter', `${area}/getWoAndWoop?woId=1&size=20`, undefined, 'GET tova_maint_pf/getWoAndWoop takes no size'],
    [
      'a form of time',
      `${area}/saveShutdownRecordInfo`,
      { woId, startTime: '2026/03/05 10:00:00' },
      '2026/03/05 10:00:00',
    ],
  ])('tell of %s that an operation does not take', async (_, path, sent, told) => {
    await ask(path, sent, { accessToken: (await signIn('tech'))! })
    // The whole list is compared, so exactly one fault may be there, and signing in must not have
    // added another.
    expect(await ask<string[]>('/sandbox/faults')).toEqual([expect.stringContaining(told)])
  })
})

describe('stand-alone login', () => {
  const { accountId } = centres.find(({ number }) => number === 'east')!

  // The cipher is base64 and can contain "+", "/" and "=", so it is encoded for a URL before it is
  // sent.
  const enter = (accessKey: string, cipher: string, account = accountId) =>
    ask(
      '/east/ierp/kapi/app/tova_setup/userLogin',
      { useraccount: 'both', accessKey, password: encodeURIComponent(cipher) },
      { accountId: account },
    )

  it('reads the encrypted password once', async () => {
    // The same accessKey goes with the request for the public key and with the login, which ties
    // the cipher to its key pair.
    const accessKey = 'bothABCDEFGHIJKL'
    const { publicKey } = await ask<{ publicKey: string }>(
      `/east/ierp/auth/getPublicKey.do?accessKey=${accessKey}&accountId=${accountId}`,
    )
    const cipher = encrypted(publicKey, password)

    // The order matters: a login with the wrong account must not use up the key, since the next
    // one succeeds with the same cipher. After that success the cipher is worthless, and the last
    // try fails.
    expect(await enter(accessKey, cipher, '1')).toMatchObject({ errorcode: 'login.loginWrongAccountException' })
    const { data } = await enter(accessKey, cipher)
    expect(await userInfo((data as { accessToken: string }).accessToken, '/east/ierp')).toMatchObject({ success: true })
    expect(await enter(accessKey, cipher)).toMatchObject({ success: false })
  })
})

it('lets a forgotten password be replaced by who reads the picture and the SMS', async () => {
  // The SMS is only a line on the console, so the spy both silences it and lets the test read the
  // code.
  const sms = vi.spyOn(console, 'info').mockImplementation(() => {})
  const step = (name: string, query: Record<string, string>) =>
    ask<Envelope & { msg?: string }>(`${login}/${name}?${new URLSearchParams({ phone: 'tech', ...query }).toString()}`)

  const { content, vCode: token } = (await step('getVerifyCode', {})).data as { content: string; vCode: string }
  const picture = Buffer.from(content.split(',')[1]!, 'base64').toString()
  // Reads the captcha out of the SVG: only the figures stand as a single digit between two tags,
  // so joining them in order gives the code.
  const code = [...picture.matchAll(/>(\d)</g)].map(([, figure]) => figure).join('')

  // Too early, as the captcha is not solved yet. This refusal leaves the token valid, and the same
  // call succeeds after the right code.
  expect(await step('sendVerifyPhone', { vCode: token })).toMatchObject({ success: false })
  expect(await step('validateVerifyCode', { vCode: 'x', token })).toMatchObject({ success: false })
  expect(await step('validateVerifyCode', { vCode: code, token })).toMatchObject({ success: true })
  expect(await step('sendVerifyPhone', { vCode: token })).toMatchObject({ success: true })

  const reset = async (next: string) => {
    const { publicKey } = (await step('getPublicKey', { accessKey: 'tech1' })).data as { publicKey: string }
    return ask(`${login}/resetPassword`, { phone: 'tech', accessKey: 'tech1', password: encrypted(publicKey, next) })
  }
  // An SMS has been sent but its code not confirmed, so the reset has to fail even with a well
  // encrypted password.
  expect(await reset('new-secret')).toMatchObject({ success: false })
  // The line ends with the code, which has six figures because it is drawn from 100000 to 999999.
  expect(await step('validatePhoneCode', { code: String(sms.mock.calls[0]![0]).slice(-6) })).toMatchObject({
    success: true,
  })
  // Taken before the change, to show below that a new password also ends the sessions opened with
  // the old one.
  const before = (await signIn('tech'))!
  expect(await reset('new-secret')).toMatchObject({ success: true })

  expect(await userInfo(before)).toMatchObject({ error_code: 1 })
  expect(await signIn('tech')).toBeUndefined()
  expect(await signIn('tech', 'new-secret')).toBeTruthy()
})

it('keeps what operations change until it is reset', async () => {
  const token = (await signIn('tech'))!
  // The time zone is sent as an id but read back by its name, so the check below also covers the
  // lookup.
  const settings = {
    inteUserTimezone: '320855051515990016',
    inteUserLang: 'en_US',
    userDateFormat: 'dd/mm/yyyy',
    userTimeFormat: 'hh:mm:ss',
  }
  await ask('/ierp/kapi/app/tova_assets/putUserTimezoneAndLang', settings, { accessToken: token })
  expect((await userInfo(token)).data).toMatchObject({
    userTimezoneNumber: 'Europe/London',
    userLang: 'en_US',
    userDateFormat: 'dd/mm/yyyy',
  })
  // The reset brings back the settings but not the login: the token from before is still accepted
  // on the next line.
  await ask('/sandbox/reset', {})
  expect((await userInfo(token)).data).toMatchObject({ userTimezoneNumber: 'Asia/Shanghai', userLang: 'zh_CN' })
})

it('keeps an uploaded file for those who are signed in', async () => {
  const accessToken = (await signIn('tech'))!
  // Sent without the ask helper, which would set a JSON content type; here the request has to
  // write its own, with the boundary of the form.
  const body = new FormData()
  // The byte 255 never occurs in UTF-8, so a sandbox that handled the file as text would change it
  // and fail the comparison.
  body.append('file', new File([new Uint8Array([0, 255, 10])], 'photo.jpg', { type: 'image/jpeg' }))
  const { url } = (await (
    await sandbox.request('/ierp/attachment/uploadFile.do', { method: 'POST', body, headers: { accessToken } })
  ).json()) as { url: string }

  // The token stands in the address here instead of a header, the way an image element has to send
  // it.
  const file = await sandbox.request(`${url}?access_token=${accessToken}`)
  expect(file.headers.get('content-type')).toBe('image/jpeg')
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0, 255, 10])
  expect(await ask(url)).toMatchObject({ error_code: 1 })
})

describe('home page', () => {
  // Pairs each count on the home page with the list it stands for; a new card needs a line here to
  // be checked.
  const lists: Record<string, string> = {
    woopGoingNum: 'getWoopGoingList',
    selfNum: 'getWoopBeacceptedList?assignMethod=SELF',
    manualNum: 'getWoopBeacceptedList?assignMethod=MANUAL',
    woopWrdNum: 'GetWoopWRDList',
    srSpendingNum: 'getSrPendingStatusList',
    waitCloseNum: 'GetWaitCloseWoList',
    woopReportNum: 'GetWoopReportListApi',
    srByCurrentNum: 'getSrByCurrentUserList',
    draftTaskNum: 'getConfirmedByMaintConfigApi',
    multiTaskNum: 'getMultiWoopList',
    woopParticipantsNum: 'getWoopParticipantsPageApi',
  }

  it.each(accounts.map(({ user }) => user))('counts for %s what its lists hold', async (user) => {
    const headers = { accessToken: (await signIn(user))! }
    const { data } = await ask('/ierp/kapi/app/tova_maint_pf/getCardSumNum', undefined, headers)
    for (const [count, list] of Object.entries(lists)) {
      const page = (await ask(`/ierp/kapi/app/tova_maint_pf/${list}`, undefined, headers)).data as { totalSize: number }
      // The name of the list is in both arrays only so that a failure tells which list is off.
      expect([list, page.totalSize]).toEqual([list, (data as Record<string, number>)[count]])
    }
  })

  it('pages and sorts the tasks of the day', async () => {
    const headers = { accessToken: (await signIn('tech'))! }
    const page = async (number: number, size: number) => {
      const orders = [{ orderBy: 'workorder_operations.woop_schedualed_finish', sorter: 'asc' }]
      const answer = await ask(
        '/ierp/kapi/app/tova_maint_pf/getWoopTodayPage',
        { page: number, size, type: 'ALL', orders },
        headers,
      )
      return (answer.data as { data: { woopSchedualedFinish: string }[] }).data.map((row) => row.woopSchedualedFinish)
    }
    const whole = await page(0, 100)
    // Guards the test itself: with eight rows or fewer, the second page below would be empty and
    // paging would go unproved.
    expect(whole.length).toBeGreaterThan(8)
    expect(whole).toEqual(whole.toSorted())
    // Pages count from 0, so page 0 of size 8 holds rows 0 to 7 and page 2 of size 4 holds rows 8
    // to 11. Together they must be the first twelve, with no gap or repeat.
    expect([...(await page(0, 8)), ...(await page(2, 4))]).toEqual(whole.slice(0, 12))
  })
})

describe('rules', () => {
  const tenants = `/zolapi${login}/getTenantList`
  const lay = (rules: Rule[]) => ask('/sandbox/rules', rules, {}, 'PUT')

  it('bend as many answers as they say, the first that fits', async () => {
    // Both rules fit the same request. The first answers once and is used up, then the second
    // gives its 502, and the third request gets the real answer.
    await lay([
      { path: 'username=tech', times: 1, answer: { success: 'fail' } },
      { path: 'getTenantList', times: 1, status: 502 },
    ])
    expect(await ask(`${tenants}?username=tech`)).toEqual({ success: 'fail' })
    expect((await sandbox.request(`${tenants}?username=tech`)).status).toBe(502)
    expect(await ask(`${tenants}?username=tech`)).toMatchObject({ success: true })
  })

  it('drop a connection, and the log tells', async () => {
    // A dropped connection needs a real socket, which sandbox.request does not have, so this test
    // listens on a free port chosen by the system.
    const server = createServer(getRequestListener(sandbox.fetch, { overrideGlobalObjects: false })).listen(0)
    const origin = `http://localhost:${(server.address() as AddressInfo).port}`
    await lay([{ path: 'postLogin', drop: true, times: 1 }])
    const enter = () => fetch(`${origin}/zolapi${login}/postLogin`, { method: 'POST', body: '{"username":"x"}' })
    await expect(enter()).rejects.toThrow()
    expect((await enter()).status).toBe(200)
    server.close()

    // The dropped request is number 1 and the answered one number 2, so asking for what follows 1
    // leaves a single entry. Laying the rules has taken no number.
    const log = await ask<Logged[]>('/sandbox/log?after=1')
    expect(log).toMatchObject([{ n: 2, method: 'POST', path: `/zolapi${login}/postLogin`, body: { username: 'x' } }])
    expect(log[0]!.headers).toHaveProperty('host')
  })
})
