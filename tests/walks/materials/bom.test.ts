/*
 * Works the two BOM pickers from a trial page and checks the value that each hands back, read
 * through answer. One picker collects several materials with quantities, or a single one from a
 * search. The other takes one line as a position. Each test opens its picker with start and goes
 * on by button names, so the order of the names given to tap is the path through the tree.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { answer } from '../steps'
import { openApp } from '../support'

const tap = async (page: Page, ...names: (string | RegExp)[]) => {
  // The buttons are tapped one after another, as a tap may open the level that holds the next.
  // `exact` applies to strings alone; a regular expression serves for names that go on after the
  // given words.
  for (const name of names) await page.getByRole('button', { name, exact: true }).last().tap()
}

const start = async (picker: string) => {
  const { page } = await openApp({ path: '/?trial=Faults' })
  await tap(page, picker)
  return page
}

test('Materials are ticked on several levels and handed over with their quantities; 0 removes one', async () => {
  const page = await start('BOM materials')
  // The patterns tick materials, while the plain names between them open the next level down.
  await tap(page, /^压力变送器/, '泵体', /^机械密封/, '转子部件', /^叶轮/)
  await tap(page, '下一步')
  const line = (name: string) => page.locator('.chosen-line', { hasText: name })
  // A 0 that is typed leaves the line in place, so that 5 can follow it. The line's button, by
  // contrast, takes the seal from 1 to 0 and the line goes.
  await line('叶轮').locator('input').fill('0')
  await line('叶轮').locator('input').fill('5')
  await line('机械密封').getByRole('button').first().tap()
  await line('机械密封').waitFor({ state: 'detached' })
  await page.locator('.review').getByText('确认提交').tap()
  // The array must match in length, so the removed seal cannot be among the materials. Polling is
  // needed as the answer comes after the tap.
  await expect
    .poll(() => answer(page))
    .toMatchObject([
      { number: 'M-3001', quantity: 1, connectSerialText: 'PT16-2203' },
      { number: 'M-1003', quantity: 5, parentName: '转子部件', isBomMaterial: true },
    ])
})

test('A search result is taken alone, whatever is ticked', async () => {
  const page = await start('BOM materials')
  await tap(page, /^压力变送器/)
  await page.getByRole('search').locator('input').fill('M-1003')
  await tap(page, /^叶轮/)
  // The pressure transmitter ticked before the search is missing here, since the tap on a search
  // result ends the picking with that result alone.
  await expect.poll(() => answer(page)).toMatchObject([{ name: '叶轮', parentName: '转子部件' }])
})

test('A position is any line: its arrow opens it, its name takes it', async () => {
  const page = await start('BOM position')
  await page.getByText('A-2003').waitFor()
  // The arrow has a name of its own, 展开 followed by the line's name. It only opens the line; a tap
  // on the name itself would take it as the answer.
  await tap(page, '展开驱动端')
  await tap(page, '电机总成')
  await expect
    .poll(() => answer(page))
    .toMatchObject({ extraData: 'line 1', material: { lineType: 'BOM', itemNumber: 'M-3003', parentName: '驱动端' } })
})
