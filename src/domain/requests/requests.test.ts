/*
 * Checks the rules around a request: the actions on offer, who answers for it, who accepts a line,
 * the waiting text, the log and what the creation forms receive. The cases share one acceptance
 * line and a builder of requests, and change just the members that matter to them.
 */
import { expect, it } from 'vitest'
import { offeredActions } from '../action-table'
import { requestActions } from './request-actions'
import type { RequestRecord } from './request-record'
import { acceptorOf, requestRoles } from './request-roles'
import { conversionRequest, reEditRequest } from './source-data'
import { requestLogs, waitingText } from './time-line'

/**
 * The person "0" counts as nobody, so roles and acceptor have to be found through the centre
 * "crew".
 */
const line = { srAcceptId: 'l', workcenterId: 'crew', workcenterName: '机修', workcenterPeopleId: '0' }
/**
 * `more` is spread last and replaces whole members: an empty srAcceptList removes the shared line.
 */
const request = (more: Partial<RequestRecord> = {}): RequestRecord => ({
  srId: '1',
  statusCode: 'APPROVED',
  srAcceptList: [line],
  outsourceFlag: true,
  reassignmentCode: 'DIRECT',
  ...more,
})

// needAcceptFlag is not set, which is why APPROVED offers createWo and not accept. The names are
// expected in the order of the action table.
it.each([
  ['APPROVED', 'responsible', 'createWo close reject outsource'],
  ['ACCEPTED', 'responsible', 'createWo reject outsource'],
  ['APPROVED', 'responsible limited', 'close'],
  ['APPROVED', 'reporter', 'reassign cancel delete revocation'],
  ['REJECTED', 'reporter', 'cancel delete edit'],
  ['DRAFT', 'reporter', 'delete edit'],
  ['SUBMITTED', 'reporter responsible', ''],
  ['CLOSED', 'reporter responsible', ''],
])('a request in %s offers the %s: %s', (statusCode, who, names) => {
  // One string can carry several roles, as each is looked up as a part of it. With showCloseBtn
  // false, close can come from the responsible role alone.
  const facts = {
    request: request({ statusCode }),
    srCenterPeopleIsUser: who.includes('responsible'),
    userIsReport: who.includes('reporter'),
    limited: who.includes('limited'),
    showCloseBtn: false,
  }
  expect(
    offeredActions(facts, requestActions)
      .map(({ name }) => name)
      .join(' '),
  ).toBe(names)
})

// The last two rows differ in the lines only: standing above the request's centre counts for
// nothing when the request has no acceptance line.
it.each([
  [{ srAccess: 'ALL' }, {}, true],
  [{ srAccess: 'PRINCIPAL' }, {}, false],
  [{ srAccess: 'PRINCIPAL', planerFlag: 'true' }, {}, true],
  [{ srAccess: 'PRINCIPAL', planerFlag: 'false' }, {}, false],
  [{ srAccess: 'ALL', workcenterId: 'other' }, {}, false],
  [{}, { isUserSubWoCenter: true }, true],
  [{}, { isUserSubWoCenter: true, srAcceptList: [] }, false],
])('the place %j answers for a request with %j: %s', (place, more, answers) => {
  const user = { workcenters: [{ workcenterId: 'crew', workcenterPeopleId: 'me', ...place }] }
  expect(requestRoles(request(more), [], user).srCenterPeopleIsUser).toBe(answers)
})

it('accepts a line without person in the nearest of the places that the user has', () => {
  const place = (workcenterId: string, wo_access_number = '') => ({
    workcenterId,
    workcenterPeopleId: workcenterId,
    wo_access_number,
  })
  // The best place stands last, so each shorter slice takes away the current winner: first the
  // line's own centre, then the global access, then the centre above. With "else" alone nobody is
  // found.
  const places = [place('else'), place('above'), place('global', 'GLOBAL_VIEW'), place('crew')]
  const asked = request({ isUserSubWoCenter: true, userSubWoCenterId: 'above' })
  expect([4, 3, 2, 1].map((count) => acceptorOf(line, asked, { workcenters: places.slice(0, count) }))).toEqual([
    'crew',
    'global',
    'above',
    undefined,
  ])
})

it('tells whom a request waits for', () => {
  const srAcceptList = [line, { ...line, workcenterPeopleId: '5', workcenterPeopleName: '李伟' }]
  // When acceptance is awaited, one ending closes the whole list; otherwise each name carries its
  // own, depending on whether a person is named.
  expect(waitingText(request({ srAcceptList, needAcceptFlag: true }))).toBe('等待机修/机修-李伟受理')
  expect(waitingText(request({ srAcceptList }))).toBe('等待机修明确任务负责人/机修-李伟创建工作单')
})

it('links an approval once, and an entry to the first work order that it names', () => {
  const orders = [
    { woId: '1', woNumber: 'WO1' },
    { woId: '2', woNumber: 'WO2' },
  ]
  // Rows run from oldest to newest and come back reversed. The approval row is then met before the
  // submission, takes the link "p" and leaves the older row empty. The text "WO2 WO1" goes to
  // order 1, because the orders are tried in their own sequence, not in that of the text.
  const rows = [
    { targetStatus: 'SUBMITTED' },
    { originalStatus: 'SUBMITTED', targetStatus: 'APPROVED' },
    { logText: 'WO2 WO1' },
  ]
  const logs = requestLogs(rows, {
    orders,
    workflow: [{ proInstId: 'p', operation: 'submit' }],
    translate: String,
    created: ({ woId }) => `made ${woId}`,
  })
  expect(logs.map(({ attr }) => attr)).toEqual(['', 'p', ''])
  expect(logs[0]).toMatchObject({ logText: 'made 1', connectTask: [orders[0]] })
})

// An asset id of "0" must reach the form as null.
it('hands the forms the address, contact and failure time, and the chosen line', () => {
  const told = { contacts: 'Anna', contactMobile: '139', failureTime: '2024-05-01 09:20:00' }
  const srDetailData = request({
    ...told,
    srAssetId: '0',
    mapLocation: { country: '德国', addressName: 'Werkstraße 12' },
  })
  const open = { srDetailData, malShowContent: [], extendedFields: [] }
  expect(reEditRequest(open, String)).toMatchObject({
    createWoParam: { ...told, assetId: null },
    addressDetail: { countryName: '德国', address: 'Werkstraße 12' },
  })
  expect(conversionRequest(open, 1)).toMatchObject({ sourceId: '1', srAcceptListIndex: 1 })
})
