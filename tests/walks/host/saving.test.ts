/*
 * Saves from pages that a link has filled in beforehand, and compares what reached the server with
 * what the link carried. Each test takes its ids from the sandbox, opens the form, confirms it,
 * and then reads the sent requests or the stored rows. Two of them also check what follows the
 * saving: the frame closes, or the new request's page appears.
 */
import { expect, test } from 'vitest'
import { conversions } from '../creation/conversion/conversion'
import { saves } from '../creation/form'
import { sandbox } from '../support'
import { arrival, click, heard, openLink } from './host'

test('A link that names a draft’s task goes on with that order, and makes no second one', async () => {
  const name = '减速机油封漏油'
  const { id: woopId, woId } = await sandbox.row('tasks', { name })
  // Read before the form opens, since the equal count at the end is what shows that the save
  // changed the existing order.
  const before = await sandbox.rows('workOrders')
  const { app } = await openLink({ page: 'create-wo', woopId })
  await arrival(app, 'create-wo')
  await app.getByLabel('详细描述').fill('油封已到货')
  await click(app, '存为草稿')
  await click(app, '确定')
  expect(await saves()).toHaveLength(1)
  expect(await sandbox.row('workOrders', { id: woId })).toMatchObject({ name, description: '油封已到货' })
  expect(await sandbox.rows('workOrders')).toHaveLength(before.length)
})

test('A conversion from the page "kav" keeps the host’s person, and closes the frame when it is done', async () => {
  const { id: sourceId } = await sandbox.row('requests', { name: '二号空压机加装流量计' })
  const centre = await sandbox.row('workCentres', { number: 'WC-ME' })
  const person = await sandbox.row('people', { number: 'E0007' })
  const member = await sandbox.row('members', { personId: person.id, workCentreId: centre.id })
  // These two ids travel in the link as flat parameters and must come back unchanged inside
  // workOrder. The names go along in the link but are not looked for in the result.
  const staff = { workcenterId: centre.id, workcenterPeopleId: member.id }
  const names = { workcenterName: centre.name.zh_CN, workcenterPeopleName: person.name.zh_CN }
  const { host, app } = await openLink({ page: 'sr-to-wo', sourceId, sourcePage: 'kav', ...staff, ...names })
  await arrival(app, 'sr-create-wo')
  await click(app, '故障维修')
  await click(app, '确认提交')
  // Matching against an array also fixes its length, so a second conversion would fail here.
  expect(await conversions()).toMatchObject([{ serviceRequest: { id: sourceId }, workOrder: staff }])
  await app.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => heard(host)).toBe('closeWindow')
})

test('A linked request is handed in with the host’s asset and contact, and its page takes the form’s place', async () => {
  const { id: assetId } = await sandbox.row('assets', { number: 'A-1001' })
  const { id: typeId } = (await sandbox.rows('requestTypes'))[0]!
  const contact = { contactName: '钱工', contactPhone: '13700000001' }
  const { app } = await openLink({ page: 'create-sr', assetId, typeId, ...contact }, { as: 'clerk' })
  await arrival(app, 'create-sr')
  await click(app, '确认提交')
  // The test fills in nothing itself: the asset and the contact can only have come from the link.
  expect(await sandbox.sent('postSrSave')).toMatchObject([{ assetId, contacts: '钱工' }])
  await arrival(app, 'sr-detail')
})
