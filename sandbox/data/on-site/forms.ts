/*
 * Builds the rows of two form tables, cost types and outside services. Both write a unit into
 * their rows as dotted keys, and each service points to its cost type by id. The ids share the one
 * 'forms' series, so the offsets 370 and 390 keep the two groups apart.
 */
import type { FormRow } from '../base/forms'
import { text } from '../texts'
import { id, words, type Words } from '../values'

interface Unit {
  id: string
  name: Words
  precision: number
  precisionaccount: string
}

export const piece: Unit = { id: id('forms', 1), name: words('个', 'Piece'), precision: 0, precisionaccount: '1' }
export const hour: Unit = { id: id('forms', 9), name: words('小时', 'Hour'), precision: 1, precisionaccount: '3' }

/**
 * Spreads a unit over dotted keys: with 'tova_uom' its id goes to 'tova_uom.id' and its name to
 * 'tova_uom.name'. Each property added to Unit therefore becomes another key in the rows.
 */
const unitAs = (field: string, unit: Unit) =>
  Object.fromEntries(Object.entries(unit).map(([key, value]) => [`${field}.${key}`, value as FormRow[string]]))

/**
 * Cost type 1 gets form id 371. The services start at 391, so there is room for 20 cost types.
 */
export const costTypeId = (n: number) => id('forms', 370 + n)

/**
 * The last list needs three codes in the order service, supplier, time. Its type is only string[],
 * so a shorter list would still compile.
 */
const costType = (
  n: number,
  number: string,
  name: Words,
  unit: Unit,
  [service, supplier, time]: string[],
): FormRow => ({
  id: costTypeId(n),
  number,
  name,
  ...unitAs('tova_dft_uom', unit),
  tova_request_service_req: service!,
  tova_supplier_require: supplier!,
  tova_time_requirment: time!,
})

/**
 * Service 2 becomes RS02 with form id 392, which a cost in on-site.ts names directly.
 */
const service = (n: number, name: Words, description: string, unit: Unit, price: number, type: number): FormRow => ({
  id: id('forms', 390 + n),
  number: `RS0${n}`,
  name,
  tova_description: description,
  ...unitAs('tova_uom', unit),
  'tova_wo_cost_type.id': costTypeId(type),
  tova_price: price,
})

/**
 * Each table is a function, so every call builds new rows.
 */
export const forms = {
  tova_wo_costtype: () => [
    costType(1, 'TRAVEL', words('差旅费', 'Travel'), piece, ['NONE', 'NONE', 'SPOT']),
    costType(2, 'SERVICE', words('外协服务费', 'Outside Service'), hour, ['REQUIRED', 'REQUIRED', 'PERIOD']),
    costType(3, 'RENT', words('设备租赁费', 'Equipment Hire'), hour, ['OPTIONAL', 'OPTIONAL', 'PERIOD']),
  ],
  tova_request_service: () => [
    service(
      1,
      words('设备清洗', 'Cleaning'),
      text('高压清洗，含废液处理', 'High-pressure cleaning, waste water included'),
      hour,
      180,
      2,
    ),
    service(2, words('起重吊装', 'Lifting'), text('25 吨以内，含司机', 'Up to 25 tonnes, with a driver'), hour, 450, 2),
    service(3, words('动平衡', 'Balancing'), text('现场两面平衡', 'In two planes, on site'), piece, 1200, 2),
    service(4, words('升降平台', 'Scissor Lift'), text('作业高度 10 米', 'Working height 10 m'), hour, 60, 3),
  ],
}
