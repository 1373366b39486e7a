/*
 * Turns a contact of an opportunity into an entry line, with '数据错误' where the name is empty.
 */
import type { OpportunityContact } from '@/domain/sales/opportunity'
import { joined } from '@/domain/texts'

export const contactEntryLine = (contact: OpportunityContact) => ({
  iconType: 'icon-person',
  label: contact.contactsManName || '数据错误',
  content: joined(contact.department, contact.contactRoles),
  labelSuffix: contact.contactFlag ? '(主联系人)' : '',
})
