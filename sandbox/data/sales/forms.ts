/*
 * Supplies the small lists that sales records point to, such as sources, areas and industries.
 * Each list is a function that builds fresh rows when called. Their ids are counted up from a
 * fixed first number, and the sales records refer to them by these numbers.
 */
import type { FormRow } from '../base/forms'
import { id, words } from '../values'

/**
 * Numbers the rows by their place: the second row from 431 gets form id 432 and number "02". Extra
 * members are spread last and would replace an id, number or name given before them.
 */
const rows =
  (first: number, ...list: [zh: string, en: string, more?: FormRow][]) =>
  (): FormRow[] =>
    list.map(([zh, en, more], n) => ({ id: id('forms', first + n), number: `0${n + 1}`, name: words(zh, en), ...more }))

/**
 * The first numbers lie ten apart, so an eleventh row would take the first id of the next list.
 * Changing the order within a list changes what existing references mean.
 */
export const forms = {
  tova_element: rows(
    421,
    ['方案合适', 'Right Solution', { tova_combofield: 'WIN' }],
    ['服务及时', 'Quick Service', { tova_combofield: 'WIN' }],
    ['价格', 'Price', { tova_combofield: ',WIN,LOSE,' }],
    ['交期过长', 'Late Delivery', { tova_combofield: 'LOSE' }],
  ),
  tova_sale_areas: rows(431, ['华东', 'East'], ['华南', 'South'], ['华北', 'North']),
  tova_lead_source: rows(441, ['展会', 'Trade Fair'], ['官网', 'Website'], ['客户介绍', 'Referral']),
  tova_lead_types: rows(451, ['新客户', 'New Customer'], ['老客户', 'Existing Customer']),
  tova_opportunities_types: rows(461, ['设备销售', 'Equipment'], ['维保合同', 'Maintenance Contract']),
  tova_op_importance: rows(
    471,
    ['重要', 'Important', { tova_default_impt: 'DFT_IMPT', tova_lock_impt: false }],
    ['一般', 'Normal', { tova_default_impt: '', tova_lock_impt: false }],
    ['战略', 'Strategic', { tova_default_impt: 'DFT_IMPT', tova_lock_impt: true }],
  ),
  tova_co_relations: rows(
    481,
    ['长期合作', 'Long-standing'],
    ['有过合作', 'Occasional'],
    ['首次接触', 'First Contact'],
  ),
  tova_account_industry: rows(491, ['机械制造', 'Machinery'], ['食品饮料', 'Food and Drink'], ['医药', 'Pharma']),
  tova_purchse_way: rows(501, ['公开招标', 'Open Tender'], ['询价', 'Quotation']),
  tova_marketing_types: rows(511, ['拜访', 'Visit'], ['电话', 'Call'], ['研讨会', 'Seminar']),
  tova_product_serve: rows(521, ['泵', 'Pumps'], ['压缩机', 'Compressors'], ['年度维保', 'Yearly Maintenance']),
}
