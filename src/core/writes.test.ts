// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { dialogs } from '@/runtime/dialogs'
import { appLayer } from '@/runtime/overlays'
import { CalledOff, pages, pressBack, registerPages, relaunch } from '@/runtime/pages'
import { http, HttpError, told } from './http'
import { Unsettled } from './saves'
import { session } from './session'
import { createSteps, reading, sending, sendOwnChanges, useWrite } from './writes'

const read = () => dialogs.modals.map(({ options }) => `${options.title}: ${options.content}`)

beforeEach(() => {
  dialogs.modals = []
  appLayer.overlays.splice(0)
})

test('A second tap does nothing until the first has ended, however it ended', async () => {
  const { run } = useWrite()
  const send = vi.fn<() => Promise<string>>().mockRejectedValueOnce(new HttpError(502)).mockResolvedValue('saved')
  expect(await Promise.all([run(send), run(send)])).toEqual([undefined, undefined])
  expect(send).toHaveBeenCalledOnce()
  expect(await run(send)).toBe('saved')
})

test("A fault of the app's own code is not taken for a refusal", async () => {
  await expect(useWrite().run(() => Promise.reject(new TypeError('broken')))).rejects.toThrow('broken')
})

test('Back calls off at once a save that still reads the record, and nothing is sent', async () => {
  const send = vi.fn<() => Promise<void>>()
  const saved = sending(() => sendOwnChanges({ seen: {}, mine: {} }, () => new Promise(() => {}), send))
  expect(pressBack()).toBe(true)
  await expect(saved).rejects.toBeInstanceOf(CalledOff)
  expect(send).not.toHaveBeenCalled()
  expect(pressBack()).toBe(false)
})

test('What a try without an answer has changed is changed back by the next, and what others did meanwhile stays', async () => {
  const lists = { rows: { id: ['id'], like: ['name'] } }
  const seen = { count: 2, note: '', rows: [] as { id?: string; name: string }[] }
  let books = seen
  const save = (mine: typeof seen, answer: () => Promise<void>) =>
    sendOwnChanges(
      { seen, mine, lists },
      async () => books,
      (record) => {
        books = { ...record, rows: record.rows.map((row, at) => ({ id: String(at + 1), ...row })) }
        return answer()
      },
    )
  const lost = save({ ...seen, count: 3, rows: [{ name: 'new' }] }, () => Promise.reject(new Unsettled('lost')))
  await expect(lost).rejects.toBeInstanceOf(Unsettled)
  expect(books).toMatchObject({ count: 3, rows: [{ id: '1' }] })

  books = { ...books, note: 'theirs' }
  await save(seen, () => Promise.resolve())
  expect(books).toEqual({ count: 2, note: 'theirs', rows: [] })
})

test('What the user has given up fails in silence, and so does what it still asks for', async () => {
  registerPages({ 'pages/main/main': { load: async () => ({ default: {} }) } })
  await relaunch('/pages/main/main')
  pages[0]!.shown = true
  session.init('http://host')
  let answerFirst = () => {}
  const first = new Promise<Response>((resolve) => (answerFirst = () => resolve(Response.json({ success: true }))))
  const fetching = vi.fn<(address: string) => Promise<Response>>(async (address) => {
    if (address.endsWith('first')) return first
    throw new TypeError('Failed to fetch')
  })
  vi.stubGlobal('fetch', fetching)

  const waited = reading(async () => {
    await http.get('first')
    await http.get('second')
  })
  expect(pressBack()).toBe(true)
  await expect(waited).rejects.toBeInstanceOf(CalledOff)
  answerFirst()
  await vi.waitFor(() => expect(fetching).toHaveBeenCalledTimes(2))
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(dialogs.toast).toBeUndefined()
  await http.get('third').catch(told)
  expect(dialogs.toast).toBeDefined()
})

test('Another try sends only the steps that were not accepted, with the answers of those that were', async () => {
  const steps = createSteps()
  const create = vi.fn(async () => 'id-1')
  const link = vi.fn<(id: string) => Promise<void>>().mockRejectedValueOnce(false).mockResolvedValue()
  const save = (content: string) =>
    steps.attempt(async () => {
      const id = await steps.step('工单', create, { content })
      await steps.step('附件', () => link(id))
    })
  await expect(save('old')).rejects.toBe(false)
  expect(read()).toEqual(['只完成了一部分: 已完成：工单。再次提交时只发送其余内容。'])

  dialogs.modals = []
  await save('changed since')
  steps.finish()
  expect(create).toHaveBeenCalledOnce()
  expect(link.mock.calls).toEqual([['id-1'], ['id-1']])
  expect(read()).toEqual(['部分修改未保存: 以下内容已按先前提交的保存：工单'])

  await save('the next')
  expect(create).toHaveBeenCalledTimes(2)
})
