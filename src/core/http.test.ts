// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { dialogs } from '@/runtime/dialogs'
import { appLayer } from '@/runtime/overlays'
import { pages, type Page } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { http, told } from './http'
import { saves } from './saves'
import { session } from './session'

/**
 * Stands in for `fetch` in the whole suite. A test gives it an answer or a rejection and can read
 * back from its calls what was sent.
 */
const answers = vi.fn<(address: string, init: RequestInit) => Promise<Response>>()
/**
 * Strings go out as they are, so a row can send HTML or an empty body; anything else becomes JSON.
 * Each call builds its own `Response`, because a body can be read only once and some tests send
 * two requests.
 */
const answer = (body: unknown, status = 200) =>
  answers.mockImplementation(
    async () => new Response(typeof body === 'string' ? body : JSON.stringify(body), { status }),
  )

beforeEach(() => {
  setActivePinia(createPinia())
  vi.stubGlobal('fetch', answers.mockReset())
  dialogs.modals = []
  dialogs.toast = undefined
  appLayer.overlays.splice(0)
  session.init('http://host/ierp')
  void session.startToken('fresh')
  // `endLogin` returns at once while this key is 'true', so a value left by an expired call would
  // keep the next test's dialog away.
  void storage.set('hasShowTokenError', 'false')
})

/**
 * Makes a rejection comparable. Errors give their message, while other thrown values pass
 * unchanged: a refused call throws the envelope's `success`, so it yields false, 'false' or even
 * true.
 */
const outcome = (call: Promise<unknown>) =>
  call.then(
    () => 'resolved',
    (error: unknown) => (error instanceof Error ? error.message : error),
  )
const shown = () => dialogs.modals.map(({ options }) => options.content)

// Only false, 'false' or an `errorCode` of 'fail' counts as failure, so a `success` of 'fail'
// resolves. The login dialog needs the number 1 as `error_code`; the text '1' is an ordinary
// refusal and shows its own message.
test.each([
  [{ success: true, errorCode: 'success' }, 'resolved', undefined],
  [{ success: 'fail', errorCode: 'success' }, 'resolved', undefined],
  [[{ accountId: '1' }], 'resolved', undefined],
  [{ success: true, errorCode: 'fail', message: 'No' }, true, 'No'],
  [
    { success: 'false', message: 'null' },
    'false',
    '数据加载出现错误，当前单据可能无法正确的展示与操作。请与管理员联系处理。',
  ],
  [{ success: false, message: 'LBL_SR_WF_ERROR!' }, false, '未找到匹配的工作流或者工作流启动失败，请联系系统管理员。!'],
  [{ success: false, error_code: '1', message: 'Other' }, false, 'Other'],
  [{ success: false, error_code: 1, message: 'Gone' }, false, '登录已失效，请重新登录！'],
])('The answer %j', async (body, result, text) => {
  answer(body)
  expect(await outcome(http.get('/x'))).toBe(result)
  expect(shown()).toEqual(text ? [text] : [])
})

// With status 200 the call rejects with the toast's text itself, as no `HttpError` exists. An
// error status rejects with that error, and for 502 the toast differs from its message.
test.each([
  ['', 200, '请检查网络是否正常！', '请检查网络是否正常！'],
  ['<html>Log in to the Wi-Fi</html>', 200, '请检查网络是否正常！', '请检查网络是否正常！'],
  ['<html>', 502, 'Request failed with status code 502', '系统正在维护，请稍后再试'],
  ['', 500, 'Request failed with status code 500', 'Request failed with status code 500'],
])('The body "%s" with status %i', async (body, status, result, toast) => {
  answer(body, status)
  expect(await outcome(http.get('/x'))).toBe(result)
  expect(dialogs.toast?.title).toBe(toast)
})

// A refusal still throws its `success`, but a network failure gives 'failed' in place of the text,
// since nobody has read that text.
test('A caller without feedback gets its failure in silence', async () => {
  answer({ success: false, message: 'No' })
  expect(await outcome(http.get('/x', {}, false))).toBe(false)
  answers.mockRejectedValue(new TypeError('failed'))
  expect(await outcome(http.get('/x', {}, false))).toBe('failed')
  expect([shown(), dialogs.toast]).toEqual([[], undefined])
})

// The last column counts the dialogs that say the save may have gone through. A refusal or a
// status below 500 is a clear no of the server, so it raises none; silence, HTML and 503 leave the
// outcome open.
test.each([
  ['no answer', () => answers.mockRejectedValue(new TypeError('failed')), 1],
  ['a text', () => answer('<html>'), 1],
  ['a server error', () => answer('', 503), 1],
  ['a refusal', () => answer({ success: false, message: 'No' }), 0],
  ['an address that is unknown', () => answer('', 404), 0],
])('After %s a save may be stored (%#)', async (fault, bend, questions) => {
  bend()
  // `told` swallows failures the user has read but rethrows a fault of the code, which would then
  // fail the test.
  await saves.post('/x', {}, undefined, fault).catch(told)
  expect(shown().filter((text) => text?.includes('可能已经保存'))).toHaveLength(questions)
})

test('What never left the phone is not stored', async () => {
  vi.stubGlobal('navigator', { onLine: false })
  answers.mockRejectedValue(new TypeError('failed'))
  await saves.post('/x').catch(told)
  expect([shown(), dialogs.toast?.title]).toEqual([[], '请检查网络是否正常！'])
  // This also lifts the `fetch` stub, which `beforeEach` lays again before the next test.
  vi.unstubAllGlobals()
})

test('A save without an answer that the books prove is taken', async () => {
  answers.mockRejectedValue(new TypeError('failed'))
  // The first check denies the save, which stays a failure and ends in `told` as undefined. From
  // the second on the proof holds, and the save resolves although `fetch` still rejects.
  const proof = vi.fn().mockResolvedValueOnce(false).mockResolvedValue(true)
  expect(await saves.post('/x', {}, proof).catch(told)).toBeUndefined()
  expect(await saves.post('/x', {}, proof)).toMatchObject({ success: true })
})

test('After a save without an answer the next one of its kind, by the same user, asks until one is taken', async () => {
  // Tells whether a save raises the question about an earlier one. The save is not awaited, since
  // an open question keeps it pending; either a dialog or a request shows which way it went.
  const asks = async (send: () => Promise<unknown>) => {
    dialogs.modals = []
    void outcome(send())
    await vi.waitFor(() => expect(dialogs.modals.length + answers.mock.calls.length).toBeGreaterThan(0))
    // Drops the counted calls but keeps the answer set before, so the next wait or count starts
    // from zero.
    answers.mockClear()
    return dialogs.modals.some(({ options }) => options.content?.includes('先前有一次提交'))
  }
  const transfer = () => saves.post('/transfer', {}, undefined, 'one')
  const signIn = (id: string) => session.keepUser({ id } as Parameters<typeof session.keepUser>[0])
  signIn('li')
  answers.mockRejectedValue(new TypeError('failed'))
  // Both calls go unanswered, yet only the transfer is asked about later; the repeated `saves.set`
  // goes straight out.
  await Promise.all([transfer(), saves.set('/tick', {})].map(outcome))
  answer({ success: true })

  expect(await asks(() => saves.set('/tick', {}))).toBe(false)
  // Same address, but another fourth argument: that makes it a save of a different kind.
  expect(await asks(() => saves.post('/transfer', {}, undefined, 'other'))).toBe(false)
  signIn('wang')
  expect(await asks(transfer)).toBe(false)
  signIn('li')
  expect(await asks(transfer)).toBe(true)
  // Until the question is answered the request is held back; a yes sends it once. Its success
  // settles the matter, so the last transfer asks nothing.
  dialogs.modals[0]!.answer(true)
  await vi.waitFor(() => expect(answers).toHaveBeenCalledOnce())
  expect(await asks(transfer)).toBe(false)
})

test('Calls that fail alike give one dialog', async () => {
  answer({ success: false, message: 'Closed' })
  // Both failures carry the same text, and `isRead` finds the first dialog still open when the
  // second arrives.
  await Promise.all([outcome(http.get('/x')), outcome(http.get('/y'))])
  expect(shown()).toEqual(['Closed'])
  dialogs.modals[0]!.answer(true)
  await outcome(http.get('/x'))
  expect(shown()).toEqual(['Closed'])
})

test('An expired answer to an earlier login says nothing of this one', async () => {
  answers.mockImplementation(async () => {
    // The token changes while the request is under way. `send` noted 'fresh' beforehand, so
    // `opened` sees a mismatch and leaves the new login alone, though the call still rejects.
    void session.startToken('newer')
    return new Response(JSON.stringify({ success: false, error_code: 1 }))
  })
  expect(await outcome(http.get('/x'))).toBe(false)
  expect([shown(), session.token()]).toEqual([[], 'newer'])
})

test.each([
  ['A sign-in page', true, []],
  ['Any other page', false, ['登录已失效，请重新登录！']],
])('%s, and a call without a login', async (_page, quits, texts) => {
  // Without a token the sent and the current one agree, so only `isSigningIn` decides whether the
  // dialog appears.
  void session.endToken()
  pages.push({ settings: { quits } } as Page)
  answer({ success: false, error_code: 1 })
  await outcome(http.get('/x'))
  expect(shown()).toEqual(texts)
  // The list of pages is shared by the module and `beforeEach` does not empty it.
  pages.splice(0)
})

// The token goes to the host given to `session.init`, even outside its path. Another port is
// another server, and the host's name inside a query counts for nothing.
test.each([
  ['/kapi/app/x', 'fresh'],
  ['http://host/files/x', 'fresh'],
  ['http://host:8080/x', undefined],
  ['https://elsewhere/x?from=http://host', undefined],
])('A call to %s carries the token "%s"', async (address, token) => {
  answer({ success: true })
  await http.get(address)
  const sent = new Headers(answers.mock.calls[0]![1].headers)
  // `Headers.get` gives null for an absent header, the table undefined.
  expect(sent.get('accessToken') ?? undefined).toBe(token)
})
