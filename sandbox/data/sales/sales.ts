/*
 * Builds the sales side of the company: contacts, leads, opportunities and marketing activities. A
 * running number n decides nearly everything about a lead or an opportunity, from its customer and
 * owner to its dates and amounts, so the data is varied and yet the same in each run on a given
 * day. The builders stack up: `record` gives the common members, `prospect` adds what leads and
 * opportunities share, and the last ones add their own and let single records override them. Leads
 * come first, since an opportunity points to a lead and the activities point to both.
 */
import type { Company } from '..'
import { seedContactMen } from '../customers/customers'
import { inLanguage, text } from '../texts'
import { id, words, type Calendar } from '../values'

/**
 * Sales records keep their members under the names that they are posted by, and whatever else is posted with them. Names
 * of what they point to are looked up when they are read.
 */
interface SalesRecord {
  id: string
  number: string
  name: string
  description: string
  createTime: string
  updateTime: string
}

/**
 * Points to a contact by id. In the seeded records at most one link of a record is the main one.
 */
export interface ContactLink {
  id: string
  main: boolean
}

/** What leads and opportunities share. */
export interface Prospect extends SalesRecord {
  ownerId: string
  organizationId: string
  exptBiddingDate: string
  oriAmount: number | ''
  sourceNote: string
  contacts: ContactLink[]
  products: { productId: string }[]
  sales: { userId: string; roleId: string; firstTime: string }[]
}

/**
 * The keys are the values that a lead's statusCode may have, since its type is derived from them.
 * Adding a status here is enough to allow it.
 */
export const leadStatuses = {
  FOLLOWING: words('跟进中', 'Being followed'),
  HOLD: words('暂停', 'On hold'),
  QUALIFIED: words('已证实', 'Qualified'),
  CANCELED: words('已取消', 'Cancelled'),
}

export interface Lead extends Prospect {
  statusCode: keyof typeof leadStatuses
  type: string
  source: string
  site: string
  leadCreatorId: string
  customer: string
  customerIndustry: string
  businessClass: string
  purWayId: string
  currencyId: string
  exchangeRate: number
  budgetBase: number | ''
  expGrossMargin: number
  completionRate: number
  addresses: {
    mainFlag: boolean
    countryId: string
    provinceId?: string | null
    cityId?: string | null
    districId?: string | null
    address: string
  }[]
}

export interface Opportunity extends Prospect {
  salesStageId: string
  typeId: string
  fromId: string
  siteId: string
  industryId: string
  importanceId: string
  relationsId: string
  /** The way in which the customer buys. */
  sourcingTypeId: string
  customerType: 'EXISTED' | 'NEW'
  /**
   * "0" when the customer is not on file yet; customerFullName then carries the name.
   */
  customerId: string
  customerFullName: string
  /** The lead that it has come of; "0" for none. */
  leadId: string
  focusFollow: boolean
  /** From 0 to 1. */
  probability: number
  offsetDesc: string
  fromCurrId: string
  changeRate: number
  /**
   * The original amount times the rate of exchange, as 42,000 × 7.1 = 298,200. Nothing here
   * computes it, so the three must be changed together.
   */
  targetAmount: number | ''
  budget: number | ''
  budgetCredibility: string
  exptCloseDate: string
  nextAction: string
  /** "1" frozen, "2" terminated. */
  tovaStatus: string
  result?: string
  exposition?: string
  successElementsDTOS?: { id: string; name: string }[]
  defeatElementsDTOS?: { id: string; name: string }[]
}

export interface Marketing extends SalesRecord {
  activeTypeId: string
  principalId: string
  creatorId: string
  orgId: string
  cost: boolean
  /**
   * An empty string where the activity has no cost.
   */
  costBudget: number | ''
  feedback: string
  participantIds: string[]
  /** The records that the activity is about, of which one is the main one. */
  marketingBus: {
    /**
     * Tells in which table businessId is to be looked up.
     */
    businessType: 'tova_leads' | 'tova_opportunities' | 'tova_bd_customer_inh'
    businessId: string
    mainBusiness: boolean
  }[]
}

/**
 * Turns a number from the lists of forms into the id of that row.
 */
const form = (n: number) => id('forms', n)
const bothTypes = [form(461), form(462)]

/**
 * An amount is required from a probability of 0.5 upwards: for Trial, Negotiation and Won, but not
 * for Lost, whose probability is 0. A stage applies to both types of opportunity unless it names
 * its own.
 */
const stage = (
  n: number,
  zh: string,
  en: string,
  systemCode: string,
  defaultPosibility: number,
  description: string,
  typeIds = bothTypes,
) => ({
  id: id('salesStages', n),
  name: words(zh, en),
  systemCode,
  defaultPosibility,
  description,
  amountRequired: defaultPosibility >= 0.5,
  typeIds,
})

/**
 * Stage n must stand at place n - 1, because opportunities pick their stage by place. The
 * systemCode does not identify a stage: Proposal and Trial share FOLLOWING. Trial is open only to
 * the type with form id 461.
 */
export const salesStages = [
  stage(
    1,
    '初步接触',
    'First contact',
    'NOT_START',
    0.1,
    text('已找到对接人，需求尚不明确', 'We know whom to ask, but not yet what they need'),
  ),
  stage(
    2,
    '方案交流',
    'Proposal',
    'FOLLOWING',
    0.3,
    text('需求明确，正在沟通方案', 'The need is clear, the proposal under discussion'),
  ),
  stage(
    3,
    '样机试用',
    'Trial',
    'FOLLOWING',
    0.5,
    text('设备已在客户现场试用', "The machine runs on trial at the customer's"),
    [form(461)],
  ),
  stage(
    4,
    '商务谈判',
    'Negotiation',
    'PREWIN',
    0.8,
    text('已被选定，正在商定合同', 'We are chosen and agree on the contract'),
  ),
  stage(5, '赢单', 'Won', 'WIN', 1, text('合同已签订', 'The contract is signed')),
  stage(6, '输单', 'Lost', 'LOSE', 0, text('客户选择了其他供应商', 'The customer has chosen somebody else')),
]

/**
 * The order matters: the people in a sales team take these roles by place, the owner the first and
 * the engineer the second.
 */
export const salesRoles = [
  words('客户经理', 'Account manager'),
  words('技术支持', 'Engineer'),
  words('商务支持', 'Commercial'),
].map((name, n) => ({ id: id('salesRoles', n + 1), name }))

/**
 * Pads to five digits, so 4 with "LD" gives LD00004. Longer numbers are not cut.
 */
export const numbered = (prefix: string, n: number) => `${prefix}${String(n).padStart(5, '0')}`

/**
 * Subjects for the bulk of the leads, picked by n modulo the length of the list. The constant
 * assertion keeps each entry a fixed pair, so that both parts are known to be present.
 */
const needs = [
  ['水泵房年度维保', 'yearly service of the pump room'],
  ['空压机余热回收', 'heat recovery from compressors'],
  ['输送线备件采购', 'spares for conveyors'],
  ['冷水机组大修', 'overhaul of the chillers'],
  ['配电房巡检外包', 'rounds of the switch rooms'],
] as const

/**
 * Needs people with the logins sales, manager and clerk, and enough customers: the leads run up to
 * 44, and from 4 on each takes the customer at its own place.
 */
export const seedSales = ({ people, customers }: Company, { at }: Calendar) => {
  // A missing login goes unnoticed here and fails only where the person's members are read.
  const [owner, engineer, clerk] = ['sales', 'manager', 'clerk'].map((name) =>
    people.find(({ login }) => login === name)!,
  )
  // Made once, so that the contacts linked below are the very ones that are returned.
  const contactMen = seedContactMen(customers)

  // A higher number means an older record, last changed five days after it was made: n = 3 is
  // created 11 days ago and updated 6 days ago.
  const record = (table: string, prefix: string, n: number, name: string): SalesRecord => ({
    id: id(table, n),
    number: numbered(prefix, n),
    name,
    description: '',
    createTime: at(-2 * n - 5, '09:10'),
    updateTime: at(-2 * n, '10:30'),
  })

  /** The first three of each kind are about the customers of their names. */
  const customerOf = (n: number) => customers[n <= 3 ? (n - 1) * 7 : n]!

  /** A text that begins with the name of the customer. */
  const about = (n: number, zh: string, en: string) => {
    // The short name is a single text that holds the Chinese wording, so its English one has to be
    // fetched before the English sentence can be put together. Otherwise Chinese would end up in
    // the English version.
    const { shortName } = customerOf(n)
    return text(shortName + zh, inLanguage(shortName, 'en_US') + en)
  }

  // Every fifth record belongs to the clerk and has no sales team; the others belong to the
  // account manager, with the engineer beside. Amounts go round from 120,000 to 480,000: n = 1
  // gives 60,000 × 3 = 180,000 and n = 7 gives 120,000. The customer's contacts are taken in
  // reverse, so the last one is the main one; the filter has made a new list, so contactMen keeps
  // its order.
  const prospect = (table: string, prefix: string, n: number, name: string): Prospect => ({
    ...record(table, prefix, n, name),
    description: about(
      n,
      '计划年内立项，希望先看到方案和报价',
      ' wants to decide this year, and to see a proposal with prices first',
    ),
    ownerId: (n % 5 ? owner : clerk)!.id,
    organizationId: (n % 5 ? owner : clerk)!.departmentId,
    exptBiddingDate: at(15 * n - 10, '00:00'),
    oriAmount: 60_000 * ((n % 7) + 2),
    sourceNote: n === 1 ? text('秋季工业展', 'Autumn trade fair') : '',
    contacts: contactMen
      .filter(({ customerId }) => customerId === customerOf(n).id)
      .reverse()
      .map(({ id }, place) => ({ id, main: !place })),
    products: (n === 2 ? [521, 523] : [522]).map((product) => ({ productId: form(product) })),
    sales: (n % 5 ? [owner!, engineer!] : []).map(({ id }, place) => ({
      userId: id,
      roleId: salesRoles[place]!.id,
      firstTime: at(-2 * n - 5, '00:00'),
    })),
  })

  // Builds a lead for the customer of its number. The name is passed in and must fit that
  // customer.
  const lead = (n: number, name: string, statusCode: Lead['statusCode']): Lead => {
    // Kept in a variable because the budget below repeats its amount.
    const shared = prospect('leads', 'LD', n, name)
    // Takes the customer's last address, so a customer without one makes this throw.
    const { countryId, provinceId, cityId, districtId, address } = customerOf(n).addresses.at(-1)!
    // The remainders of n spread the leads over the lists: n = 1 gets type 452, source 442, area
    // 431, industry 492 and way of buying 502. The divisors must not exceed the lengths of those
    // lists, or ids without a row would appear.
    return {
      ...shared,
      statusCode,
      type: form(451 + (n % 2)),
      source: form(441 + (n % 3)),
      site: form(431 + ((n - 1) % 3)),
      leadCreatorId: owner!.id,
      customer: text(customerOf(n).name.zh_CN, customerOf(n).name.en_US),
      customerIndustry: form(491 + (n % 3)),
      businessClass: n % 2 ? 'SALES' : 'SERVICE',
      purWayId: form(501 + (n % 2)),
      currencyId: '1',
      exchangeRate: 1,
      budgetBase: shared.oriAmount,
      expGrossMargin: 25,
      completionRate: 20,
      addresses: [{ mainFlag: true, countryId, provinceId, cityId, districId: districtId, address }],
    }
  }

  /** Enough for three pages. */
  const leads = [
    lead(1, text('晨湖机械空压站节能改造', 'Chenhu Machinery: energy saving in the compressor station'), 'QUALIFIED'),
    lead(2, text('远岭物流堆垛机维保询价', 'Yuanling Logistics: service for stacker cranes'), 'FOLLOWING'),
    lead(3, text('青禾食品冷却塔更新', 'Qinghe Foods: new cooling towers'), 'CANCELED'),
    ...Array.from({ length: 41 }, (_, at) => at + 4).map((n) => {
      // With five needs, n = 4 takes the last and n = 5 starts again at the first.
      const [zh, en] = needs[n % needs.length]!
      // Every fourth lead is on hold, beginning with n = 4; the others are being followed.
      return lead(n, about(n, zh, `: ${en}`), n % 4 ? 'FOLLOWING' : 'HOLD')
    }),
  ]

  // The stage counts from 1 and also sets the probability. Members in `more` are spread last and
  // win over everything, but nothing is worked out again from them: who overrides oriAmount must
  // state targetAmount too.
  const opportunity = (n: number, name: string, stage: number, more?: Partial<Opportunity>): Opportunity => {
    const shared = prospect('opportunities', 'OP', n, name)
    return {
      ...shared,
      salesStageId: salesStages[stage - 1]!.id,
      probability: salesStages[stage - 1]!.defaultPosibility,
      offsetDesc: '',
      typeId: form(461 + ((n - 1) % 2)),
      fromId: form(441 + (n % 3)),
      siteId: form(431 + ((n - 1) % 3)),
      industryId: form(491 + (n % 3)),
      importanceId: form(472),
      relationsId: form(481 + (n % 3)),
      sourcingTypeId: form(501 + (n % 2)),
      customerType: 'EXISTED',
      customerId: customerOf(n).id,
      customerFullName: '',
      leadId: '0',
      focusFollow: false,
      fromCurrId: '1',
      changeRate: 1,
      targetAmount: shared.oriAmount,
      budget: 500_000,
      budgetCredibility: 'MID',
      exptCloseDate: at(15 * n + 20, '00:00'),
      nextAction: text('约设备部现场勘查', 'Arrange a visit with the maintenance department'),
      tovaStatus: '',
      ...more,
    }
  }

  // The first differs from its stage's usual probability, 0.29 instead of 0.3, and gives the
  // reason in offsetDesc. The fourth names the element with form id 424, whose wording must match
  // the row in the lists. The fifth has a customer who is not on file, so it clears the contacts
  // that `prospect` found by number.
  const opportunities = [
    opportunity(1, text('晨湖机械两台变频空压机', 'Chenhu Machinery: two variable-speed compressors'), 2, {
      probability: 0.29,
      offsetDesc: text('另有两家供应商参与', 'Two others have made offers'),
      leadId: leads[0]!.id,
      importanceId: form(471),
      focusFollow: true,
    }),
    opportunity(2, text('远岭物流三年维保合同', 'Yuanling Logistics: three-year service contract'), 4),
    opportunity(3, text('青禾食品循环水泵备件', 'Qinghe Foods: spares for circulation pumps'), 5),
    opportunity(4, text('晨湖建材除尘风机维保', 'Chenhu Building Materials: service for dust extractors'), 6, {
      result: text('由原厂中标', 'The maker of the fans has won'),
      exposition: text('客户要求两周内到货', 'The customer wanted delivery within two weeks'),
      defeatElementsDTOS: [{ id: form(424), name: text('交期过长', 'Late Delivery') }],
    }),
    opportunity(5, text('海川船务压载泵出口', 'Haichuan Shipping: ballast pumps for export'), 2, {
      customerType: 'NEW',
      customerId: '0',
      customerFullName: text('海川船务有限公司', 'Haichuan Shipping Ltd.'),
      contacts: [],
      fromCurrId: form(62),
      oriAmount: 42_000,
      changeRate: 7.1,
      targetAmount: 298_200,
      tovaStatus: '1',
    }),
  ]

  // The record may be undefined because it is taken from a list by place.
  type About = [Marketing['marketingBus'][number]['businessType'], { id: string } | undefined]
  // The first record in `about` becomes the main one, so their order has meaning. A record that is
  // undefined throws here when its id is read.
  const marketing = (n: number, name: string, about: About[], more?: Partial<Marketing>): Marketing => ({
    ...record('marketings', 'MK', n, name),
    activeTypeId: form(511 + ((n - 1) % 3)),
    principalId: owner!.id,
    creatorId: owner!.id,
    orgId: owner!.departmentId,
    cost: false,
    costBudget: '',
    feedback: '',
    participantIds: [],
    marketingBus: about.map(([businessType, record], place) => ({
      businessType,
      businessId: record!.id,
      mainBusiness: !place,
    })),
    ...more,
  })

  // Comes last because it needs finished leads and opportunities. The customer at place 14 is the
  // one that lead 3 and opportunity 3 are about.
  const marketings = [
    marketing(
      1,
      text('拜访晨湖机械设备部', "Visit to Chenhu Machinery's maintenance department"),
      [
        ['tova_opportunities', opportunities[0]],
        ['tova_bd_customer_inh', customers[0]],
      ],
      {
        description: text(
          '带上<b>能耗测算表</b>，确认机房尺寸',
          'Bring the <b>energy calculation</b> and measure the room',
        ),
        feedback: text('客户认可节能测算，等待预算批复', 'They trust our figures and wait for the budget'),
        participantIds: [engineer!.id],
      },
    ),
    marketing(2, text('电话确认远岭物流设备清单', 'Call Yuanling Logistics about the list of machines'), [
      ['tova_leads', leads[1]],
    ]),
    marketing(
      3,
      text('预防性维护研讨会', 'Seminar on preventive maintenance'),
      [
        ['tova_bd_customer_inh', customers[14]],
        ['tova_leads', leads[0]],
      ],
      { cost: true, costBudget: 8000 },
    ),
  ]

  // The company is only read for people and customers; these four lists are handed back to the
  // caller.
  return { contactMen, leads, opportunities, marketings }
}
