/*
 * Opens the conversion form as work finished yesterday, from 08:00 to 09:20, and picks entries by
 * name from a sheet.
 */
import type { Page } from 'playwright-core'
import { clock, daysFrom } from '../../../../sandbox/data/values'
import { meter } from '../../requests/request-page'
import { press, sheet } from '../../steps'
import { atRest } from '../../support'
import { field, turnTo } from '../form'
import { openConversion } from './conversion'

export const openFinishedWork = async () => {
  // The date's ten characters are split at the hyphens; turnTo gets these parts ahead of hour and
  // minute.
  const yesterday = clock(daysFrom(new Date(), -1)).slice(0, 10).split('-')
  const page = await openConversion(meter)
  await press(page, '计划保养', '完工补单')
  await field(page, 'schedualedFinish').tap()
  await turnTo(page, [...yesterday, '09', '20'])
  await field(page, 'schedualedStart').tap()
  await turnTo(page, [...yesterday, '08', '00'])
  return page
}

export const pickOne = async (page: Page, name: string) => {
  // Playwright refuses to tap when several elements match, hence first().
  await sheet(page).getByText(name, { exact: true }).first().tap()
  await atRest(page)
}
