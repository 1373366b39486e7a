/*
 * Covers transfers between storerooms: entering, receiving, cancelling, and what the user sees
 * when an answer is slow, lost or refused. Most tests start from the transfer list, fill the form
 * through `addLine` or `fillTransfer`, and submit. Rules and held requests are set just before the
 * action they are meant for, because a one-time rule is used up by the first request that fits.
 * The footer buttons tell what a user may still do with a transfer.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { confirm, row, stockOf, tap, type } from '../materials/steps'
import { holdBack, sheet } from '../steps'
import { sandbox } from '../support'
import { openAt, shown, touch } from './steps'

const list = 'transfer/transfer-list'
const isGrey = (page: Page) => page.getByRole('button', { name: '确认提交' }).isDisabled()
/**
 * An empty list means that the page in front offers no action at all.
 */
const buttons = async (page: Page) => (await shown(page, 'footer button').allInnerTexts()).map((text) => text.trim())

/**
 * A fresh line without material must block the submit button, whatever the lines before it hold.
 * The last line is the one just added.
 */
const addLine = async (page: Page, material: string) => {
  await tap(page, '新增物料')
  expect(await isGrey(page)).toBe(true)
  await touch(row(shown(page, '.transfer-line').last(), '物料'))
  await touch(sheet(page).getByText(material))
}

test('what is borrowed joins the carried stock once its receipt is confirmed', async () => {
  const page = await openAt(list)
  // Loads the stock tab early, so that the 7 at the end shows that a receipt renews stock already
  // loaded.
  await tap(page, '库存量', 'tab')
  await tap(page, '调拨记录', 'tab')
  await tap(page, 'plus')
  await tap(page, '我需要')
  expect(await page.getByRole('button', { name: '李伟的服务车' }).isDisabled()).toBe(true)
  await tap(page, '选择来源仓库')
  await tap(sheet(page), '王芳的服务车')
  await addLine(page, '联轴器弹性体')
  await type(page.getByRole('textbox', { name: '数量' }), '3')
  await addLine(page, '振动传感器')
  // The second line waits for its serial, which blocks the form although the first line is
  // complete.
  expect(await isGrey(page)).toBe(true)
  await touch(row(page, '序列号'))
  await touch(sheet(page).getByRole('radio', { name: 'VS-20' }))
  await tap(sheet(page), '确认提交')
  await tap(page, '确认提交')

  await touch(page.getByText('联轴器弹性体 3'))
  expect(await buttons(page)).toEqual(['确认收到'])
  // The refusal comes after the user has confirmed. The button must still be there afterwards, and
  // the second attempt goes through.
  await sandbox.rules({ path: 'PushInvTransferReq', times: 1, answer: { success: false, message: '仓库盘点中' } })
  await tap(page, '确认收到')
  await confirm(page, '确认收到吗？')
  await confirm(page, '仓库盘点中')
  await tap(page, '确认收到')
  await confirm(page, '确认收到吗？')
  await shown(page, '.transfer').first().getByText('已关闭').waitFor()
  expect([await stockOf('M-1004', 'VAN-03'), await stockOf('M-3002', 'VAN-01')]).toEqual([3, 3])
  await tap(page, '库存量', 'tab')
  await expect.poll(() => shown(page, '.material-row', '联轴器弹性体').locator('b').innerText()).toBe('7')
})

test('who gives names the lot of the present source, may leave the target open, and can only cancel', async () => {
  const page = await openAt(list, { as: 'both' })
  await tap(page, 'plus')
  await tap(page, '我要给')
  // The button bears the current choice as its label, so `present` has to be what it shows at that
  // moment.
  const chooseSource = async (present: string, ...places: string[]) => {
    await tap(page, present)
    for (const place of places) await tap(sheet(page), place)
  }
  await chooseSource('选择来源仓库', '赵强的服务车', '后备箱')
  await chooseSource('选择目标仓库', '二厂备件库')
  await addLine(page, '液压油')
  // Expects a blocked form at the start, which is how the walk proves that a change of source has
  // cleared the lot.
  const chooseLot = async () => {
    expect(await isGrey(page)).toBe(true)
    await touch(row(page, '批'))
    await tap(sheet(page), 'HO-2403', 'radio')
  }
  await chooseLot()
  await chooseSource('后备箱', '赵强的工具箱')
  // Going back to the first source does not bring its lot back either; it has to be chosen again.
  await chooseSource('赵强的工具箱', '赵强的服务车', '后备箱')
  await chooseLot()
  // A target was picked before, and this option must take it away again: the list then shows the
  // transfer without one.
  await tap(page, '暂不填写', 'radio')
  await tap(page, '确认提交')
  expect(await sandbox.sent('postTransferApplicationSaveUpdate')).toMatchObject([
    {
      inOrOut: 'out',
      transferApplicationLineDTOList: [{ lot: 'HO-2403', outLocatorName: '后备箱', inWarehouseId: '' }],
    },
  ])

  await touch(page.getByText('目标仓库：未指定'))
  expect(await buttons(page)).toEqual(['取消申请'])
  await tap(page, '取消申请')
  // Set before the confirmation, since the reading it is to break follows the cancellation at
  // once. The cancellation itself succeeds, so the message offers to load again, not to cancel
  // again.
  await sandbox.rules({ path: 'getTransferApplicationInfo', times: 1, status: 502 })
  await confirm(page, '确认取消吗？')
  await touch(page.getByText('已提交成功，但最新内容未能加载，点击重试'))
  await shown(page, '.transfer').first().getByText('已取消').waitFor()
})

test('a slow answer for one direction never shows under another', async () => {
  const page = await openAt(list)
  const slow = await holdBack(page, /inOrOut=out/)
  await page.getByRole('tab', { name: '我给出的' }).tap()
  // Makes sure that the first direction's request is under way before the tab changes; otherwise
  // there might be no late answer to test.
  await slow.asked
  await page.getByRole('tab', { name: '我收到的' }).tap()
  await page.getByText('来源仓库：王芳的服务车').waitFor()
  slow.release()
  expect(await page.getByText('目标仓库：').count()).toBe(0)
})

test('a transfer opens by its id, and the other side sees it the other way round', async () => {
  const { id } = await sandbox.row('transfers', { direction: 'out', status: 'A' })
  const page = await openAt('transfer/transfer-detail', { as: 'both', query: { id } })
  await expect.poll(() => buttons(page)).toEqual(['确认收到'])

  await sandbox.rules({ path: 'PushInvTransferReq', times: 1, lose: true })
  await tap(page, '确认收到')
  await confirm(page, '确认收到吗？')
  await confirm(page, '可能已经保存')
  // After the lost answer the page reads the transfer again and finds that the receipt went
  // through, so nothing is left to press.
  await expect.poll(() => buttons(page)).toEqual([])
})

test('a refusal because the giver has cancelled shows what has become of the transfer', async () => {
  const { id, number } = await sandbox.row('transfers', { direction: 'out', status: 'A' })
  const page = await openAt('transfer/transfer-detail', { as: 'both', query: { id } })
  await expect.poll(() => buttons(page)).toEqual(['确认收到'])
  // Changes the record behind the open page. Done any earlier, the button to confirm would not
  // have been there to tap.
  await sandbox.change('transfers', { id }, { status: 'D' })
  await tap(page, '确认收到')
  await confirm(page, '确认收到吗？')
  await confirm(page, `调拨单 ${number} 已取消`)
  expect(await buttons(page)).toEqual([])
})

/** What the technician needs, all but sent. */
const fillTransfer = async (page: Page) => {
  await tap(page, 'plus')
  await tap(page, '我需要')
  await tap(page, '选择来源仓库')
  await tap(sheet(page), '王芳的服务车')
  await addLine(page, '联轴器弹性体')
  await type(page.getByRole('textbox', { name: '数量' }), '3')
}

const leaveFilled = async (page: Page) => {
  await tap(page, 'back')
  await confirm(page, '当前输入的内容将不会被保存')
}

test('a transfer whose answer went with the network shows in the list as soon as the network is back', async () => {
  const page = await openAt(list)
  await fillTransfer(page)

  await sandbox.rules({ path: 'postTransferApplicationSaveUpdate', times: 1, lose: true })
  // The wait has to begin before the tap, or the failed request could be missed. The network goes
  // off right after it, so the list has to fail when it is next read.
  const lost = page.waitForEvent('requestfailed').then(() => page.context().setOffline(true))
  await tap(page, '确认提交')
  await confirm(page, '可能已经保存')
  await lost
  await leaveFilled(page)
  await page.getByText('最新内容未能加载').waitFor()
  await page.context().setOffline(false)
  // Nothing is tapped here: the return of the network alone must renew the list.
  await page.getByText('联轴器弹性体 3').waitFor()
  expect(await page.getByText('最新内容未能加载').count()).toBe(0)
})

test('a transfer whose answer was lost is not entered twice unasked, however slow the list is', async () => {
  const page = await openAt(list)
  await fillTransfer(page)
  await sandbox.rules({ path: 'postTransferApplicationSaveUpdate', times: 1, lose: true })
  await tap(page, '确认提交')
  await confirm(page, '可能已经保存')
  // Leaving the form makes the list read again, and this keeps it from learning that the transfer
  // exists. The warning about a second entry must therefore not depend on the list.
  const slow = await holdBack(page, /getTransferApplicationInfo/)
  await leaveFilled(page)
  await slow.asked

  await fillTransfer(page)
  await tap(page, '确认提交')
  await page.getByText('现在提交这一次的内容吗').waitFor()
  await tap(page, '取消')
  // Still the first request alone: cancelling the question has sent nothing.
  expect(await sandbox.sent('postTransferApplicationSaveUpdate')).toHaveLength(1)
})

test('what could not be read comes with the network, and never takes away the places that one chooses from', async () => {
  const page = await openAt(list, { as: 'both' })
  // Raises the browser's event by hand, as the network was never off; only the server's answers
  // have failed.
  const networkIsBack = () => page.evaluate(() => void dispatchEvent(new Event('online')))
  await sandbox.rules({ path: 'getWarehouseList', times: 1, status: 502 })
  await tap(page, 'plus')
  await tap(page, '我要给')
  await page.getByText('未查询到随身库').waitFor()
  await networkIsBack()

  await sandbox.rules({ path: 'getWarehouseLocationList', times: 1, status: 502 })
  await tap(page, '选择来源仓库')
  await tap(sheet(page), '赵强的服务车')
  await tap(sheet(page), '点击重试')
  // This failure lasts, so the renewed reading goes wrong as well. The places read before must
  // stay on offer beside the message.
  await sandbox.rules({ path: 'getWarehouseLocationList', status: 502 })
  await networkIsBack()
  await sheet(page).getByText('点击重试').waitFor()
  await tap(sheet(page), '后备箱')
  await page.getByText('赵强的服务车 / 后备箱').waitFor()
})
