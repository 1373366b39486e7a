/*
 * Shows and saves single leads, opportunities, marketing activities and contacts. A save goes
 * through `admit` first, then through checks of its own, and ends in `keep`, which either writes
 * over the record of the sent id or adds a new one. `linked` may store new contacts while a lead
 * or an opportunity is still being put together, so whatever can refuse the save has to run before
 * it. The `tables` settings let these helpers serve all four kinds.
 */
import type { Data } from '../../data'
import type { ContactMan } from '../../data/customers/customers'
import {
  leadStatuses,
  numbered,
  salesStages,
  type ContactLink,
  type Lead,
  type Marketing,
  type Opportunity,
  type Prospect,
} from '../../data/sales/sales'
import { clock, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { anyTime } from '../times'
import { contactRecord, leadRecord, marketingRecord, opportunityRecord, relatedTables } from './rows'

const area = 'tova_sales'

/**
 * The keys must be names of tables in `Data`, since the row types are derived from them. `noun`
 * fills the Chinese refusals, `prefix` goes into new numbers, and `right` is the key looked up in
 * the user's rights.
 */
const tables = {
  leads: { noun: '线索', prefix: 'LD', right: 'LEADS' },
  opportunities: { noun: '商机', prefix: 'OP', right: 'OPPORTUNITY' },
  marketings: { noun: '活动', prefix: 'MK', right: 'MARKETING' },
  contactMen: { noun: '联系人', prefix: 'CT', right: 'CONTACTS' },
}

type Table = keyof typeof tables
type RowOf<Name extends Table> = Data[Name][number]
type Writer = Pick<Call, 'data' | 'user'>

const find = <Name extends Table>(data: Data, table: Name, id: string | undefined) => {
  // A missing id is treated like an unknown one and ends in the refusal below, so callers get a
  // row or no return at all.
  const row = (data[table] as RowOf<Name>[]).find((each) => each.id === id)
  if (!row) throw new Refusal(`${tables[table].noun}不存在`, 'The record does not exist')
  return row
}

/** Refuses before anything is written. */
const admit = ({ data, user }: Writer, table: Table, sent: { id?: string; name?: string }) => {
  const { noun, right } = tables[table]
  if (!user.rights[right]?.[sent.id ? 'view' : 'add'])
    throw new Refusal(`没有保存${noun}的权限`, 'You have no right to save this record')
  if (!sent.name?.trim()) throw new Refusal(`${noun}名称不能为空`, 'The name is missing')
  // Called only for its refusal; the row is not used. An unknown id thus fails before `linked` can
  // store any contacts.
  if (sent.id) find(data, table, sent.id)
}

/** Writes what was sent over the record of its id, or over `blank` as a new one. */
const keep = <Name extends Table>(data: Data, table: Name, sent: Partial<RowOf<Name>>, blank: Partial<RowOf<Name>>) => {
  const rows = data[table] as RowOf<Name>[]
  const updateTime = clock(new Date())
  // Members that were not sent keep their stored values. `updateTime` comes last so that a sent
  // time cannot replace it.
  if (sent.id) return { id: Object.assign(find(data, table, sent.id), sent, { updateTime }).id }
  const id = nextId(table, rows)
  // The number follows the count of rows: with four contacts stored, the next is numbered from 5
  // with the prefix CT.
  const number = numbered(tables[table].prefix, rows.length + 1)
  // Later spreads win: sent values replace the blank ones, and the new id, number and times
  // replace anything sent under those names.
  rows.push({ ...blank, ...sent, id, number, createTime: updateTime, updateTime } as RowOf<Name>)
  return { id }
}

/** A contact inside a record, under the names of a lead or of an opportunity. */
type SentContact = Partial<
  Record<
    | 'contId'
    | 'contactId'
    | 'contactsManName'
    | 'contactsPhone'
    | 'contactsMail'
    | 'contactRoles'
    | 'department'
    | 'connDescription'
    | 'characterCode'
    | 'like'
    | 'affinity'
    | 'role'
    | 'other',
    string
  > &
    Record<'mainContactFlag' | 'contactFlag', boolean>
>

/**
 * Starting values for a new contact. A customer or lead that is not set is '0', the same value the
 * saves below write for a missing one.
 */
const blankContact = {
  phone: '',
  email: '',
  fax: '',
  department: '',
  contactRoles: '',
  desc: '',
  customerId: '0',
  leadId: '0',
}

/** A contact without an id becomes a record of its own. */
const linked = (data: Data, contacts: SentContact[] = [], customerId?: string): ContactLink[] =>
  contacts.map(({ contId, contactId, mainContactFlag, contactFlag, ...typed }) => {
    // Leads and opportunities use the same names for these four details, which are renamed here to
    // those of a stored contact.
    const {
      contactsManName: name = '',
      contactsPhone: phone = '',
      contactsMail: email = '',
      connDescription: desc = '',
    } = typed
    const { department, contactRoles, characterCode, like, affinity, role, other } = typed
    const man = {
      name,
      phone,
      email,
      desc,
      department,
      contactRoles,
      characterCode,
      like,
      affinity,
      role,
      other,
      customerId: customerId || '0',
    }
    // A lead's new contact still bears the picker's own key as `contactId`.
    const known = contId === undefined ? contactId : contId
    // With a known id only the link is returned and the typed details are not written to that
    // contact. An empty `contId` stores a new one. For the main contact `??` lets a lead's
    // explicit false stand instead of falling through to `contactFlag`.
    return { id: known || keep(data, 'contactMen', man, blankContact).id, main: !!(mainContactFlag ?? contactFlag) }
  })

/**
 * Copies only ids and times, so names that the records add for display, such as `productName`, are
 * not stored. Missing lists become empty ones, and an update that leaves them out therefore clears
 * them.
 */
const prospect = ({ products = [], sales = [], exptBiddingDate }: Partial<Omit<Prospect, 'contacts'>>) => ({
  exptBiddingDate: anyTime(exptBiddingDate),
  products: products.map(({ productId }) => ({ productId })),
  sales: sales.map(({ userId, roleId, firstTime }) => ({ userId, roleId, firstTime: anyTime(firstTime) })),
})

const one = <Name extends Table>(name: string, table: Name, show: (call: Writer, row: RowOf<Name>) => object) =>
  get(area, name, ['id'], (call) => show(call, find(call.data, table, call.sent.id)))

const saveContact = (call: Call<ContactMan & { leadList: unknown; oppList: unknown }>) => {
  // Both lists are worked out by `contactRecord` when a contact is read, so they are dropped here
  // and not stored with it.
  const { leadList: _leads, oppList: _opportunities, ...sent } = call.sent
  admit(call, 'contactMen', sent)
  return keep(call.data, 'contactMen', { ...sent, customerId: sent.customerId || '0' }, blankContact)
}

export const operations = [
  one('getLeadOne', 'leads', leadRecord),
  one('getOpportunityOne', 'opportunities', opportunityRecord),
  one('getMarketingDetail', 'marketings', marketingRecord),
  one('getContactManDetailOne', 'contactMen', contactRecord),

  post<Omit<Lead, 'contacts'> & { contacts: SentContact[] }>(area, 'postLeadSave', (call) => {
    const { data, sent } = call
    admit(call, 'leads', sent)
    if (sent.statusCode && !(sent.statusCode in leadStatuses))
      throw new Refusal('线索状态不存在', 'A lead has no such status')
    // `prospect` is spread after `sent` so that its reduced lists replace the sent ones. `linked`
    // comes after the status check because it may already write contacts.
    const lead = { ...sent, ...prospect(sent), contacts: linked(data, sent.contacts) }
    return keep(data, 'leads', lead, { statusCode: 'FOLLOWING', addresses: [] })
  }),

  post<Opportunity & { concatMans: SentContact[] }>(area, 'postOpportunitySave', (call) => {
    const { concatMans, ...sent } = call.sent
    admit(call, 'opportunities', sent)
    // The stage must exist and also belong to the opportunity's type. `stageOf` relies on the
    // stage being found.
    if (!salesStages.some(({ id, typeIds }) => id === sent.salesStageId && typeIds.includes(sent.typeId ?? ''))) {
      throw new Refusal('该商机类型没有这个阶段', 'Opportunities of this type have no such stage')
    }
    const opportunity = {
      ...sent,
      ...prospect(sent),
      leadId: sent.leadId || '0',
      customerId: sent.customerId || '0',
      exptCloseDate: anyTime(sent.exptCloseDate),
      contacts: linked(call.data, concatMans, sent.customerId),
    }
    return keep(call.data, 'opportunities', opportunity, { tovaStatus: '' })
  }),

  post<Marketing & { marketingPartis: { id: string }[] }>(area, 'postMarketingSave', (call) => {
    const { marketingPartis, marketingBus = [], ...sent } = call.sent
    admit(call, 'marketings', sent)
    // No main subject is refused just as two are.
    if (marketingBus.filter(({ mainBusiness }) => mainBusiness).length !== 1)
      throw new Refusal('活动须有且只有一个主要对象', 'An activity has exactly one main subject')
    const related = marketingBus.map(({ businessType, businessId, mainBusiness }) => {
      // A type without a table gives undefined and is refused in the same way as an unknown id.
      if (!relatedTables(call)[businessType]?.some(({ id }) => id === businessId))
        throw new Refusal('关联对象不存在', 'The related record does not exist')
      return { businessType, businessId, mainBusiness: !!mainBusiness }
    })
    // Participants are stored as bare ids; `marketingRecord` adds their names again when the
    // activity is read.
    const participantIds = marketingPartis?.map(({ id }) => id) ?? []
    return keep(call.data, 'marketings', { ...sent, marketingBus: related, participantIds }, { feedback: '' })
  }),

  post(area, 'postContactManSaveOne', saveContact),
  post(area, 'putContactManUpdateOne', saveContact),
]
