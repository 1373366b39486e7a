/*
 * Shared steps for the walks through the request form: opening it, handing it source data, filling
 * in the contact and reading what was sent to be saved.
 */
import type { Page } from 'playwright-core'
import { sandbox, type AppOptions } from '../support'
import { front, openForm } from './form'

/**
 * The options are spread last, so a caller can replace the clerk, as the walk of the guest does.
 */
export const openRequestForm = (query: Record<string, unknown> = {}, options: AppOptions = {}) =>
  openForm(query, { as: 'clerk', at: '/pages/tova-create/view/create-sr', ...options })

/** What an opener hands over for a request of a type on the first site. */
export const requestSource = async (typeNumber: string, given: object = {}) => ({
  createWoParam: {
    siteId: (await sandbox.row('sites', { number: 'S1' })).id,
    srTypeId: (await sandbox.row('requestTypes', { number: typeNumber })).id,
    ...given,
  },
})

export const fillContact = async (page: Page) => {
  // Without exact, the label would also match longer labels that contain these words.
  await front(page).getByLabel('联系人', { exact: true }).fill('钱工')
  await front(page).getByLabel('联系电话').fill('13700000001')
}

export const requestPage = (page: Page) => page.locator('[data-path="pages/sr-detail/view/sr-detail"]').last()

export const submits = () => sandbox.sent('postSrSave')
