/*
 * Holds the moves that the sales tests share: opening a page as the sales user, finding things by
 * their visible words, tapping, typing and confirming messages. The larger moves are built from
 * the smaller ones, so saveAndRead is press followed by dismiss, and choose and pickDay are runs
 * of tap. Moves that tap wait for the page to come to rest before they return, so they can follow
 * one another directly; type does not.
 */
import type { Page } from 'playwright-core'
import { front, onPage, refusal } from '../steps'
import { atRest, openApp, sandbox, type AppOptions } from '../support'

/**
 * The options are spread last, so a caller can replace the user, the address or the query as well
 * as add a locale.
 */
export const start = async (at: string, query: AppOptions['query'] = {}, options: AppOptions = {}) => {
  const { page } = await openApp({ as: 'sales', at: `/pages/${at}`, query, ...options })
  await onPage(page, at)
  await atRest(page)
  return page
}

export const pumpLead = '远岭物流堆垛机维保询价'

/**
 * The id is looked up by name in the sandbox, so a test needs to know the name alone.
 */
export const openLead = async (name = pumpLead) =>
  start('leads/lead-detail', { leadId: (await sandbox.row('leads', { name })).id })

export const openOpportunity = async (name: string, query = {}) =>
  start('opportunities/opportunitie-detail', { opportId: (await sandbox.row('opportunities', { name })).id, ...query })

/** What shows exactly this text in front; a sheet stands after its page. */
export const text = (page: Page, words: string | RegExp) =>
  front(page).getByText(words, { exact: true }).filter({ visible: true }).last()

/**
 * Taps the texts one after another and waits after each, because a later text may appear only
 * through the tap before it.
 */
export const tap = async (page: Page, ...texts: (string | RegExp)[]) => {
  for (const words of texts) {
    await text(page, words).tap()
    await atRest(page)
  }
}

/** A button of the title bar. */
export const press = async (page: Page, name: 'check' | 'pencil' | 'plus' | 'search' | 'back') => {
  await front(page).getByRole('button', { name, exact: true }).tap()
  await atRest(page)
}

/**
 * Takes the last match, as a sheet may repeat a label of the page beneath it.
 */
export const type = (page: Page, name: string, words: string) =>
  front(page).getByLabel(name, { exact: true }).last().fill(words)

/** Opens a line of a form and takes a row of its picker. */
export const choose = (page: Page, line: string, row: string | RegExp) =>
  tap(page, new RegExp(`^${line}\\*?$`), row, '确认提交')

/**
 * The asterisk is part of the label, so this works for required lines. It accepts whichever day
 * the picker opens with.
 */
export const pickDay = (page: Page, line: string) => tap(page, `${line}*`, '确定')

export const dismiss = async (page: Page, words: string) => {
  await page.getByText(words, { exact: true }).waitFor()
  await page.getByRole('button', { name: '确定' }).last().tap()
  // Waits for the message to go, so that the same words expected next cannot be met by the old
  // one.
  await page.getByText(words, { exact: true }).waitFor({ state: 'detached' })
  await atRest(page)
}

export const saveAndRead = async (page: Page, words: string) => {
  await press(page, 'check')
  await dismiss(page, words)
}

/**
 * The text of the refusal is fixed, and tests pass the same words to dismiss.
 */
export const refuseOnce = (path: string) => sandbox.rules(refusal(path, '记录被锁定'))

/** The user visits another app; the page in front reads its record again. */
export const comeBack = async (page: Page) => {
  // Listening starts before the events are fired, or a quick answer could be missed.
  const read = page.waitForResponse(/One\?id=/)
  await page.evaluate(() => {
    for (const value of ['hidden', 'visible']) {
      // The property is read-only in the browser, so it is redefined on the document itself; being
      // configurable lets the second round define it again.
      Object.defineProperty(document, 'visibilityState', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
  await read
  await atRest(page)
}
