/*
 * Walks the request form through its checks, its participant picker, slow or lost answers, a
 * change of type and the wide layout. The usual pattern is to tap, then to compare the screen with
 * what the sandbox has stored or received. Rules and held-back answers are set up before the tap
 * they are meant for, because they act on the request that this tap causes. Most counts are taken
 * relative to the rows that were there before.
 */
import { expect, test } from 'vitest'
import { clickTwice, holdBack, press } from '../steps'
import { atOnce, atRest, openApp, sandbox } from '../support'
import { field, front, goDown, textOf } from './form'
import { fillContact, openRequestForm, requestPage, requestSource, submits } from './request-form'

test('A request for two classes names its gap, asks for participants, and takes the place of its form', async () => {
  const page = await openRequestForm()
  await press(page, (await sandbox.row('sites', { number: 'S1' })).name.zh_CN, '服务申请', '请选择')
  await press(page, '仪控', '电气', '机械', '确认提交')
  // Three classes were tapped, and the group ends with the last two.
  expect(await textOf(page.getByRole('group', { name: '专业归类' }))).toContain('* 电气,机械')

  await page.getByLabel('联系人', { exact: true }).fill('钱工')
  // Moves away from the contact fields first, so that the refusal has to scroll back to the gap.
  await field(page, 'workcenter').scrollIntoViewIfNeeded()
  await press(page, '确认提交')
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请填写联系人号码 确定')
  await press(page, '确定')
  expect(await page.locator('.gap').getAttribute('data-field')).toBe('contactMobile')
  // The field has to come to rest below the top 54 pixels, which the bar covers. It is polled
  // because scrolling takes time.
  await expect.poll(async () => (await field(page, 'contactMobile').boundingBox())!.y).toBeGreaterThan(54)

  await fillContact(page)
  // Removes the last crew and chooses one again by hand, walking down from department to crew to
  // person.
  await field(page, 'workcenter').getByLabel('删除').last().tap()
  await press(page, '受理方 机械')
  await goDown(page, '设备维修部', '机械维修班', '李伟')
  await press(page, '确定', '确认提交')
  const picker = page.getByRole('dialog', { name: '请选择参与人' })
  expect(await textOf(picker.getByRole('checkbox', { checked: true }))).toMatch(/^陈静 E0002,/)
  const before = await sandbox.rows('requests')
  await press(page, '取消')
  // Leaving the participant picker must store nothing, although the form itself has passed its
  // checks.
  expect(await sandbox.rows('requests')).toEqual(before)

  // The first tap opens the participant picker again, the second confirms the people ticked in it.
  await press(page, '确认提交', '确认提交')
  await requestPage(page).getByText('受理方').first().waitFor()
  expect(await textOf(requestPage(page))).toMatch(/电气维修班.*机械维修班/)
  // The form is gone from the stack of pages, so going back can't lead to a request that is
  // already stored.
  expect(await page.locator('[data-path$=create-sr]').count()).toBe(0)
  expect(await sandbox.rows('requests')).toHaveLength(before.length + 1)
  // The person ticked in advance is sent by id, the one that belongs to the login manager.
  const { id } = await sandbox.row('people', { login: 'manager' })
  const sent = (await submits()).at(-1)!
  expect(sent).toMatchObject({ participantIds: id, maintenanceTime: 'ANY' })

  const list = await openApp({ as: 'clerk', at: '/pages/sr-list/view/sr-list' })
  await list.page.getByText(String(sent.name), { exact: true }).first().waitFor()
})

test('Two taps during slow geocoding store one request, for which the user is the contact', async () => {
  const assetId = (await sandbox.row('assets', { number: 'A-2003' })).id
  const addressDetail = { countryName: '中国', provinceName: '浙江省', cityName: '宁波市', address: '港口路1号' }
  const page = await openRequestForm({ sourceData: { ...(await requestSource('MOVE', { assetId })), addressDetail } })
  // The button stays disabled until a class is chosen; the tap on 机械 below enables it.
  expect(await page.getByRole('button', { name: '确认提交' }).isDisabled()).toBe(true)
  await press(page, '机械')
  // Keeps the answer of the geocoder back, so that both clicks fall into the time in which the
  // submit is still waiting.
  const place = await holdBack(page, /GetGeoProxyApi/)
  await page.getByRole('button', { name: '确认提交' }).evaluate(clickTwice)
  place.release()
  await requestPage(page).waitFor()
  // An array pattern must also match in length, so a second save would fail here. The contact was
  // never filled in: the name is that of the signed-in user.
  expect(await submits()).toMatchObject([
    { name: '一号循环水泵：搬迁安装', contacts: '周敏', warranty: 'yes', latitude: '28.228000', description: '' },
  ])
})

test('Back while the address is still being located calls the submit off, and the form goes out filled at the next', async () => {
  const assetId = (await sandbox.row('assets', { number: 'A-2003' })).id
  const addressDetail = { countryName: '中国', provinceName: '浙江省', cityName: '宁波市', address: '港口路1号' }
  const page = await openRequestForm({ sourceData: { ...(await requestSource('MOVE', { assetId })), addressDetail } })
  await press(page, '机械')
  const description = front(page).getByLabel('详细描述')
  await description.fill('夜里才停机')
  const position = await holdBack(page, /GetGeoProxyApi/)
  await page.getByRole('button', { name: '确认提交' }).tap()
  // Going back before the lookup has started would test an ordinary exit, so the walk waits until
  // the address has been asked for.
  await position.asked
  await atOnce(() => page.goBack())
  position.release()
  expect(await description.inputValue()).toBe('夜里才停机')
  // The answer has been released by now, and even so it must not carry the cancelled submit on.
  expect(await submits()).toEqual([])
  await press(page, '确认提交')
  await requestPage(page).waitFor()
  expect(await submits()).toMatchObject([{ description: '夜里才停机' }])
})

test("A customer brings its contact, and goes under a type without customers, which offers the company's users", async () => {
  const { page } = await openApp({ as: 'clerk' })
  await press(page, 'create', '服务申请')
  await press(page, (await sandbox.row('sites', { number: 'S1' })).name.zh_CN, '故障报修', '选择联系人')
  await page.getByText('请选择客户').waitFor()
  // The customer needs an address and at least two contacts; otherwise there would be no contact
  // besides the main one to pick.
  const customer = (await sandbox.rows('customers', { status: 'C' })).find(
    ({ addresses, contacts }) => addresses.length && contacts.length > 1,
  )!
  const other = customer.contacts.find(({ mainContactFlag }) => !mainContactFlag)!
  const pick = async (name: string) => {
    await page.getByRole('dialog').getByText(name, { exact: true }).tap()
    // Matches the confirm button by its first character, whatever follows it in the label.
    await page.getByRole('dialog').getByRole('button', { name: /^确/ }).tap()
    await atRest(page)
  }
  await field(page, 'customer').tap()
  await pick(customer.name.zh_CN)
  await press(page, '选择联系人')
  await pick(other.contactName)
  expect(await page.getByLabel('联系人', { exact: true }).inputValue()).toBe(other.contactName)

  // Changing the type has to clear the customer and its address, which the nulls in the draft
  // below prove. The contact is then picked among the company's users.
  await page.getByRole('group', { name: '类型' }).getByText('重新选择').tap()
  await press(page, '搬迁安装', '电气', '选择联系人')
  await pick('王芳')
  await press(page, '存为草稿', '确定')
  const { id, phone } = await sandbox.row('people', { number: 'E0007' })
  expect(await sandbox.sent('postSrDraftSave')).toMatchObject([
    { statusCode: 'DRAFT', reporterId: id, contactMobile: phone, customerId: null, addressName: null },
  ])
  expect(await front(page).getAttribute('data-path')).toBe('pages/main/main')
})

test('The wide form has titled groups and buttons on top, and sends what is folded away', async () => {
  const query = { isPC: 'yes', sourceData: await requestSource('FAULT') }
  const page = await openRequestForm(query, { viewport: { width: 1100, height: 800 } })
  expect(await textOf(front(page))).toMatch(
    /确认提交 存为草稿 退出 类型.*申请方联系信息.*工作对象.*描述信息.*工作计划.*后续受理方/,
  )
  await fillContact(page)
  await press(page, '申请方联系信息')
  // Folding hides the fields but must not take their values out of the request.
  expect(await page.getByLabel('联系电话').isVisible()).toBe(false)
  await press(page, '确认提交')
  expect(await submits()).toMatchObject([{ contacts: '钱工', contactMobile: '13700000001' }])
})

test('A new request whose answer was lost is stored once more only if the user says so', async () => {
  const assetId = (await sandbox.row('assets', { number: 'A-2003' })).id
  const addressDetail = { countryName: '中国', provinceName: '浙江省', cityName: '宁波市', address: '港口路1号' }
  const page = await openRequestForm({ sourceData: { ...(await requestSource('MOVE', { assetId })), addressDetail } })
  await press(page, '机械')
  const before = (await sandbox.rows('requests')).length
  // The sandbox stores this request but its answer never arrives, so the form can't know the
  // outcome.
  await sandbox.rules({ path: 'postSrSave', times: 1, lose: true })
  await press(page, '确认提交')
  await page.getByText('可能已经保存').waitFor()
  // Closes the message, submits again and declines at the question. The count stays at one more
  // than before: the request whose answer was lost.
  await press(page, '确定', '确认提交', '取消')
  expect(await sandbox.rows('requests')).toHaveLength(before + 1)
  // Makes the first load of the new request's page fail, to separate a failed page from a failed
  // submit.
  await sandbox.rules({ path: 'getSrDetailList', times: 1, status: 502 })
  await press(page, '确认提交', '仍要提交')
  // Its page can't be read, and the user must not think that the form has failed.
  await page.getByText('已提交成功').waitFor()
  await press(page, '重试')
  await requestPage(page).getByText('港口路1号').first().waitFor()
  // One request from the lost answer and one from 仍要提交.
  expect(await sandbox.rows('requests')).toHaveLength(before + 2)
})
