import type { Check } from '../ordered-checks'
import type { Text } from '../texts'

const notes = ['characterCode', 'characterValue', 'like', 'affinity', 'role', 'other'] as const
const common = ['contactName', 'contactPhone', 'email', 'department', 'description', ...notes] as const
const members = {
  picker: [...common, 'contactRole'],
  account: [...common, 'organizationName', 'fax'],
} as const

export type ContactText = (typeof members)[keyof typeof members][number]

/** A contact person of a customer. What else the server sends with it travels back unchanged. */
export interface Contact extends Partial<Record<ContactText, Text>> {
  manId?: string
  mainContactFlag?: boolean
}

export const blankCustomerContact: Readonly<Contact> = { mainContactFlag: false, contactName: null, contactPhone: null }

export const blankContact = (variant: keyof typeof members): Contact => ({
  mainContactFlag: false,
  ...Object.fromEntries(members[variant].map((member) => [member, ''])),
})

const needs = (member: ContactText, text: string): Check<Contact> => ({
  missing: (contact) => !contact[member]?.trim(),
  text,
})

const needsName = needs('contactName', '请输入联系人姓名')
const needsPhone = needs('contactPhone', '请输入联系人电话')

export const customerContactChecks = ({ withPhone }: { withPhone: boolean }) =>
  [needsName, ...(withPhone ? [needsPhone] : [])].map((check) => ({ ...check, title: '主联系人' }))

export const salesContactChecks = (isEmail: (text: string) => boolean): Check<Contact>[] => [
  needsName,
  needsPhone,
  { missing: ({ email }) => !isEmail(email ?? ''), text: '邮箱格式不符合要求' },
  needs('contactRole', '请输入联系人身份'),
  needs('department', '请输入联系人部门'),
]

/** A row of the server's list of contacts. */
export type ContactRow = { id: string } & Partial<
  Record<'name' | 'phone' | 'email' | 'fax' | 'department' | 'contactRoles' | 'customerName' | 'desc', Text>
>

/** A contact as a lead holds it; without `contId` until it is saved. */
export type LeadContact = Contact & { contId?: Text; customerName?: Text }

type Chosen = 'contactsManName' | 'contactsPhone' | 'contactsMail' | 'contactRoles' | 'connDescription'

/** A contact as the picker and an opportunity hold it. */
export interface ContactSelection extends Partial<
  Record<Chosen | 'department' | 'fax' | 'customerName' | (typeof notes)[number], Text>
> {
  /** In the picker every contact has one, also one that the server doesn't know yet. */
  contactId?: Text
  contactsId?: Text
  /** The main contact. */
  contactFlag?: boolean
  selected?: boolean
  /** It has been typed in and is not saved yet. */
  isAdd?: boolean
}

export const selectionOfRow = (row: ContactRow): ContactSelection => ({
  contactId: row.id,
  contactsId: row.id,
  contactsManName: row.name,
  contactsPhone: row.phone,
  contactsMail: row.email,
  contactRoles: row.contactRoles,
  department: row.department,
  connDescription: row.desc,
  fax: row.fax,
  customerName: row.customerName,
  contactFlag: false,
})

/** Also for what the editor has filled. */
export const selectionOfContact = (contact: LeadContact): ContactSelection => ({
  contactId: contact.contId ?? null,
  contactsId: contact.contId ?? null,
  contactsManName: contact.contactName,
  contactsPhone: contact.contactPhone,
  contactsMail: contact.email,
  contactRoles: contact.contactRole,
  department: contact.department,
  connDescription: contact.description,
  fax: contact.fax,
  customerName: contact.customerName,
  contactFlag: false,
  ...Object.fromEntries(notes.map((member) => [member, contact[member]])),
})

/** The first of the chosen contacts is the main one, and no other. */
export const opportunityContacts = (chosen: readonly ContactSelection[]): ContactSelection[] =>
  chosen.map((contact, at) => ({
    ...contact,
    selected: true,
    contactFlag: at === 0,
    contactId: contact.isAdd ? null : contact.contactId,
  }))

export const leadContacts = (chosen: readonly ContactSelection[]): (ContactSelection & LeadContact)[] =>
  chosen.map((contact, at) => ({
    ...contact,
    selected: true,
    mainContactFlag: at === 0,
    contId: contact.isAdd ? null : contact.contactId,
    contactName: contact.contactsManName,
    contactPhone: contact.contactsPhone,
    email: contact.contactsMail,
    contactRole: contact.contactRoles,
    description: contact.connDescription,
  }))
