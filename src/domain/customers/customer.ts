import type { Check } from '../ordered-checks'
import type { ListRules } from '../own-changes'
import type { Text } from '../texts'
import { addressChecks, type Address } from './address'
import { customerContactChecks, type Contact } from './contact'

/** A field that the company has added to the customer form; its values are the rows of the form `baseDataType`. */
export interface CustomerExtField {
  fieldKey: string
  fieldName: string
  fieldsRequired?: unknown
  baseDataType: string
  needFields: string
}

export interface ExtValue {
  fieldKey: string
  fieldName?: Text
  id: Text
  name?: Text
}

/** What the customer form shows and changes. */
export interface CustomerParams {
  name: Text
  shortName: Text
  partnerTypeCode: Text
  partnerTypeName: string
  businessOrgId: Text
  businessOrgName: Text
  groupId: Text
  groupName: Text
  contacts: Contact[]
  addresses: Address[]
  extFieldList?: ExtValue[] | null
}

/** A customer of the server. Members that no page knows travel back with every save. */
export interface AccountDetail extends Omit<CustomerParams, 'partnerTypeName' | 'contacts' | 'addresses'> {
  id: string
  number?: Text
  partnerTypeName?: { zh_CN?: string } | null
  contacts?: Contact[] | null
  addresses?: Address[] | null
}

/** By what the rows of a customer's lists are known. Not every server gives contacts an id. */
export const customerLists: ListRules<CustomerParams> = {
  addresses: {
    id: ['addressId'],
    like: ['countryId', 'provinceId', 'cityId', 'districtId', 'address'],
    only: 'mainFlag',
  },
  contacts: { id: ['manId'], like: ['contactName', 'contactPhone'], only: 'mainContactFlag' },
  extFieldList: { id: ['fieldKey'] },
}

/** The form with the extension fields that it shows. */
export interface CustomerForm<Params = CustomerParams> {
  params: Params
  auxiliaryFields: readonly CustomerExtField[]
}

export const partnerTypeList = [
  { name: '单位', partnerTypeCode: '10', partnerTypeName: '单位' },
  { name: '个人', partnerTypeCode: '20', partnerTypeName: '个人' },
]

export const newCustomer = (department: { id: Text; name: Text }): CustomerParams => ({
  name: null,
  shortName: null,
  partnerTypeCode: '10',
  partnerTypeName: '单位',
  businessOrgId: department.id,
  businessOrgName: department.name,
  groupId: null,
  groupName: null,
  contacts: [],
  addresses: [],
})

export type MainFlag = 'mainFlag' | 'mainContactFlag'
type Entry = Partial<Record<MainFlag, boolean>>

const mainFirst = <Row extends Entry>(entries: readonly Row[], flag: MainFlag) =>
  [...entries].sort((one, other) => Number(!!other[flag]) - Number(!!one[flag]))

/** A loaded customer as it is shown, changed and sent back. */
export const editableCustomer = (record: AccountDetail): CustomerParams & { id: string } => ({
  ...record,
  partnerTypeName: record.partnerTypeName?.zh_CN ?? '',
  contacts: mainFirst(record.contacts ?? [], 'mainContactFlag'),
  addresses: mainFirst(record.addresses ?? [], 'mainFlag').map((address) => ({
    ...address,
    districtId: address.districtId || '0',
  })),
})

/** The list with an entry added, or in the place of `original`. A main entry takes the flag from the others. */
export const withEntry = <Row extends Entry>(entries: readonly Row[], flag: MainFlag, entry: Row, original?: Row) => {
  const kept = entries.map((each) => (each === original ? entry : entry[flag] ? { ...each, [flag]: false } : each))
  return original ? kept : [...kept, entry]
}

type ExtValues = Pick<CustomerParams, 'extFieldList'>

export const extValueOf = ({ extFieldList }: ExtValues, { fieldKey }: CustomerExtField) =>
  extFieldList?.find((value) => value.fieldKey === fieldKey)

const lackingField = ({ params, auxiliaryFields }: CustomerForm) =>
  auxiliaryFields.find((field) => field.fieldsRequired && !extValueOf(params, field)?.id)

const lacks =
  (member: 'name' | 'partnerTypeCode' | 'businessOrgId') =>
  ({ params }: CustomerForm) =>
    !params[member]?.trim()

const extFieldCheck: Check<CustomerForm> = {
  missing: lackingField,
  title: 'LBL_PLEASE_SELECT',
  text: (form) => lackingField(form)!.fieldName,
}

const entryRules = (regionText: string, needsPhone: boolean) => ({
  address: addressChecks(regionText),
  contact: customerContactChecks({ withPhone: needsPhone }),
  needsPhone,
})

/** What an address and a contact must have. A customer that exists asks for more than a new one. */
export type EntryRules = ReturnType<typeof entryRules>
export const creationEntryRules = entryRules('请选择省/市', false)
export const editEntryRules = entryRules('请选择省/市/区', true)

export const creationChecks: Check<CustomerForm>[] = [
  { missing: lacks('name'), title: 'LBL_INPUT_GENERAL_HINT', text: 'LBL_ACCOUNT', field: 'customerName' },
  { missing: lacks('partnerTypeCode'), title: 'LBL_PLEASE_SELECT', text: '伙伴类型' },
  { missing: lacks('businessOrgId'), title: 'LBL_PLEASE_SELECT', text: '业务组织' },
  extFieldCheck,
]

export const editChecks: Check<CustomerForm>[] = [
  { missing: lacks('name'), title: '提示', text: '请输入客户名称' },
  { missing: lacks('partnerTypeCode'), title: '提示', text: '请选择伙伴类型' },
  { missing: lacks('businessOrgId'), title: '提示', text: '请选择业务组织' },
  extFieldCheck,
]

const extFieldList = ({ params, auxiliaryFields }: CustomerForm<ExtValues>) =>
  auxiliaryFields.map((field) => ({ fieldKey: field.fieldKey, id: extValueOf(params, field)?.id || null }))

export const creationBody = (form: CustomerForm) => {
  const { name, shortName, partnerTypeCode, businessOrgId, groupId, contacts, addresses } = form.params
  return {
    name,
    shortName,
    partnerTypeCode,
    businessOrgId,
    createOrgId: businessOrgId,
    status: 'C',
    groupId,
    contacts,
    addresses,
    extFieldList: extFieldList(form),
  }
}

/** Without the definitions of the extension fields their values go back as they came. */
export const editBody = <Params extends ExtValues>(form: CustomerForm<Params>) =>
  form.auxiliaryFields.length ? { ...form.params, extFieldList: extFieldList(form) } : form.params
