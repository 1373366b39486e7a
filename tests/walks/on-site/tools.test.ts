import { expect, test } from 'vitest'
import { front, holdBack, tapTwice } from '../steps'
import { openApp, sandbox } from '../support'
import { openTask, press, pump } from './on-site'

test('Three resources picked for one line give three lines, and a line has its tool exchanged', async () => {
  const { page, task } = await openTask(pump)
  await press(page.locator('.tool-tab'), '添加工器具')
  await press(front(page), '添加编码工器具')
  await page.locator('[data-field=toolName]').tap()
  for (const name of ['扭矩扳手', '激光对中仪', '红外热像仪']) await page.getByRole('checkbox', { name }).tap()
  await press(page, '下一步')
  expect(await page.locator('.tool-entry').count()).toBe(3)

  await page.locator('[data-field=toolName]').first().tap()
  await page.getByRole('radio', { name: '扭矩扳手', checked: true }).waitFor()
  await page.getByRole('radio', { name: '堆垛机' }).tap()
  await press(page, '下一步')
  const [stacker, submit] = [page.locator('.tool-entry').first(), front(page).getByRole('button', { name: '确认提交' })]
  expect(await stacker.getByLabel('more').isDisabled()).toBe(true)
  await stacker.getByLabel('数量').fill('2')
  await expect.poll(() => submit.isDisabled()).toBe(true)
  await stacker.getByLabel('数量').fill('1')

  await press(front(page), '确认提交')
  const [saved] = await sandbox.sent<{ woToolEntryDTOList: object[] }>('saveWoToolEntryOneLine')
  expect(saved!.woToolEntryDTOList).toMatchObject(
    ['SR-12', '0.001 mm', '-20~550 ℃'].map((standard) => ({ standard, woopId: task.id, needQty: 1 })),
  )
  await page.locator('.tool-tab').getByText('仪表: 红外热像仪').waitFor()
})

test('A tool keeps its line while its quantity is typed, and loses it by a 0', async () => {
  const { page } = await openTask(pump)
  await press(page.locator('.tool-tab'), '添加工器具')
  await press(front(page), '添加直接工器具')
  const quantity = page.locator('.tool-entry').getByLabel('数量')
  await quantity.fill('0')
  await quantity.fill('')
  await page.getByLabel('名称').fill('撬棍')
  await page.goBack()
  await page.getByText('当前输入的内容将不会被保存').waitFor()
  await press(page, '取消')
  expect(await quantity.inputValue()).toBe('1')
  await press(front(page), '添加直接工器具')
  await tapTwice(front(page).getByRole('button', { name: '删除' }).first())
  await quantity.fill('0')
  await quantity.blur()
  await quantity.waitFor({ state: 'detached' })
})

test('A tool is withdrawn once, however often the link is tapped', async () => {
  const { page } = await openTask(pump)
  await page.locator('.tool-tab').getByText('液压拉马').tap()
  await front(page).getByText('行程 50 mm').waitFor()
  const answer = await holdBack(page, /DeleteWoTabLineInfo/)
  await front(page).getByRole('button', { name: '取消投入' }).dblclick()
  answer.release()
  await front(page).getByText('铜棒').waitFor()
  expect(await page.locator('.tool-tab').getByText('液压拉马').count()).toBe(0)
  expect(await sandbox.sent('DeleteWoTabLineInfo')).toHaveLength(1)
})

test('The sheet keeps its lines between openings, and hands them over tab by tab', async () => {
  const { page } = await openApp({ path: '/?trial=OnSite' })
  await press(page, 'Tool sheet')
  for (const [tab, name] of [
    ['不限来源', '撬棍'],
    ['来源工作中心资源', '吊带'],
  ] as const) {
    await page.getByRole('tab', { name: tab }).tap()
    await press(page, '添加直接工器具')
    await page.getByLabel('名称').fill(name)
  }
  await press(page, '取消')
  await press(page, 'Tool sheet')
  for (const name of ['撬棍', '吊带']) {
    await press(page, '确认提交')
    expect(JSON.parse(await page.getByLabel('handed back').innerText())).toMatchObject([{ toolName: name }])
  }
  expect(await page.getByRole('tab').count()).toBe(0)
})
