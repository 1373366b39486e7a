/*
 * Holds the form for writing a solution, from its empty state to the record that is sent. The
 * table builtIn ties each field of a company's template to a member of the form; fieldsOf merges
 * template, offers and current answers into labels and flags, and solutionChecks reads only that
 * result. The flags for the supplier depend on the outsourcing answer, so fields and checks have
 * to be made again when the form changes. A work order or a request is first brought to one
 * SolutionSource, which solutionRecord stores with the form, its files and the total.
 */
import { hasId } from '../ids'
import type { Check } from '../ordered-checks'
import type { RequestRecord } from '../requests/request-record'
import type { TaskRecord } from '../tasks/task-record'
import type { Text } from '../texts'
import { sumOf } from './amounts'
import {
  repriced,
  type MaterialLine,
  type PriceEntry,
  type PurchaseLine,
  type ServiceLine,
  type StepLine,
} from './solution-lines'

type Row = Record<string, unknown>

/** The members keep the server's spelling. */
export const newSolution = () => ({
  name: null as Text,
  number: null,
  outsourceReq: null as Text,
  outsourceReqName: null as Text,
  supllierId: null as Text,
  supllierName: null as Text,
  supllierNumber: null,
  priceListId: null as Text,
  priceListName: null as Text,
  dignosis: null as Text,
  descriptions: null as Text,
  otherNotes: null as Text,
  wsStepData: [] as StepLine[],
  wsInvMaterialData: [] as MaterialLine[],
  wsOutMaterialData: [] as PurchaseLine[],
  wsServiceOtherData: [] as ServiceLine[],
  status: 'SUBMITTED',
})

/**
 * Follows newSolution, so a member added there also reaches the checks and the record.
 */
export type SolutionForm = ReturnType<typeof newSolution>

/** None of them is named. */
export const hasSeveralSuppliers = ({ outsourceReq }: SolutionForm) => outsourceReq === 'MULTI'

/**
 * Adds the totals that the lines already carry and doesn't reckon price times quantity again.
 * Totals of 3, null and "2.5" make 5.5; work steps cost nothing.
 */
export const totalOf = (form: SolutionForm) =>
  sumOf([...form.wsInvMaterialData, ...form.wsOutMaterialData, ...form.wsServiceOtherData])

/**
 * Gives only the two lists that price entries apply to, to be merged into the form. Service lines
 * have no unit price and are left out.
 */
export const withPrices = (form: SolutionForm, prices: readonly PriceEntry[]) => ({
  wsInvMaterialData: form.wsInvMaterialData.map((line) => repriced(line, prices)),
  wsOutMaterialData: form.wsOutMaterialData.map((line) => repriced(line, prices)),
})

/**
 * The names with a dot are literal keys of the flat row, not paths into nested objects. A price
 * list without entries gives an empty list.
 */
export const priceEntries = (priceList: Row) =>
  ((priceList.tova_entryentity as Row[] | null) ?? []).map(
    (entry) =>
      ({
        itemId: entry['tova_items.id'],
        itemName: entry['tova_items.name'],
        itemNumber: entry['tova_items.number'],
        price: entry.tova_price,
      }) as PriceEntry,
  )

/** The fields that a company may rename, hide or require, by the `fieldLogo` of its template. */
const builtIn = {
  outsource_req: { label: '委外服务', member: 'outsourceReq', required: true },
  supllier: { label: '委外服务商', member: 'supllierId' },
  price_list: { label: '引用价目表', member: 'priceListId', required: true },
  dignosis: { label: '诊断分析说明', member: 'dignosis', tips: '请填写诊断分析说明' },
  descriptions: { label: '工作事项说明', member: 'descriptions', tips: '请填写工作事项说明' },
  other_notes: { label: '其他备注', member: 'otherNotes', tips: '请填写其他备注' },
  step_name: { label: '工作步骤', member: 'wsStepData' },
  item: { label: '库存物料', member: 'wsInvMaterialData' },
  out_line_type: { label: '外购物料', member: 'wsOutMaterialData' },
  service_line_type: { label: '服务及其他费用', member: 'wsServiceOtherData' },
} as const

/**
 * Drawn from builtIn, whose const assertion keeps the member names literal.
 */
type Member = (typeof builtIn)[keyof typeof builtIn]['member']

export type TemplateRow = Partial<
  Record<'fieldLogo' | 'fieldLabel' | 'fieldVisible' | 'fieldRequired' | 'fieldDefault' | 'tips', Text>
>

/** What the form has room for: by the source's type, and by the line types that exist. */
export type Offers = Partial<Record<'fault' | 'step' | 'material' | 'expense' | 'purchases' | 'services', unknown>>

/**
 * `required` already takes `shown` into account, so a reader needn't combine the two.
 */
export type SolutionFields = Record<Member, { label: string; tips: string; shown: boolean; required: boolean }>

/**
 * The answers are truthy or falsy values, not booleans; fieldsOf converts them. A supplier is
 * offered once outsourcing is answered with anything but 'NONE', so neither null nor '' shows the
 * field. Purchases need a material source as well as a line type, and services likewise an expense
 * source.
 */
const isOffered = (member: Member, offers: Offers, { outsourceReq }: SolutionForm) =>
  ({
    outsourceReq: true,
    supllierId: outsourceReq && outsourceReq !== 'NONE',
    priceListId: true,
    dignosis: offers.fault,
    descriptions: offers.fault,
    otherNotes: offers.fault,
    wsStepData: offers.step,
    wsInvMaterialData: offers.material,
    wsOutMaterialData: offers.material && offers.purchases,
    wsServiceOtherData: offers.expense && offers.services,
  })[member]

/** A template can hide a field and require it; it can't make one optional. Only what shows is required. */
export const fieldsOf = (template: readonly TemplateRow[], offers: Offers, form: SolutionForm) =>
  Object.fromEntries(
    Object.entries(builtIn).map(([logo, field]) => {
      // If the template has a field twice, the last row counts. A field without a row falls back
      // to the built-in settings and is visible.
      const row = template.findLast(({ fieldLogo }) => fieldLogo === logo) ?? {}
      // Only the exact text 'Hide' hides a field, and the template can't bring back one that isn't
      // offered.
      const shown = row.fieldVisible !== 'Hide' && !!isOffered(field.member, offers, form)
      // For the supplier the template's word isn't asked: it is required with 'SINGLE' alone. For
      // the others, being named as required in builtIn is enough, whatever the row says.
      const required =
        field.member === 'supllierId'
          ? form.outsourceReq === 'SINGLE'
          : 'required' in field || row.fieldRequired === 'Required'
      const tips = row.tips || ('tips' in field ? field.tips : '')
      // A hidden field drops its requirement, even a built-in one; otherwise a check would ask for
      // something the user can't see. An empty label in the template falls back to the built-in
      // one.
      return [field.member, { label: row.fieldLabel || field.label, tips, shown, required: shown && required }]
    }),
  ) as SolutionFields

/** The template's defaults for the single values that the user hasn't touched. */
export const defaultsOf = (template: readonly TemplateRow[], touched: ReadonlySet<string>): Partial<SolutionForm> =>
  Object.fromEntries(
    template.flatMap(({ fieldLogo, fieldDefault }) => {
      // A row whose fieldLogo isn't in builtIn finds no member and is passed over.
      const member = Object.entries(builtIn).find(([logo]) => logo === fieldLogo)?.[1].member
      // Members that start with 'ws' hold lists, where a default text would put a string in place
      // of an array. Empty defaults are skipped, so of two rows for one field the last with a
      // default wins: "A" followed by '' gives "A".
      return member && fieldDefault && !member.startsWith('ws') && !touched.has(member) ? [[member, fieldDefault]] : []
    }),
  )

/**
 * The checks keep the fields they were built with. They stand in the order name, choices, texts,
 * lists, which is the order of the form's requests.
 */
export const solutionChecks = (fields: SolutionFields): Check<SolutionForm>[] => {
  const asked = (verb: string, ...members: Member[]) =>
    members.map((member) => ({
      // One test serves texts and lists: null, '' and [] all have no length to speak of and count
      // as missing.
      missing: (form: SolutionForm) => fields[member].required && !form[member]?.length,
      title: `${verb}${fields[member].label}`,
      field: member,
    }))
  return [
    { missing: (form) => !form.name, title: '请填写方案名称', field: 'name' },
    ...asked('请选择', 'outsourceReq', 'supllierId', 'priceListId'),
    ...asked('请填写', 'dignosis', 'descriptions', 'otherNotes'),
    ...asked('请维护', 'wsStepData', 'wsInvMaterialData', 'wsOutMaterialData', 'wsServiceOtherData'),
  ]
}

/** The work order or request that a solution is written for. */
export interface SolutionSource extends Partial<
  Record<
    | 'name'
    | 'number'
    | 'icon'
    | 'iconType'
    | 'iconColor'
    | 'orderTypeName'
    | 'assetDisplay'
    | 'assetIcon'
    | 'locationDisplay',
    Text
  >
> {
  source: 'tova_workorders_bd' | 'tova_servicerequest_bd'
  id: string
}

/**
 * Without an id there is nothing to display and the result is ''. With one, the first text that
 * isn't empty wins, so a number stands in for a missing name; if both are empty the result is
 * undefined.
 */
const displayOf = (id: Text | undefined, ...texts: (Text | undefined)[]) => (hasId(id) ? texts.find(Boolean) : '')

/**
 * `icon` on the task is the asset's and goes to assetIcon; the source's own icon comes from the
 * type of the work order.
 */
export const orderSource = (task: TaskRecord): SolutionSource => ({
  source: 'tova_workorders_bd',
  id: task.woId,
  name: task.name,
  number: task.woNumber,
  icon: task.woTypeIcon,
  iconType: task.woTypeIconType,
  iconColor: task.woPriorityColor,
  orderTypeName: task.woTypeName,
  assetIcon: task.icon,
  assetDisplay: displayOf(task.woopAssetId, task.assetDisplayName, task.assetDisplayNumber),
  locationDisplay: displayOf(task.woopLocationId, task.woopLocationMainDisplay, task.woopLocationAuxDisplay),
})

/**
 * Mirrors orderSource, and puts the request's type in orderTypeName so that solutionRecord can
 * treat both alike.
 */
export const requestSource = (request: RequestRecord): SolutionSource => ({
  source: 'tova_servicerequest_bd',
  id: request.srId,
  name: request.srName,
  number: request.srNumber,
  icon: request.srTypeIcon,
  iconType: request.srTypeIconType,
  iconColor: request.srPriorityColor,
  orderTypeName: request.srTypeName,
  assetIcon: request.icon,
  assetDisplay: displayOf(request.srAssetId, request.srAssetDisplayName, request.srAssetDisplayNumber),
  locationDisplay: displayOf(request.srLocationId, request.srLocationMainDisplay, request.srLocationAuxDisplay),
})

/**
 * The order of the members matters: the cleared supplier must follow the spread of the form to
 * override it. That way a supplier chosen before the switch to 'MULTI' isn't sent. Without a
 * source the list is empty, and without files the attachment is null, not an empty list. The total
 * is reckoned at this moment from the lines.
 */
export const solutionRecord = (
  form: SolutionForm,
  source: SolutionSource | undefined,
  user: string | undefined,
  files: readonly object[],
) => ({
  ...form,
  ...(hasSeveralSuppliers(form) && { supllierId: null, supllierName: null }),
  wsSourceData: source
    ? [{ source: source.source, sourceId: source.id, sourceTitle: source.name, sourceType: source.orderTypeName, user }]
    : [],
  attachment: files.length ? { formMark: 'tova_wo_solution', attachmentInfo: files } : null,
  totalAmount: totalOf(form),
})
