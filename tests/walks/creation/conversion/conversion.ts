/*
 * Steps shared by the conversion tests: they open the form on a stored request, assign a person
 * and read back the PostSrToWo calls.
 */
import type { Page } from 'playwright-core'
import { press } from '../../steps'
import { atRest, openApp, sandbox, type AppOptions } from '../../support'
import { goDown } from '../form'

export const conversions = () =>
  sandbox.sent<{ serviceRequest: object; workOrder: Record<string, unknown> }>('PostSrToWo')

/** Opens the form as the page of a request does for its first line. */
export const openConversion = async (name: string, source: object = {}, { query, ...options }: AppOptions = {}) => {
  const { id: sourceId } = await sandbox.row('requests', { name })
  // source is spread last, so a test can replace a default, or blank it by passing undefined.
  const sourceData = { sourceId, sourceType: 'SR', changeWorkCenter: true, srAcceptListIndex: 0, ...source }
  const at = '/pages/tova-create/view/sr-create-wo'
  // query is taken out of the options and merged here; left in them, it would replace sourceData.
  const { page } = await openApp({ as: 'tech', at, query: { sourceData, ...query }, ...options })
  await page.getByRole('group', { name: '类型' }).waitFor()
  await atRest(page)
  return page
}

export const assignTo = async (page: Page, person: string) => {
  await press(page, '分派至')
  await goDown(page, '机械维修班', person)
  await press(page, '确定')
}
