/*
 * Drives the seeded assembly order through installing, replacing and removing parts, through a
 * detail that fails to load, and through codes read by a handheld. The checks compare marks on the
 * page, requests the sandbox received, and its stock rows. Failures are set with sandbox.rules for
 * one call, so they have to stand right before the step that should meet them.
 */
import { expect, test } from 'vitest'
import { row } from '../lists/steps'
import { front, lastSent, onPage } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { answer, markOf, openSeeded, seeded, tap } from './steps'

test('A material is installed, replaced and taken out again', async () => {
  const page = await openSeeded()
  const sheet = page.getByRole('dialog', { name: '添加物料/部件' })
  // Picks the material first and the node second. In between, the confirm button must be disabled,
  // because a material without a node cannot be installed.
  const chooseBearing = async () => {
    await tap(page, '手动添加')
    await sheet.locator('.edit-line', { hasText: '物料' }).tap()
    await tap(page, '深沟球轴承')
    expect(await sheet.getByRole('button', { name: '确认安装' }).isDisabled()).toBe(true)
    await tap(page, '后轴承')
  }
  const { id: materialId } = await sandbox.row('materials', { number: 'M-1001' })
  // The material may lie in several stock rows, so their sum counts, and later checks compare it
  // with the amount at the start.
  const inStock = async () => (await sandbox.rows('stock', { materialId })).reduce((sum, { qty }) => sum + qty, 0)
  const before = await inStock()
  await markOf(page, '后轴承').tap()
  await answer(page, '该节点未安装，无法查看')

  await chooseBearing()
  await sheet.getByRole('button', { name: 'more' }).tap()
  await tap(page, '确认安装')
  expect(await markOf(page, '后轴承').innerText()).toBe('已安装')

  await chooseBearing()
  await tap(page, '确认安装')
  // Cancelling sends nothing. Of the two confirmations here one adds a request, which makes two in
  // the log together with the first install.
  await answer(page, '该节点已经被安装，是否需要替换', '取消')
  await tap(page, '确认安装')
  await answer(page, '该节点已经被安装，是否需要替换')
  const request = { keyword: 'M-1001', quantitys: 2 }
  expect(await sandbox.sent('PutAssemblyWorkOrderOpApi')).toMatchObject([request, request])
  // Two requests of 2 pieces lower the stock by 2 and not by 4, since the replaced pieces come
  // back.
  expect(await inStock()).toBe(before - 2)

  await markOf(page, '后轴承').tap()
  // The removal succeeds and the reload after it fails. Tapping the message loads the order again,
  // and the stock back at its first amount shows that nothing was removed twice.
  await sandbox.rules({ path: 'GetAssemblyWoInstallNodeApi', times: 1, status: 502 })
  await tap(page, '拆卸')
  await tap(page, '已提交成功，但最新内容未能加载，点击重试')
  expect(await markOf(page, '后轴承').innerText()).toBe('未安装')
  expect(await inStock()).toBe(before)

  // The change is made but its answer gets lost, so the app can merely say that it may have been
  // saved; the mark then shows that it was.
  await sandbox.rules({ path: 'UpdateBomLineInfoApi', times: 1, lose: true })
  await markOf(page, '电机总成').tap()
  await tap(page, '拆卸')
  await answer(page, '可能已经保存')
  await tap(page, '取消')
  expect(await markOf(page, '电机总成').innerText()).toBe('未安装')
})

test('A detail that cannot be read shows nothing of the last one, and a sub-assembly opens to its own bill', async () => {
  const page = await openSeeded()
  await markOf(page, '电机总成').tap()
  await page.getByText('拆卸').waitFor()
  await tap(page, '取消')
  await tap(page, '电机总成')
  // Set after the motor's detail was shown and its own bill opened, so the one failure hits the
  // bearing's detail. A leftover of the earlier detail would still show 拆卸.
  await sandbox.rules({ path: 'getAssetBomDetailOne', times: 1, status: 502 })
  await markOf(page, '深沟球轴承').tap()
  await page.getByText('加载失败，点击重试').waitFor()
  expect(await page.getByText('拆卸').count()).toBe(0)
})

test('A handheld’s code goes to the open sheet, else to the page, and creates nothing on a failed page', async () => {
  const code = '轴承/7 号'
  const { id: materialId } = await sandbox.row('materials', { number: 'M-3002' })
  const { id } = await sandbox.row('serials', { materialId })
  await sandbox.change('serials', { id }, { number: code })

  const { page, address } = await openApp({ as: 'tech' })
  await onPage(page, 'main')
  await page.goto(`${address}/?trial`)
  const handheld = page.locator('#Scanning')
  await handheld.getByText('On a handheld').tap()
  // A value set by script fires no event, so input is dispatched by hand. The click is dispatched
  // too, which works even while an open sheet covers the trigger.
  const read = async (text: string) => {
    await handheld.locator('[aria-label=code]').evaluate((field: HTMLInputElement, value) => {
      field.value = value
      field.dispatchEvent(new Event('input'))
    }, text)
    await handheld.locator('.trigger').dispatchEvent('click')
    await atRest(page)
  }
  await tap(page, '装配工单列表')

  await sandbox.rules({ path: 'getWoAndWoop', times: 1, answer: { success: false, message: '工作单不存在' } })
  await row(page, seeded).tap()
  await answer(page, '工作单不存在')
  await read('A-2008')
  expect(await sandbox.sent('PutAssemblyWorkOrderApi')).toEqual([])
  await page.goBack()
  await atRest(page)

  await row(page, seeded).tap()
  await markOf(page, '前轴承').waitFor()
  await read(code)
  const sheet = page.getByRole('dialog', { name: '添加物料/部件' })
  await sheet.getByText(code).waitFor()
  await read('A-2008')
  await sheet.getByText('补水泵').waitFor()
  // The page would have begun anew: the sheet keeps its material beside the part.
  await sheet.getByRole('tab', { name: '物料' }).tap()
  await sheet.getByText(code).waitFor()
  await atRest(page)
  await sheet.getByRole('radio', { name: '振动传感器' }).tap()
  await atRest(page)
  await tap(page, '确认安装')
  // Both codes were looked up in the order they were read, but the install carries the material's
  // code, as its tab was chosen last.
  expect(await sandbox.sent('GetMaterialInfoApi')).toEqual([{ keyword: code }, { keyword: 'A-2008' }])
  expect(await lastSent('PutAssemblyWorkOrderOpApi')).toMatchObject({ keyword: code })

  await page.goBack()
  await atRest(page)
  await front(page).getByRole('button', { name: 'plus' }).tap()
  await onPage(page, 'create-assemble-wo')
  await atRest(page)
  await read('A 1/2')
  await markOf(page, '前轴承').waitFor()
  // One entry in the whole log: the codes read into the open sheet created no order.
  expect(await sandbox.sent('PutAssemblyWorkOrderApi')).toMatchObject([{ keyword: 'A 1/2' }])
})
