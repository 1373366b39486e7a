import type { Address } from '../customers/address'
import type { Contact } from '../customers/contact'
import type { AccountDetail } from '../customers/customer'
import { hasId } from '../ids'
import { checksOf } from './checks'
import type { Texts } from './texts'

export type Account = AccountDetail & { addresses: Address[]; contacts: Contact[] }

/** The server takes no address without a district; "0" is none. */
export const loadedAccount = (account: AccountDetail): Account => ({
  ...account,
  addresses: (account.addresses ?? []).map((address) => ({ ...address, districtId: address.districtId || '0' })),
  contacts: account.contacts ?? [],
})

const { when, filled } = checksOf<Contact>('主联系人')

/** A new account asks more of its contacts than the page of one that stands. */
export const accountContactChecks = (isEmail: (text: string) => boolean, { withPost }: { withPost: boolean }) => [
  filled('contactName', '请输入联系人姓名'),
  ...(withPost ? [filled('department', '请输入联系人部门'), filled('organizationName', '请输入联系人职务')] : []),
  filled('contactPhone', '请输入联系人电话'),
  when(({ email }) => !isEmail(email ?? ''), '邮箱格式不符合要求'),
]

/** Whether the work order of a task, opened on its customer, may be given another. */
export const mayChangeCustomer = (
  { woopStatusCode, woTypeCustomerConfig, customerId }: Texts<'woopStatusCode' | 'woTypeCustomerConfig' | 'customerId'>,
  accountId: string,
) =>
  !!woopStatusCode &&
  !['COMPLETED', 'UNABLE', 'CLOSED', 'CANCEL'].includes(woopStatusCode) &&
  woTypeCustomerConfig !== 'INVISIBLE' &&
  hasId(customerId) &&
  customerId === accountId
