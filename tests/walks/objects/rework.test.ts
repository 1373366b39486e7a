/*
 * Checks the asset picker of the order form once the order type requires rework: the tree request
 * asks for rework parts, and the wider search reaches across sites.
 */
import { expect, test } from 'vitest'
import { field, openForm, sourceOf, textOf } from '../creation/form'
import { lastSent, press, sheet } from '../steps'
import { sandbox } from '../support'
import { row } from './trial'

test('An order for rework picks among the parts that wait for it, and searches them on all sites', async () => {
  await sandbox.rules({ path: 'getWorkOrderType', merge: { rework_required: true } })
  const page = await openForm({ sourceData: await sourceOf('REPAIR') })
  await field(page, 'asset').tap()
  const name = '主油泵'
  await row(page, name).waitFor()
  expect(await lastSent('getAssetTree')).toMatchObject({ parentId: '0', parentType: 'REWORKPART' })

  await sheet(page).getByRole('textbox').fill(name)
  await sheet(page).getByText('在全局范围内搜索').tap()
  await row(page, name).tap()
  // The site has to be missing from the request altogether for the search to reach beyond one
  // site.
  expect(await lastSent('PostLocationAndAssetListPage')).not.toHaveProperty('siteId')
  await press(page, '继续创建')
  expect(await textOf(field(page, 'asset'))).toContain(name)
})
