// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { session } from '@/core/session'
import { notices, push } from '@/runtime/device/push'
import { pages, registerPages, relaunch } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import { setCid } from './push-messages'

/** Stands for the push service: what it says, the app hears. */
let say: (name: string, data: unknown) => void

// Constructing the class points `say` at that connection, so a test speaks on the newest one. The
// data is turned into JSON here, so an argument that is JSON text already gets encoded twice. That
// lets the tests send both forms that `messageOf` takes, a record and its text.
vi.stubGlobal(
  'EventSource',
  class extends EventTarget {
    constructor() {
      super()
      say = (name, data) => this.dispatchEvent(new MessageEvent(name, { data: JSON.stringify(data) }))
    }
  },
)

/**
 * The requests in the order sent, each as the last part of its address without the query, then its
 * body if it has one, as in `ChangeMessageStatus {"msgid":"8"}`.
 */
const asked: string[] = []
/**
 * The name of the request that the stubbed server answers with `success: false`.
 */
let refused = ''

beforeEach(async () => {
  setActivePinia(createPinia())
  session.init('http://host/ierp')
  session.keepUser({ id: '1' })
  void session.startToken('token')
  asked.length = 0
  refused = ''
  // Emptied in place, because the app holds this same array.
  notices.splice(0)
  const load = async () => ({ default: {} })
  const paths = ['main/main', 'sr-detail/view/sr-detail', 'wo-detail/view/wo-detail', 'task-detail/view/task-detail']
  registerPages(
    Object.fromEntries([...paths, 'external-webview/external-webview'].map((path) => [`pages/${path}`, { load }])),
  )
  await relaunch('/pages/main/main')
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    const name = address.split('/').at(-1)!.split('?')[0]!
    asked.push(`${name} ${String(body ?? '')}`.trim())
    const data = name === 'getAppraisalResults' ? { woId: '5', woopId: '6', woSiteId: '0' } : 3
    return Response.json({ success: name !== refused, data })
  })
  push.connect('/push')
})

/**
 * The listeners start their work without handing back a promise, so a test has nothing to await
 * and gives them 20 ms instead.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20))
/**
 * The pages above the bottom one, which `relaunch` has put there.
 */
const open = () => pages.slice(1).map(({ path, query }) => `${path.split('/').at(-1)} ${JSON.stringify(query)}`)
/**
 * The record's id is larger than the greatest integer that a number holds exactly,
 * 9007199254740991. Passing it through a number anywhere on the way would change its digits and
 * fail the tests.
 */
const message = { bizType: 'tova_servicerequest', bizDataId: '9007199254740993001', messageId: '8' }
const opened = 'sr-detail {"srId":"9007199254740993001"}'

test('The tap that started the app opens its record once the user is known, and only once', async () => {
  say('client', 'phone-1')
  expect(await push.ready()).toBe('phone-1')
  say('tapped', JSON.stringify(message))
  await settled()
  // No listener is set before `setCid`, so the tap has to be kept until then.
  expect(open()).toEqual([])

  // Every visit sets the listeners again. A tap that was handed out each time would open three
  // pages and mark the message three times.
  for (let visit = 0; visit < 3; visit++) await setCid('phone-1')
  await settled()
  expect(open()).toEqual([opened])
  expect(asked.filter((call) => call.startsWith('ChangeMessageStatus'))).toEqual(['ChangeMessageStatus {"msgid":"8"}'])
  expect(asked[0]).toBe('postSaveMDeviceUsers {"device":"phone-1","userId":"1","type":"login"}')
})

// The last column tells whether the message gets marked as read, which needs a `messageId` but no
// known `bizType`. `constructor` must find no opener, as it would among the inherited members of a
// plain object. Broken JSON and null count as no message.
test.each<[unknown, string[], boolean]>([
  [message, [opened], true],
  [{ ...message, bizType: 'tova_workorders' }, ['wo-detail {"woId":"9007199254740993001"}'], true],
  [{ bizType: 'workorder_operations', bizDataId: '7' }, ['task-detail {"woopId":"7"}'], false],
  [{ ...message, bizType: 'constructor' }, [], true],
  ['{"bizType":', [], false],
  [null, [], false],
])('A tap on %j opens %j', async (payload, page, read) => {
  await setCid('phone-1')
  say('tapped', payload)
  await settled()
  expect(open()).toEqual(page)
  expect(asked.some((call) => call.startsWith('ChangeMessageStatus'))).toBe(read)
})

// `follow` marks a message only after its opener has resolved, so the same message can be tapped
// again once the server answers.
test('An evaluation that the server refuses opens nothing, and its message stays unread', async () => {
  await setCid('phone-1')
  const evaluation = { ...message, bizType: 'tova_appraisal_results' }
  refused = 'getAppraisalResults'
  say('tapped', evaluation)
  await settled()
  expect(open()).toEqual([])
  expect(asked.some((call) => call.startsWith('ChangeMessageStatus'))).toBe(false)
  refused = ''
  say('tapped', evaluation)
  await settled()
  expect(open()[0]).toContain('edit-appraisal')
})

// The phone is registered twice, and a second set of listeners would show a second notice. The
// payload stays with the notice, and tapping it takes the same way as a tap from outside.
test('A message that comes while the app runs gives one notice, whose tap opens the record', async () => {
  await setCid('phone-1')
  await setCid('phone-1')
  say('arrived', JSON.stringify({ ...message, title: 'New task', body: 'Pump' }))
  await settled()
  expect(notices).toMatchObject([{ title: 'New task', text: 'Pump' }])
  expect(asked.at(-1)).toBe('UnreadMessageCount')
  push.tap(notices[0]!)
  await settled()
  expect([open(), notices.length]).toEqual([[opened], 0])
})

test('The sign-out takes the notice away, and nothing opens above the sign-in page', async () => {
  await setCid('phone-1')
  say('arrived', { ...message, title: 'New task', body: 'Pump' })
  await settled()
  // Held on to, because the sign-out empties the list. The late tap then reaches `forUser`, which
  // drops it for want of a user.
  const [notice] = notices
  await session.signOut()
  await settled()
  expect(notices).toEqual([])
  push.tap(notice!)
  await settled()
  expect(open()).toEqual([])
})

test('In offline mode no message is shown, and none leads to its record', async () => {
  await setCid('phone-1')
  void storage.set('offlineModeFlag', true)
  // Counted after the registration, which sends a request of its own.
  const before = asked.length
  say('arrived', { ...message, title: 'New task', body: 'Pump' })
  say('tapped', message)
  await settled()
  // `beforeEach` does not reset the storage, so a flag left here would put later tests in offline
  // mode.
  void storage.remove('offlineModeFlag')
  expect([open(), notices.length, asked.length]).toEqual([[], 0, before])
})
