import { emptyTexts } from '../texts'
import { checksOf } from './checks'
import type { LeadRow, OpportunityRow } from './rows'
import type { Texts } from './texts'

const formTexts = [
  'name',
  'phone',
  'contactRoles',
  'department',
  'desc',
  'email',
  'fax',
  'customerName',
  'characterCode',
  'characterValue',
  'like',
  'affinity',
  'other',
  'role',
] as const

/** A contact as a record of its own, which leads and opportunities point to. Those of an account are only its entries. */
export interface ContactRecord extends Texts<(typeof formTexts)[number] | 'id' | 'customerId'> {
  leadList?: LeadRow[] | null
  oppList?: OpportunityRow[] | null
}

export const newContact = (): ContactRecord => ({ ...emptyTexts(formTexts), customerId: null })

/** The server writes the word for a character that nobody has chosen. */
export const characterOf = ({ characterValue }: ContactRecord) => (characterValue === 'null' ? '' : characterValue)

const { when, filled } = checksOf<ContactRecord>()

export const contactChecks = (isEmail: (text: string) => boolean) => [
  filled('name', '请输入联系人姓名'),
  filled('phone', '请输入联系人电话'),
  when(({ email }) => !isEmail(email ?? ''), '邮箱格式不符合要求'),
  filled('department', '请输入联系人部门'),
]

/** The account that the contact came with, or that was chosen in the form, counts as long as its name stands there. */
export const contactBody = (contact: ContactRecord, { id, name }: Texts<'id' | 'name'>): ContactRecord => ({
  ...contact,
  customerId: contact.customerName === name ? id || null : null,
})
