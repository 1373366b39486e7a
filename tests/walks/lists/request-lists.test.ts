/*
 * Opens the request list and the card lists of requests and alerts, and compares what the page
 * shows with what it asks of the server. In each test the first request is read before the "more"
 * panel is used, so it shows the list's own defaults for that user. The panel is then used to see
 * which choices it offers or how they change the rows.
 */
import { expect, test } from 'vitest'
import { lastSent } from '../steps'
import { sandbox } from '../support'
import { cardList, names, openList, openPanel, tap } from './steps'

test('The request list opens on those to be assigned, and counts two types', async () => {
  const page = await openList('/pages/sr-list/view/sr-list', { as: 'clerk' })
  expect(await page.locator('.head.status').innerText()).toContain('待分派')
  expect(await lastSent('getSrTaskPage')).toMatchObject({ srType: 'unassignedSr', orderField: 'report_date' })
  const panel = await openPanel(page, 'more')
  // The taps are kept within the panel because the page itself has quick buttons with the same
  // words. The last text confirms the two choices.
  for (const text of ['服务申请', '搬迁安装', '确定']) await tap(page, text, panel)
  expect(await page.locator('.count').innerText()).toBe('2')
  expect(await page.locator('.quick button').allInnerTexts()).toEqual(['服务申请', '搬迁安装', '故障报修'])
  expect(await names(page)).toContain('收货区地磅校准')
  expect(await names(page)).not.toContain('客梯停在二层不动')
})

test('Somebody from outside is offered the open sites and their types alone', async () => {
  const page = await openList(cardList('sr'), { as: 'guest', query: { selectList: 'MYSR' } })
  const { id } = await sandbox.row('sites', { number: 'S1' })
  // An array given to toMatchObject must match in length too, so the types are asked for exactly
  // once, and for site S1 alone.
  expect(await sandbox.sent('getSrType')).toMatchObject([{ siteIds: id }])
  expect(await sandbox.sent('getSiteList')).toHaveLength(1)
  expect(await (await openPanel(page, 'more')).getByText(/^澄川/).allInnerTexts()).toEqual(['澄川一厂'])
})

test('The alert list asks for the three open states until one is chosen', async () => {
  const page = await openList(cardList('asset-alert'))
  // toEqual, unlike toMatchObject, lets no further filter slip into the request.
  expect(await lastSent('getAssetAlertListPage')).toEqual({
    page: 0,
    size: 20,
    orders: [{ orderBy: 'tova_event_time', sorter: 'desc' }],
    status: ['WO', 'PENDING', 'SR'],
  })
  const panel = await openPanel(page, 'more')
  expect(await panel.getByText('已关闭').count()).toBe(0)
  for (const text of ['已转服务申请', '确定']) await tap(page, text, panel)
  expect(await names(page)).toEqual(['冷却塔风机振动'])
})
