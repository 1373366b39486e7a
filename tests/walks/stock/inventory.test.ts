/*
 * Walks the tabs of the inventory page, from which of them exist down to the serials of a lot.
 * Several tests count requests as well as rows, because a hidden tab must not load and a change of
 * figure must not ask again. Rules for the configuration come before the page is opened, as it
 * reads them at the start.
 */
import { expect, test } from 'vitest'
import { confirm, tap } from '../materials/steps'
import { atRest, sandbox } from '../support'
import { openInventory, shown, touch } from './steps'

/**
 * A tab's place in the arguments becomes its `tabSeq`: of two, the first gets 0 and the second 1.
 */
const configure = (...tabs: [tabCode: string, tabName: string][]) =>
  sandbox.rules({
    path: 'getAppGlobalConfig',
    merge: {
      matAssetCofigDTOS: tabs.map(([tabCode, tabName], tabSeq) => ({ tabCode, tabName, tabSeq, tabVisible: true })),
    },
  })

test('the tabs are those of the configuration, and only the one in sight loads', async () => {
  await configure(['stock', '库存'], ['carrystock', '随身库'])
  const page = await openInventory()
  expect((await shown(page, '.nav-bar [role=tab]').allInnerTexts()).map((text) => text.trim())).toEqual([
    '库存',
    '随身库',
  ])
  // Waits for content first, since an empty log would prove nothing while the page is still
  // loading.
  await page.getByText('中心备件库').waitFor()
  expect(await sandbox.sent('getWoopAndMaterialsPage')).toEqual([])
  expect(await sandbox.sent('getWarehouseList')).toMatchObject([{ warehouseType: '3' }])
})

test('a single tab is a title; a single carried storeroom shows all that it holds', async () => {
  await configure(['carrystock', '我的车'])
  const page = await openInventory()
  await page.getByRole('heading', { name: '我的车' }).waitFor()
  await expect.poll(() => shown(page, '.material-row').count()).toBe(45)
  await tap(shown(page, '.material-row', '锂基润滑脂'), '批')
  await touch(shown(page, '.lot-line', 'GR-2411'))
  // A tap on this lot must not set off a search for serials.
  expect(await sandbox.sent('getSnmainfilePage')).toEqual([])
})

test('a storeroom unfolds down to the serials of a lot, and the other figure needs no request', async () => {
  const page = await openInventory()
  await tap(page, '库存', 'tab')
  await tap(page, '中心备件库')
  await tap(page, '液压阀货架')
  await tap(shown(page, '.material-row', '电磁换向阀'), '批')
  // Takes the last character of the lot's line as its quantity, so it works only while that lot
  // holds fewer than ten.
  const figures = async () => [
    await shown(page, '.material-row b').innerText(),
    (await shown(page, '.lot-line', 'SV-2408').innerText()).trim().at(-1),
  ]
  expect(await figures()).toEqual(['5', '3'])
  const asked = (await sandbox.log()).length
  await tap(page, '可用量', 'tab')
  expect(await figures()).toEqual(['4', '2'])
  // An unchanged log shows that both figures came with the first answer.
  expect(await sandbox.log()).toHaveLength(asked)

  await touch(shown(page, '.lot-line', 'SV-2412'))
  await page.getByRole('heading', { name: 'SV-2412' }).waitFor()
  await expect.poll(() => shown(page, '.serial').count()).toBe(2)
})

test('a tab keeps its place, and one that could not load tries again when it is next shown', async () => {
  const page = await openInventory()
  // The rule fails one request only, so the second visit to the tab can succeed without any tap on
  // a retry.
  await sandbox.rules({ path: 'getWarehouseList', times: 1, answer: { success: false, message: '请稍后再试' } })
  await tap(page, '随身库', 'tab')
  await confirm(page, '请稍后再试')
  await tap(page, '需求', 'tab')
  await tap(page, '随身库', 'tab')
  const last = page.getByText('六角螺栓 M20×80')
  await last.scrollIntoViewIfNeeded()
  // A list still in motion would give a position that the later comparison could not meet.
  await atRest(page)
  const place = await last.boundingBox()
  await tap(page, '申请', 'tab')
  await tap(page, '随身库', 'tab')
  expect(await last.boundingBox()).toEqual(place)
})

test('the search leads to where a material lies, and on to its serials', async () => {
  const page = await openInventory()
  await tap(page, '库存', 'tab')
  await tap(page, '按名称或编码搜索')
  const words = shown(page, 'input')
  await words.fill('压力变送器')
  await words.press('Enter')
  await touch(page.getByRole('link', { name: 'M-3001' }))
  await tap(page, '中心备件库')
  await tap(page, '电气件货架')
  await page.getByRole('heading', { name: '电气件货架' }).waitFor()
  // The page may still be adding rows after its heading is there, so the count is polled.
  await expect.poll(() => shown(page, '.serial').count()).toBe(3)
})
