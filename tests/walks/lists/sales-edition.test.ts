/*
 * Walks the map of a user's own tasks and the search for sales records, with the sales edition set
 * for the whole file before any test is declared. The map tests tie three things together: the
 * pins, the row of cards and the request behind both. They change the server's data or answers
 * midway and then make the page ask again, since only a new request can show the change. The
 * search test runs the same path for each kind of record, from the home page to the record's
 * detail.
 */
import { expect, test } from 'vitest'
import { front, lastSent, located, onPage } from '../steps'
import { done, inSalesEdition, openApp, sandbox } from '../support'
import { myTasks, names, openList, row, tap } from './steps'

inSalesEdition()

test('Markers and cards of the map follow each other, also after a return; an icon of characters shows as typed', async () => {
  const page = await openList(myTasks, { as: 'tech' })
  // The real answer is fetched and only its first task altered, so the other tasks stay as the
  // sandbox has them. The route must stand before the map is opened, as it is the map's own
  // request that has to pass through it.
  await page.route(/getWoOperationList/, async (route) => {
    const answer = (await (await route.fetch()).json()) as { data: { data: object[] } }
    Object.assign(answer.data.data[0]!, { woTypeIcon: '<b>x</b>', woTypeIconType: 'CHAR' })
    await route.fulfill({ json: answer })
  })
  await tap(page, '地图')
  // textContent gives the characters as shown. Had the icon been taken as markup, the text would
  // be just "x".
  await expect.poll(() => page.locator('.task-pin.active').textContent()).toBe('<b>x</b>')
  expect(await lastSent('getWoOperationList')).not.toHaveProperty('page')

  await page.getByTitle('二号螺杆空压机月度保养').tap()
  const card = page.locator('.card[aria-current=true]')
  await expect.poll(() => card.innerText()).toContain('二号螺杆空压机月度保养')
  // The chosen card comes to rest 14 pixels from the left edge. Polling waits out the movement,
  // and rounding removes fractions of a pixel.
  await expect.poll(async () => Math.round((await card.boundingBox())!.x)).toBe(14)
  await page.getByTitle('二号螺杆空压机月度保养').locator('.active').waitFor()

  await tap(page, '查看详细', card)
  await onPage(page, 'task-detail')
  // The task is completed while its list is out of sight, so it can only vanish from the names if
  // the return reads the tasks again. The current card has to survive that reading.
  await sandbox.change('tasks', { name: '数控车床异常振动' }, { status: 'COMPLETED' })
  await page.goBack()
  await expect.poll(() => names(page)).toEqual(expect.not.arrayContaining(['数控车床异常振动']))
  expect(await card.innerText()).toContain('二号螺杆空压机月度保养')

  await tap(page, '巡检', page.locator('.quick'))
  // The filter removes the very task whose card was current. The locator is evaluated anew at each
  // use, so the next tap goes to whichever card has become current.
  await expect.poll(() => names(page)).toEqual(expect.not.arrayContaining(['二号螺杆空压机月度保养']))
  await tap(page, '导航', card)
  await page.getByText('高德地图').waitFor()
})

test('On a low screen the active marker stands clear of the cards; without tasks the map shows the user', async () => {
  const page = await openList(myTasks, { as: 'tech', viewport: { width: 320, height: 600 }, ...located })
  await tap(page, '地图')
  await page.locator('.task-pin.active').waitFor()
  // Gives the free space between the foot of the pin and the top of the cards: a pin at y 200 with
  // height 40 and cards at y 260 leave 20. While either has no box the result is -1, which keeps
  // the poll waiting.
  const gap = async () => {
    const [pin, over] = await Promise.all(['.task-pin.active', '.over'].map((part) => page.locator(part).boundingBox()))
    return pin && over ? over.y - pin.y - pin.height : -1
  }
  await expect.poll(gap).toBeGreaterThan(0)

  // The rule only acts on the next request, so the tap on a quick filter is needed to make the map
  // ask again and come out empty.
  await sandbox.rules({ path: 'getWoOperationList', answer: done({ data: [] }) })
  await tap(page, '巡检', page.locator('.quick'))
  await page.locator('.task-pin.user').waitFor()
  expect(await page.locator('.card').count()).toBe(0)
})

// The third column is any text within the wanted line, not necessarily its name, because row looks
// through the whole line: "29%" is enough to find the opportunity. The fourth is the page that the
// tap must lead to.
test.each([
  ['线索', '堆垛机', '远岭物流堆垛机维保询价', 'lead-detail'],
  ['商机管理', '变频', '29%', 'opportunitie-detail'],
  ['联系人', '海峰', '海峰', 'contact-detail'],
  ['客户', '白石食品', '单位', 'account-detail'],
  ['营销活动', '拜访', '晨湖机械两台变频空压机', 'action-detail'],
])('The search finds and opens %s', async (kind, keyword, shown, detail) => {
  const { page } = await openApp({ as: 'sales' })
  await page.getByRole('button', { name: '搜索' }).tap()
  await page.getByRole('search').getByRole('textbox').fill(keyword)
  await page.getByText(`在${kind}中搜索`).tap()
  await front(page).getByRole('heading', { name: kind }).waitFor()
  await row(page, shown).tap()
  await onPage(page, detail)
})
