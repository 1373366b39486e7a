/*
 * Holds the steps that the walks through assembly orders share. The tapping steps wait until the
 * app is at rest, so the next one meets a settled page, while markOf builds a locator that looks
 * nothing up until it is used.
 */
import type { Page } from 'playwright-core'
import { front } from '../steps'
import { atRest, openApp, sandbox } from '../support'

export const listPage = '/pages/assemble-wo-list/assemble-wo-list'
export const orderPage = '/pages/assemble-wo/view/assemble-wo'
export const seeded = '真空吸吊机安装'

/** Taps the newest thing in sight that has exactly this text. */
export const tap = async (page: Page, text: string) => {
  await front(page).getByText(text, { exact: true }).filter({ visible: true }).last().tap()
  await atRest(page)
}

/** Waits for a dialog with the text, and answers it. */
export const answer = async (page: Page, text: string, button = '确定') => {
  await page.getByRole('alertdialog').filter({ hasText: text }).getByRole('button', { name: button }).tap()
  await atRest(page)
}

/**
 * The name matches as part of a node's text, so it must fit one node in sight.
 */
export const markOf = (page: Page, node: string) =>
  front(page).locator('.material-tree .node', { hasText: node }).locator('.mark')

export const openSeeded = async (as = 'tech') => {
  const { id: woId } = await sandbox.row('workOrders', { name: seeded })
  const { page } = await openApp({ as, at: orderPage, query: { woId } })
  // This mark shows that the tree has loaded.
  await markOf(page, '前轴承').waitFor()
  return page
}
