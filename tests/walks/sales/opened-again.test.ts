/*
 * Checks that an edit form writes back what its user changed and nothing else. The table of forms
 * names, for each one, the stored table, the detail page and the fields that the user and a
 * colleague change; one parameterised test runs them all. It opens the form three times on the
 * same record: the first save fills the gaps and gives the row to compare with, the second changes
 * nothing, and the third meets a colleague's edit.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { front } from '../steps'
import { inSalesEdition, sandbox } from '../support'
import { choose, dismiss, press, pumpLead, start, tap, type } from './steps'

inSalesEdition()

type Table = 'leads' | 'opportunities' | 'customers' | 'marketings' | 'contactMen'

interface Form {
  table: Table
  /**
   * Without a name the first row of the table is taken.
   */
  name?: string
  at: string
  /**
   * The name of the query parameter that carries the record's id, not the id itself.
   */
  id: string
  /**
   * The way from the detail page into the form; the pencil is used if it is left out.
   */
  open?: (page: Page) => Promise<void>
  /** Lines that the sandbox has left empty. */
  choices?: [line: string, choice: string][]
  /** A line that the user changes, and where it is stored. */
  mine: [line: string, member: string]
  /** What a colleague changes while the form is open. */
  theirs: string
  /**
   * Set where no message is to be confirmed after a save.
   */
  silent?: boolean
}

/**
 * The constant assertion keeps the table's name a literal, so that spreading this into an entry
 * still fits Table.
 */
const opportunity = { table: 'opportunities', at: 'opportunities/opportunitie-detail', id: 'opportId' } as const

const forms: [string, Form][] = [
  [
    'lead',
    {
      table: 'leads',
      name: pumpLead,
      at: 'leads/lead-detail',
      id: 'leadId',
      mine: ['来源渠道备注', 'sourceNote'],
      theirs: 'customer',
    },
  ],
  ['opportunity', { ...opportunity, mine: ['来源渠道备注', 'sourceNote'], theirs: 'advantage' }],
  [
    'progress of an opportunity',
    {
      ...opportunity,
      // Roles are swapped against the entry above: here the user edits advantage while the
      // colleague changes sourceNote.
      open: (page) => tap(page, '更新商机进展'),
      mine: ['我方优势', 'advantage'],
      theirs: 'sourceNote',
    },
  ],
  [
    'account',
    {
      table: 'customers',
      at: 'accounts/account-detail',
      id: 'accountId',
      choices: [['所属行业', '医药']],
      mine: ['客户简称', 'shortName'],
      theirs: 'groupId',
    },
  ],
  [
    'activity',
    {
      table: 'marketings',
      at: 'actions/action-detail',
      id: 'actionId',
      mine: ['活动名称', 'name'],
      theirs: 'feedback',
    },
  ],
  [
    'contact',
    {
      table: 'contactMen',
      at: 'contacts/contact-detail',
      id: 'contactId',
      choices: [['性格', '开朗']],
      mine: ['喜好', 'like'],
      theirs: 'affinity',
      silent: true,
    },
  ],
]

test.each(forms)('The form of the %s, opened again, changes nothing but what its user changes', async (_, form) => {
  const { table, name, open = (page: Page) => press(page, 'pencil'), silent } = form
  const rows = (await sandbox.rows(table)) as { id: string; name: unknown }[]
  const { id } = rows.find((row) => !name || row.name === name)!
  const stored = async () => {
    // The time of the last change is left out, so that saving again without a change can compare
    // equal.
    const { updateTime: _time, ...row } = (await sandbox.row(table, { id })) as unknown as Record<string, unknown>
    return row
  }
  const page = await start(form.at, { [form.id]: id })
  const save = async () => {
    await press(page, 'check')
    if (!silent) await dismiss(page, '保存成功')
    // Waits until the detail page is uncovered again, or the next opening could act on a form that
    // is still closing. For a silent form this is the one sign that the save went through.
    await page.locator(`[data-path$="${form.at}"]:not(.covered)`).waitFor()
  }

  await open(page)
  // Empty boxes get a value so that a field lost between storing and reopening would show up in
  // the comparison.
  for (const box of await front(page).locator('input[type=text], input:not([type]), textarea').all())
    if (!(await box.inputValue())) await box.fill('1')
  for (const choice of form.choices ?? []) await choose(page, ...choice)
  await save()
  const whole = await stored()

  await open(page)
  await save()
  expect(await stored()).toEqual(whole)

  await open(page)
  // Done after the form is open, so the form still holds the older value and must not send it
  // back. The values 1, 2 and 3 tell who wrote a field: the filling, the colleague or the user.
  await sandbox.change(table, { id }, { [form.theirs]: '2' })
  await type(page, form.mine[0], '3')
  await save()
  expect(await stored()).toEqual({ ...whole, [form.theirs]: '2', [form.mine[1]]: '3' })
})
