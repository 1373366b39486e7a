/*
 * Lets several people of one seeded company act on the same data and checks what the others then
 * see, or how the books stand afterwards. The helper as finds an operation by its method and name
 * and runs its handler directly, with no server in between; step and listed are built on it. Each
 * test starts from its own copy of the seed at a fixed time, so it may change the data freely.
 */
import { beforeEach, expect, test } from 'vitest'
import { operations } from '..'
import { seed, type Data } from '../../data'
import { centres } from '../../data/centres'
import { endedStatuses } from '../../data/statuses'
import type { Call } from '../../operation'

/* What one of its people does, the others find. */

const now = () => new Date('2026-03-12T04:00:00Z')
const area = 'tova_maint_pf'
let data: Data

beforeEach(() => {
  // The clone also cuts ties to objects that one seed might share with the next.
  data = structuredClone(seed(centres[0]!, now()))
})

const as = (login: string, operation: string, sent: object = {}) => {
  const user = data.people.find((person) => person.login === login)!
  // 'GET GetWoopWRDList' becomes the key 'GET tova_maint_pf/GetWoopWRDList', so only operations of
  // this area can be run.
  const [method, name] = operation.split(' ')
  // The cast is needed because the handler gets just these four parts of a call.
  return operations.get(`${method} ${area}/${name}`)!.run({ data, user, sent, world: { now } } as unknown as Call)
}

const named = <Row extends { name: string }>(rows: Row[], name: string) => rows.find((row) => row.name === name)!

/**
 * No woopNowStatus goes along, so takeStep skips its comparison with the status the client saw.
 */
const step = (login: string, name: string, type: string) =>
  as(login, 'POST PostWorkOrderOperationUpdateApi', { type, woopData: { id: named(data.tasks, name).id } })

/**
 * As one string the answer can be searched for a name at whatever depth it stands; the large size
 * is there to keep the list on one page.
 */
const listed = (login: string, list: string) => JSON.stringify(as(login, `GET ${list}`, { size: 1000 }))

test.each([
  ['precancel', '一号循环水泵轴承异响'],
  ['precancel', '加工中心主轴漏油'],
  ['need-assign', '加工中心主轴漏油'],
])('What a technician asks for by "%s" waits on the home page of who answers for the order of %s', (type, name) => {
  // Shows that the request itself brings the name there, and not the seed.
  expect(listed('manager', 'GetWoopWRDList')).not.toContain(name)
  step('tech', name, type)
  expect(listed('manager', 'GetWoopWRDList')).toContain(name)
})

test('A rejected request stays on the home page of its reporter, who sends it again', () => {
  const { id: srId, name } = named(data.requests, '冲压线安全光幕误动作')
  as('manager', 'POST PostSrRejectedStatus', { srId, descriptionLog: '已知' })
  expect(listed('clerk', 'getSrByCurrentUserList')).toContain(name)
})

test('The clocks of what is cancelled stop, neither met nor missed', () => {
  const order = named(data.workOrders, '一号循环水泵轴承异响')
  const request = named(data.requests, '冲压线安全光幕误动作')
  // The request and the manager's answer are two steps; the clocks are due to stop once the order
  // itself stands at CANCEL.
  step('tech', order.name, 'precancel')
  step('manager', order.name, 'cancel')
  as('clerk', 'POST PostSrCancel', { id: request.id, cancelDescription: '重复' })
  const clocks = data.commitments.filter(({ originWoId }) => [order.id, request.id].includes(originWoId))
  // The array must also match in length: exactly two clocks belong to the order and the request.
  expect(clocks).toMatchObject([{ status: 'CANCEL' }, { status: 'CANCEL' }])
})

test('No order waits for its start while one of its tasks is under way', () => {
  const underWay = data.tasks.filter(({ status, actualStart }) => actualStart && !endedStatuses.includes(status))
  const waiting = underWay.filter(({ woId }) => data.workOrders.find(({ id }) => id === woId)!.status === 'APPROVED')
  // Comparing names rather than a count lets a failure say which tasks are wrong.
  expect(waiting.map(({ name }) => name)).toEqual([])
})

test('Where the type leaves the end to the manager, nobody else closes an order', () => {
  const { id: woId } = named(data.workOrders, '空压站管路改造')
  const tasks = data.tasks.filter((task) => task.woId === woId)
  tasks[0]!.memberId = data.members.find(({ personId }) => personId === data.people[0]!.id)!.id
  // The word sought stands in the refusal meant for others than the order's manager, but not in
  // the one for callers who have no part in the order, so a refusal for the wrong reason fails the
  // test.
  expect(() => as('tech', 'POST postWorkOrderCloseApi', { woId })).toThrow('负责人')
  as('manager', 'POST postWorkOrderCloseApi', { woId })
  expect(data.workOrders.find(({ id }) => id === woId)!.status).toBe('CLOSED')
})
