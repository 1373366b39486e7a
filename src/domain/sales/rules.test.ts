/*
 * Pins the rules of the sales records at their edges: date marks, currency conversion, address
 * gaps, merged contacts, offered actions and the defaults filled in on loading. Most tests are
 * tables whose rows each sit on one side of a limit, so a shifted comparison fails on a single
 * row. The current time is passed in as a fixed value, which keeps the date tests independent of
 * the day they run.
 */
import { expect, test } from 'vitest'
import { offeredActions } from '../action-table'
import { firstGap } from '../ordered-checks'
import { serverTime } from '../server-time'
import { loadedAccount, mayChangeCustomer } from './account'
import { loadedActivity, principalFilter, type MarketingBus } from './activity'
import { inBaseCurrency } from './amounts'
import { salesAddressChecks } from './checks'
import { biddingMark, listedBiddingMark, updateMark } from './dates'
import { mergedContacts, sameEntries, timeLineOf } from './entries'
import { leadActions, newLead } from './lead'
import { focusOf, opportunityActions, opportunityBody, opportunityOfLead } from './opportunity'

// Calendar days count, not hours: from 23:59 on the 5th to 10:00 on the 9th fewer than four full
// days pass, yet it reads 4. Three days still reads as recent, and so does a time in the future,
// whose difference is negative.
test.each([
  ['2025/04/09 00:00:00', '今日更新'],
  ['2025-04-06 00:00:00', '近日更新'],
  ['2025-04-05 23:59:00', '4天前更新'],
  ['2025-04-12 08:00:00', '近日更新'],
  [null, undefined],
])('a change at %s reads %s', (time, text) => {
  expect(updateMark(time, serverTime('2025-04-09 10:00:00'))?.text).toBe(text)
})

// 9 April 2025 is a Wednesday, so the week ends where Sunday the 13th begins, and that Sunday
// already reads as this month. The week is tested before the month, so 2 May seen from 29 April is
// this week. April opens its quarter: June adds 2 months and stays inside, July adds 3 and falls
// out. January seen from December is next month although the quarter changes.
test.each([
  ['2025-04-09', '2025/04/09 00:00:00', '已过期'],
  ['2025-04-09', '2025-04-12 23:00:00', '本周'],
  ['2025-04-09', '2025-04-13 00:00:00', '本月'],
  ['2025-04-29', '2025-05-02 00:00:00', '本周'],
  ['2025-04-09', '2025-06-30 00:00:00', '本季度'],
  ['2025-12-09', '2026-01-20 00:00:00', '下月'],
  ['2025-04-09', '2025-07-01 00:00:00', undefined],
  ['2025-04-09', '2026-04-10 00:00:00', undefined],
])('on %s a bidding date of %s reads %s', (today, date, text) => {
  const now = serverTime(`${today} 10:00:00`)
  expect(biddingMark(date, now)?.text).toBe(text)
  // Where there is no mark the list shows the date itself, so the expected text is the first ten
  // characters of the input.
  expect(listedBiddingMark(date, now)?.text).toBe(text ?? date.slice(0, 10))
})

// 1234.5 times 0.1234 is 152.3373, saved as 152.34. A foreign amount without a rate gives 0, while
// the base currency ignores the given rate of 3 and keeps 99.999 unrounded.
test.each([
  ['7', 1234.5, 0.1234, { rate: 0.1234, base: 152.34 }],
  ['7', '', '', { rate: '', base: 0 }],
  ['1', 99.999, '', { rate: 1, base: 99.999 }],
  ['1', '', 3, { rate: 1, base: '' }],
])('currency %s, amount %s, rate %s', (currency, amount, rate, saved) => {
  expect(inBaseCurrency(currency, amount, rate)).toEqual(saved)
})

// The city id "0" counts as none, which leaves the Chinese address with one region of the two it
// needs. The German one passes with a city alone.
test.each([
  [{}, '请选择国家'],
  [{ countryId: '1', countryName: '中国', provinceId: '2', cityId: '0' }, '请选择省/市'],
  [{ countryId: '5', countryName: '德国' }, '请选择省/市'],
  [{ countryId: '5', countryName: '德国', cityId: '6' }, undefined],
])('the address %o lacks %s', (address, text) => {
  expect(firstGap(address, salesAddressChecks())?.text).toBe(text)
})

test('lists are the same in any order, but not by ids that a number would mix up, nor without ids', () => {
  const of = (...ids: (string | null)[]) => ids.map((id) => ({ id }))
  expect(sameEntries(of('1', '20'), of('20', '1'), 'id')).toBe(true)
  // As numbers both ids would round to the same value, so they have to be compared as texts.
  expect(sameEntries(of('1680000000000000001'), of('1680000000000000002'), 'id')).toBe(false)
  // Two nulls are equal to each other, but an entry without an id matches nothing.
  expect(sameEntries(of(null), of(null), 'id')).toBe(false)
})

// "typed" has no id and is found again by name and phone; "2" is found by its id and keeps the
// form's own name. Its main flag outranks the one that the picked "new" brings along.
test("a form's main contact stays the only one, and unsaved contacts stay apart", () => {
  const contact = (id: string | null, name: string, main = false) => ({ id, contactsManName: name, main })
  const held = [contact(null, 'typed'), contact('2', 'own', true)]
  const picked = [contact(null, 'new', true), contact(null, 'typed'), contact('2', 'listed')]
  expect(mergedContacts(held, picked, 'id', 'main')).toEqual([
    contact(null, 'new'),
    contact(null, 'typed'),
    contact('2', 'own', true),
  ])
  // Without "2" no contact from the form is main any more, so the first of the merged list becomes
  // it.
  expect(mergedContacts(held, picked.slice(0, 2), 'id', 'main').map(({ main }) => main)).toEqual([true, false])

  // A main contact without an id keeps its place too, even against a picked one that is flagged
  // main.
  const unsavedMain = [contact('2', 'own'), contact(null, 'typed', true)]
  const again = [contact('2', 'listed', true), contact(null, 'typed')]
  expect(mergedContacts(unsavedMain, again, 'id', 'main')).toEqual(unsavedMain)
})

// The dates mix slashes and dashes, which must not affect the order.
test('the time line is newest first, and has an activity of lead and opportunity once', () => {
  const entry = (marketId: string, createTime: string) => ({ marketId, createTime })
  const line = timeLineOf([entry('1', '2025/01/02'), entry('2', '2025-03-01'), entry('1', '2025/01/02')])
  expect(line.map(({ marketId }) => marketId)).toEqual(['2', '1'])
})

// The texts are expected in the order of the action table. A qualified lead has reached its end
// and offers nothing.
test.each([
  ['FOLLOWING', ['证实为商机', '暂时冻结', '终止']],
  ['HOLD', ['继续跟进', '证实为商机', '终止']],
  ['QUALIFIED', []],
])('a lead that is %s offers %j', (statusCode, texts) => {
  expect(offeredActions({ ...newLead(), statusCode }, leadActions).flatMap((action) => action.texts)).toEqual(texts)
})

// A lost opportunity without an analysis offers just that. In the last row a factor in the list
// for losses counts as the analysis of a win, so nothing is left to offer.
test.each([
  [{ systemCode: 'PREWIN', tovaStatus: '1' }, ['更新商机进展', '终止']],
  [{ systemCode: 'CANCEL', tovaStatus: '2' }, ['暂时冻结']],
  [{ systemCode: 'LOSE' }, ['输单分析']],
  [{ systemCode: 'WIN', defeatElementsDTOS: [{ id: '1' }] }, []],
])('the opportunity %j offers %j', (record, texts) => {
  expect(offeredActions(record, opportunityActions).flatMap((action) => action.texts)).toEqual(texts)
})

// The importance asks for a lock in every row; without a known default it is ignored.
test.each([
  ['DFT_IMPT', { focusFollow: true, locked: true }],
  ['DFT_NON_IMPT', { focusFollow: false, locked: true }],
  ['', { focusFollow: false, locked: false }],
])('a locking importance with the default "%s"', (preset, focus) => {
  expect(focusOf({ tova_default_impt: preset, tova_lock_impt: true })).toEqual(focus)
})

// The source has a real id and comes along, which shows that the owner is left out because of its
// id.
test('a lead hands over no owner of the id "0", and no amount', () => {
  const lead = { ...newLead(), ownerId: '0', ownerName: '-', source: '4', sourceName: '展会', oriAmount: 5 }
  expect(opportunityOfLead(lead)).toMatchObject({ ownerId: '', ownerName: '', fromId: '4', oriAmount: '' })
})

test('the reason of a deviation goes with the deviation', () => {
  expect(opportunityBody({ probability: 0.3, progressRate: 0.3, offsetDesc: '老客户' }).offsetDesc).toBe('')
})

const entry = (businessType: MarketingBus['businessType'], businessId: string, more?: Partial<MarketingBus>) => ({
  businessType,
  businessId,
  ...more,
})

// The opportunity with the id "0" drops out. The main lead moves to the front while the other lead
// stays last.
test('the main object comes first, then opportunities, accounts and leads', () => {
  const marketingBus = [
    entry('tova_leads', '1'),
    entry('tova_bd_customer_inh', '2'),
    entry('tova_opportunities', '0'),
    entry('tova_opportunities', '3'),
    entry('tova_leads', '4', { mainBusiness: true }),
  ]
  expect(loadedActivity({ marketingBus }).marketingBus.map(({ businessId }) => businessId)).toEqual([
    '4',
    '3',
    '2',
    '1',
  ])
})

// `saleUserId` stands in where `userId` is missing. Empty texts and texts that are more than an id
// are left out, and without members the filter is empty rather than a condition with no values.
test('the filter of principals names each member once, and nothing but ids', () => {
  const sales = [{ userId: '7' }, { saleUserId: '8' }, { userId: '7' }, { userId: '' }, { userId: '1 or id NEQ 0' }]
  expect(principalFilter([entry('tova_leads', '1', { sales })])).toBe(' and id in 7,8')
  expect(principalFilter([entry('tova_bd_customer_inh', '2')])).toBe('')
})

test('an address without a district is saved with "0"', () => {
  // Accounts spell the member `districtId`, leads `districId`. The cast allows a record with
  // nothing but its addresses.
  expect(loadedAccount({ addresses: [{ districtId: null }] } as never).addresses).toEqual([{ districtId: '0' }])
})

// The first row is the running task as it stands; each further row changes one member, and that
// alone forbids the change. The last one belongs to a customer other than the "5" passed as second
// argument.
test.each([
  [{}, true],
  [{ woopStatusCode: 'COMPLETED' }, false],
  [{ woTypeCustomerConfig: 'INVISIBLE' }, false],
  [{ customerId: '6' }, false],
])('a running task with %j may get another customer: %s', (more, may) => {
  expect(mayChangeCustomer({ woopStatusCode: 'INPRG', customerId: '5', ...more }, '5')).toBe(may)
})
