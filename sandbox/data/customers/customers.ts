/*
 * Generates customers with their addresses and contacts, and from these the separate contact
 * records of the sales pages. Everything is derived from running numbers by remainders and fixed
 * offsets, with no randomness, so each run gives the same relations between records. Places times
 * trades make the customers, whose numbers then choose district, names and phone. The contact
 * records are made last, from the finished customers.
 */
import { text } from '../texts'
import { id, words, type Words } from '../values'
import { countries, divisions } from './regions'

/** Addresses and contacts keep whatever else the sales pages send with them. */
export interface CustomerAddress {
  addressId: string
  mainFlag: boolean
  countryId: string
  /**
   * This and the two ids below may be missing or null, as not every country has divisions, nor
   * every city districts.
   */
  provinceId?: string | null
  cityId?: string | null
  districtId?: string | null
  address: string
  description?: string
}

export interface CustomerContact {
  manId: string
  mainContactFlag: boolean
  contactName: string
  contactPhone: string | null
}

export interface Customer {
  id: string
  number: string
  name: Words
  /** "C" once approved; others can't be chosen. */
  status: 'A' | 'C'
  /**
   * The id of one of customerGroups.
   */
  groupId: string
  shortName: string
  /**
   * The keys of partnerTypes are the allowed values, so a new kind is added there.
   */
  partnerType: keyof typeof partnerTypes
  /** The department that does business with it. */
  organisationId: string
  /**
   * The position doesn't tell which one is the main address: seeded customers with two have the
   * main one last. Look at mainFlag.
   */
  addresses: CustomerAddress[]
  /**
   * Ordered like the addresses, so the main contact is found by mainContactFlag and not by taking
   * the first.
   */
  contacts: CustomerContact[]
  /** The ids that its extension fields hold, by their keys. */
  extras: Record<string, string>
}

/** A person in the sales records, where contacts are records of their own. */
export interface ContactMan {
  id: string
  name: string
  phone: string
  email: string
  fax: string
  department: string
  contactRoles: string
  desc: string
  characterCode?: string
  customerId: string
  /** The name of a customer that is no account. */
  customerName?: string
  /**
   * '0' in all seeded records, which belong to customers.
   */
  leadId: string
}

export const partnerTypes = { '10': words('单位', 'Organisation'), '20': words('个人', 'Individual') }

export const customerGroups = [
  words('制造业客户', 'Manufacturing'),
  words('服务业客户', 'Services'),
  words('公共客户', 'Public'),
].map((name, n) => ({ id: id('forms', 301 + n), number: `0${n + 1}`, name }))

/**
 * Read once on import, which works because regions.ts has filled divisions by then. The ten
 * districts are all in China.
 */
const districts = divisions.filter(({ level }) => level === 3)

/**
 * Province and city are read upwards from the district, so the three always fit together. With ten
 * districts, customer 1 gets index 1 for its main address and, by 101 % 10, the same district for
 * its second one.
 */
const addressOf = (n: number, mainFlag: boolean): CustomerAddress => {
  const district = districts[n % districts.length]!
  return {
    addressId: id('customerAddresses', n),
    mainFlag,
    countryId: countries[0]!.id,
    provinceId: district.parent!.parent!.id,
    cityId: district.parent!.id,
    districtId: district.id,
    address: mainFlag
      ? text(`科创路 ${n + 10} 号`, `${n + 10} Science Road`)
      : text(`临港大道 ${n + 10} 号`, `${n + 10} Harbour Avenue`),
    description: mainFlag ? '' : text('仓库，从东门进入', 'Warehouse, use the east gate'),
  }
}

const surnames = [
  ['赵', 'Zhao'],
  ['钱', 'Qian'],
  ['孙', 'Sun'],
  ['周', 'Zhou'],
  ['吴', 'Wu'],
  ['郑', 'Zheng'],
  ['冯', 'Feng'],
] as const

const givenNames = [
  ['海峰', 'Haifeng'],
  ['晓琳', 'Xiaolin'],
  ['建国', 'Jianguo'],
  ['雅婷', 'Yating'],
  ['志远', 'Zhiyuan'],
  ['文静', 'Wenjing'],
  ['立新', 'Lixin'],
  ['思源', 'Siyuan'],
  ['国庆', 'Guoqing'],
] as const

/**
 * Seven surnames and nine given names share no factor, so a pair comes back only after 63 numbers:
 * 38 and 101 give the same name. Chinese puts the surname first without a space, English puts it
 * last.
 */
const personName = (n: number) => {
  const [surname, given] = [surnames[n % surnames.length]!, givenNames[n % givenNames.length]!]
  return text(surname[0] + given[0], `${given[1]} ${surname[1]}`)
}

/**
 * The four padded digits keep the phone at eleven characters; the highest number used is 147.
 */
const contactOf = (n: number, mainContactFlag: boolean): CustomerContact => ({
  manId: id('customerContacts', n),
  mainContactFlag,
  contactName: personName(n),
  contactPhone: `1390000${String(n).padStart(4, '0')}`,
})

const places = [
  ['晨湖', 'Chenhu'],
  ['远岭', 'Yuanling'],
  ['青禾', 'Qinghe'],
  ['白石', 'Baishi'],
  ['云渡', 'Yundu'],
  ['南浦', 'Nanpu'],
  ['松原', 'Songyuan'],
  ['月港', 'Yuegang'],
] as const

const trades = [
  ['机械', 'Machinery'],
  ['物流', 'Logistics'],
  ['食品', 'Foods'],
  ['电子', 'Electronics'],
  ['建材', 'Building Materials'],
  ['医药', 'Pharma'],
] as const

/** Enough customers for three pages of a picker; the last two are not approved. */
export const seedCustomers = (): Customer[] =>
  places.flatMap(([placeZh, placeEn], p) =>
    trades.map(([tradeZh, tradeEn], t) => {
      // Counts from 1 through all trades of a place before the next place: p = 7 and t = 4 give
      // 47. With 8 places and 6 trades the status test is n > 46, which leaves 47 and 48 at "A".
      const n = p * trades.length + t + 1
      return {
        id: id('customers', n),
        number: `C${String(n).padStart(4, '0')}`,
        name: words(`${placeZh}${tradeZh}有限公司`, `${placeEn} ${tradeEn} Ltd.`),
        status: n > places.length * trades.length - 2 ? 'A' : 'C',
        groupId: customerGroups[t % 3]!.id,
        shortName: text(`${placeZh}${tradeZh}`, `${placeEn} ${tradeEn}`),
        partnerType: '10',
        organisationId: n === 2 ? '100090' : id('departments', 3),
        // Every other customer has a second address and a second contact.
        addresses: [...(n % 2 ? [addressOf(100 + n, false)] : []), addressOf(n, true)],
        contacts: [...(n % 2 ? [contactOf(100 + n, false)] : []), contactOf(n, true)],
        extras: {},
      }
    }),
  )

/**
 * The first 18 customers give 27 records, since the nine odd ones have two contacts. Ids count
 * through the flattened list, so customer 1 owns records 1 and 2. The customer's id is carried on
 * as customerId because `id` in the first callback hides the imported function, which the next
 * step needs.
 */
export const seedContactMen = (customers: Customer[]): ContactMan[] =>
  customers
    .slice(0, 18)
    .flatMap(({ id, contacts }) => contacts.map((contact) => ({ customerId: id, ...contact })))
    .map(({ customerId, contactName, contactPhone, mainContactFlag }, n) => ({
      id: id('contactMen', n + 1),
      name: contactName,
      phone: contactPhone ?? '',
      email: `contact${n + 1}@example.com`,
      fax: '',
      department: mainContactFlag ? text('设备部', 'Maintenance department') : text('采购部', 'Purchasing'),
      contactRoles: mainContactFlag ? text('经理', 'Manager') : text('采购员', 'Buyer'),
      desc: '',
      customerId,
      leadId: '0',
    }))
