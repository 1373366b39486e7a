import type { Data } from '..'
import { id, words, type Words } from '../values'

/** A row of an ERP form: fields by their full names, rows of a sub-table as a list. */
export type FormRow = Record<string, string | number | boolean | Words | FormRow[]>

const rows = (first: number, list: [number: string, zh: string, en: string, more?: FormRow][]): FormRow[] =>
  list.map(([number, zh, en, more], n) => ({ id: id('forms', first + n), number, name: words(zh, en), ...more }))

const unit = (
  number: string,
  zh: string,
  en: string,
  precision: number,
  rounding = '1',
): [string, string, string, FormRow] => [number, zh, en, { precision, precisionaccount: rounding }]

const units = rows(1, [
  unit('pcs', '个', 'Piece', 0),
  unit('kg', '千克', 'Kilogram', 3),
  unit('g', '克', 'Gram', 1),
  unit('t', '吨', 'Tonne', 4),
  unit('l', '升', 'Litre', 2, '3'),
  unit('m', '米', 'Metre', 2),
  unit('m2', '平方米', 'Square Metre', 2),
  unit('set', '套', 'Set', 0),
  unit('h', '小时', 'Hour', 1, '3'),
  unit('box', '箱', 'Box', 0, '2'),
])

const choices = (first: number, ...names: [zh: string, en: string][]) =>
  rows(
    first,
    names.map(([zh, en], n) => [String(n + 1).padStart(2, '0'), zh, en]),
  )

const entryRows = (list: { id: string; number: string; name: Words }[], more: (n: number) => FormRow = () => ({})) =>
  list.map(({ id, number, name }, n): FormRow => ({ id, number, name, ...more(n) }))

/** The company's forms by id. What the rest of the books keep as records is read from there. */
export const forms: Record<string, (data: Data) => FormRow[]> = {
  bd_measureunits: () => units,
  bos_user: ({ people, departments }) =>
    people.map(({ id, number, name, phone, email, departmentId, position }) => ({
      id,
      number,
      name,
      phone,
      email,
      entryentity: departments
        .filter((each) => each.id === departmentId)
        .map((each) => ({ 'dpt.id': each.id, 'dpt.name': each.name, position, ispartjob: 0 })),
    })),
  bos_adminorg: ({ departments }) =>
    entryRows(departments, (n) => ({ 'structure.isfreeze': n === departments.length - 1 ? 1 : 0 })),
  bd_currency: () =>
    rows(61, [
      ['CNY', '人民币', 'Chinese Yuan', { amtprecision: 2, priceprecision: 4, sign: '¥', description: '' }],
      ['USD', '美元', 'US Dollar', { amtprecision: 2, priceprecision: 4, sign: '$', description: '' }],
      ['EUR', '欧元', 'Euro', { amtprecision: 2, priceprecision: 4, sign: '€', description: '' }],
      ['JPY', '日元', 'Japanese Yen', { amtprecision: 0, priceprecision: 2, sign: '¥', description: '' }],
    ])
      // The base currency has the same id on every server.
      .map((row, n) => (n ? row : { ...row, id: '1', sign: '￥' })),
  bd_supplier: () =>
    rows(321, [
      ['S001', '迅捷轴承', 'Swift Bearings', { status: 'C' }],
      ['S002', '蓝岸润滑油', 'Blue Shore Lubricants', { status: 'C' }],
      ['S003', '稳达电气', 'Steady Electric', { status: 'C' }],
      ['S004', '旧供应商', 'Former Supplier', { status: 'A' }],
    ]),
  bd_bebank: () => choices(341, ['城南银行', 'Southgate Bank'], ['港口银行', 'Harbour Bank']),

  tova_management_classes: ({ classes }) => entryRows(classes, (n) => ({ tova_rate: classes[n]!.rate })),
  tova_act_types: ({ activities }) => entryRows(activities),
  tova_alert_type: ({ alertTypes }) => entryRows(alertTypes),
  tova_maint_config: () => [
    {
      id: id('forms', 351),
      tova_def_task_view: 'ALL',
      tova_def_skd_view: 'DAY',
      tova_def_skd_view_fd: '',
      tova_failure_basis: 'ASSET',
      tova_enable_obj_gantt: 'false',
      tova_enable_res_gantt: 'false',
    },
  ],
}
