/*
 * Creates requests in four ways, opens each again, changes one contact field and expects all else
 * to be stored as before. Each row of the table supplies the data handed to the form, what is
 * typed in addition, and whether the request is put aside or submitted. The ending also settles
 * the way back in: a draft is edited, a submitted request is first set to rejected and then sent
 * again. The comparison leaves out the status and the ids of the lines, which a save may change.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { press } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { openRequestForm, requestPage, requestSource } from './request-form'

const withoutId = ({ id: _, ...row }: { id: string }) => row

/** All that is stored of a request, but for its status and the ids that every save makes anew. */
const booksOf = async (id: string) => {
  const { status: _, ...request } = await sandbox.row('requests', { id })
  const lines = await sandbox.rows('acceptLines', { srId: id })
  const faults = await sandbox.rows('faults', { srId: id })
  return { request, lines: lines.map(withoutId), faults: faults.map(withoutId) }
}

const assetId = async (number: string) => (await sandbox.row('assets', { number })).id
/**
 * Promise.all returns the ids in the order of the numbers, whichever lookup finishes first, so
 * callers can unpack them by position.
 */
const classIds = async (...numbers: string[]) =>
  Promise.all(numbers.map(async (number) => (await sandbox.row('classes', { number })).id))

const place = { longitude: '8.1', latitude: '50.2' }
const abroad = { ...place, countryName: '德国', address: 'Werkstraße 12', addressDesc: 'Tor 3' }

/** What the form itself would not propose. */
const told = async () => {
  const centre = await sandbox.row('workCentres', { number: 'WC-EL' })
  return {
    priorityId: (await sandbox.row('priorities', { number: 'P1' })).id,
    ...{ contacts: '钱工', contactMobile: '13700000001', contactOther: '三号门' },
    ...{ warranty: 'no', needShut: 1, shutdownTime: '2024-12-20 08:00:00', failureTime: '2024-12-20 07:00:00' },
    ...{ workcenterId: centre.id, workcenterName: centre.name.zh_CN },
    workcenterPeopleId: (await sandbox.row('members', { workCentreId: centre.id })).id,
  }
}

/**
 * The query is a function because it reads the sandbox and so has to run inside the test, not
 * while the table is built. The name fills the %s of the title.
 */
type Way = [
  name: string,
  query: () => Promise<Record<string, unknown>>,
  fill: (page: Page) => unknown,
  ending: 'draft' | 'submit',
]

test.each<Way>([
  [
    'A fault',
    async () => {
      // Looks for a customer with several addresses. The address handed over with the request has
      // to come through the second save unchanged all the same.
      const customer = (await sandbox.rows('customers', { status: 'C' })).find(({ addresses }) => addresses.length > 1)!
      const given = { customerId: customer.id, customerName: customer.name.zh_CN, assetId: await assetId('A-2004') }
      return {
        sourceData: { ...(await requestSource('FAULT', { ...(await told()), ...given })), addressDetail: abroad },
      }
    },
    async (page) => {
      await page.getByLabel('对生产的影响').fill('停产')
      // The percent sign and the space have to survive being stored, loaded and stored again
      // exactly as typed.
      await page.getByLabel('详细描述').fill('100% 漏水')
      await press(page, '添加故障', '密封件', '泄漏')
    },
    'draft',
  ],
  [
    "A task's request for two trades",
    async () => {
      const times = { startTime: '2030/12/30 08:00', finishTime: '2030/12/30 10:00' }
      const wish = { maintenanceTime: 'DESIGNATED', appointmentCode: 'section', ...times }
      // Two trades travel in one field: the ids are joined with a comma, in the order EL, ME.
      const managementClassId = (await classIds('EL', 'ME')).join()
      const source = await requestSource('SERVICE', { ...(await told()), ...wish, managementClassId })
      return { sourceData: { ...source, copyObjects: 'EQUAL', relatedTypeCode: 'FOLLOW' } }
    },
    () => undefined,
    'draft',
  ],
  [
    'The move of a scanned asset',
    async () => {
      const [managementClassId] = await classIds('ME')
      const given = { ...(await told()), managementClassId, assetId: await assetId('A-2003') }
      return { sourceData: { ...(await requestSource('MOVE', given)), createMode: 'SCAN', addressDetail: abroad } }
    },
    () => undefined,
    'submit',
  ],
  [
    "A check's request",
    async () => {
      const { createWoParam } = await requestSource('FAULT')
      const order = await sandbox.row('workOrders', { name: '一号循环水泵轴承异响' })
      const srSources = [{ sourceType: 'CLL', sourceReference: order.id }]
      // A check hands over flat data instead of a sourceData object, and names the type typeId, so
      // it is copied from srTypeId. Where keys coincide, createWoParam wins over told.
      return { checkData: { ...(await told()), ...createWoParam, typeId: createWoParam.srTypeId, srSources } }
    },
    async (page) => {
      await page.getByLabel('联系人', { exact: true }).fill('钱工')
      await page.getByLabel('联系电话').fill('13700000001')
    },
    'submit',
  ],
])('%s that is opened again and saved differs by nothing but what was changed', async (_, query, fill, ending) => {
  const before = await sandbox.rows('requests')
  const form = await openRequestForm(await query())
  await fill(form)
  await press(form, ...(ending === 'draft' ? ['存为草稿', '确定'] : ['确认提交']))
  // The new request is the one whose id was not there before the form was saved, so this works
  // without relying on a name or on the order of the rows.
  const { id } = (await sandbox.rows('requests')).find((one) => !before.some((old) => old.id === one.id))!
  // Sent requests are offered for 重新提交 once rejected, so the status is set before the detail page
  // is opened.
  if (ending === 'submit') await sandbox.change('requests', { id }, { status: 'REJECTED' })

  const { page } = await openApp({ as: 'clerk', at: '/pages/sr-detail/view/sr-detail', query: { srId: id } })
  await page.locator('.action-buttons').waitFor()
  await atRest(page)
  // Somebody finds the cause while the page stands open.
  for (const fault of await sandbox.rows('faults', { srId: id }))
    await sandbox.change('faults', { id: fault.id }, { causeManual: '老化', remedyManual: '更换' })
  // Taken after cause and remedy were added behind the open page. Saving from that page with its
  // older faults must not wipe them, or the final comparison fails.
  const stored = await booksOf(id)
  await press(page, ending === 'draft' ? '编辑报修/工作申请单' : '重新提交')
  const other = page.getByLabel('其他联系方式')
  await other.fill('二号门')
  await press(page, ...(ending === 'draft' ? ['存为草稿', '确定'] : ['确认提交']))
  // Waits until the request's page is shown, so that the books are not read before the new
  // submission has been stored.
  if (ending === 'submit') await requestPage(page).waitFor()
  // The other contact is kept inside the nested more object, so that object is rebuilt with the
  // one new value and its remaining entries are still compared.
  const more = { ...stored.request.more, contactOther: '二号门' }
  expect(await booksOf(id)).toEqual({ ...stored, request: { ...stored.request, more } })
})
