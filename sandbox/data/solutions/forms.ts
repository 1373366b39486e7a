/*
 * Builds the lists for purchasing: types of line, price lists and agreements. Each entry is a
 * function of the company's data, though only the price lists use it, to price its materials.
 */
import type { Data } from '..'
import type { FormRow } from '../base/forms'
import { costTypeId, hour, piece } from '../on-site/forms'
import { id, words, type Words } from '../values'

const row = (n: number, number: string, name: Words, more: FormRow): FormRow => ({
  id: id('forms', n),
  number,
  name,
  ...more,
})

const from = (tova_wo_catelog: string, tova_selection_from: string) => ({
  tova_wo_catelog,
  tova_selection_from,
  tova_selection_required: 'N',
})

/**
 * Flattens the unit into dotted keys, so its member `id` becomes
 * "tova_wo_cost_type.tova_dft_uom.id", beside the id of the cost type.
 */
const costedAs = (type: number, unit: typeof hour) => ({
  'tova_wo_cost_type.id': costTypeId(type),
  ...Object.fromEntries(
    Object.entries(unit).map(([field, value]) => [`tova_wo_cost_type.tova_dft_uom.${field}`, value as FormRow[string]]),
  ),
})

/** The materials at their usual prices, less so many percent. */
const entries = ({ materials }: Data, discount: number) => ({
  tova_entryentity: materials.map(({ id: itemId, name, number, price }) => ({
    'tova_items.id': itemId,
    'tova_items.name': name,
    'tova_items.number': number,
    tova_price: Math.round(price * (100 - discount)) / 100,
  })),
})

/**
 * The number and the name each stand twice, under the common members and under the form's own.
 */
const agreement = (n: number, billno: string, name: Words) => row(n, billno, name, { billno, tova_name: name })

export const forms: Record<string, (data: Data) => FormRow[]> = {
  tova_rcv_line_type: () => [
    row(381, 'GOODS', words('采购物料', 'Goods'), from('MATERIAL', 'ITEM')),
    row(382, 'WORK', words('采购服务', 'Services'), { ...from('SERVICE', 'SERVICE_ITEM'), ...costedAs(2, hour) }),
    row(383, 'TRAVEL', words('差旅', 'Travel'), { ...from('SERVICE', ''), ...costedAs(1, piece) }),
  ],
  // Prices are rounded to two decimals: 19.99 less 10 percent is 1799.1 hundredths, rounded to
  // 1799, thus 17.99.
  tova_price_list: (data) => [
    row(401, '01', words('标准价目表', 'Standard Prices'), entries(data, 0)),
    row(402, '02', words('协议价目表', 'Agreed Prices'), entries(data, 10)),
  ],
  tova_purchase_agree_bd: () => [
    agreement(411, 'PA-01', words('年度轴承框架协议', 'Yearly Bearing Agreement')),
    agreement(412, 'PA-02', words('润滑油框架协议', 'Lubricant Agreement')),
  ],
}
