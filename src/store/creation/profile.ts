import type { Dayjs } from 'dayjs'
import type { ConfiguredField } from '@/domain/configured-fields'
import type { Assignment, RuleRow } from '@/domain/creation/assignment'
import type { CreationForm, Named } from '@/domain/creation/form'
import type { SlaRule } from '@/domain/creation/overrun'
import type { FormType, Switches } from '@/domain/creation/switches'
import type { WarrantyPeriod } from '@/domain/creation/warranty'
import type { FaultLine } from '@/domain/faults/fault-line'

/** What one creation form does otherwise than the next. The rest is the session's, and the same for all. */
export interface CreationProfile {
  /** What is created: whose sites, objects, priorities and fault sets are offered. */
  permType: 'WO' | 'SR'

  sites(): Promise<Named[]>
  types(form: CreationForm): Promise<FormType[]>
  classes(): Promise<Named[]>
  switchesOf(type: FormType): Switches
  /** The configured fields of the chosen type and class. */
  fields(form: CreationForm): Promise<ConfiguredField[]>
  /** The files that the attachment panels start with. */
  fileSource(form: CreationForm): { formMark: string; pkId: string } | undefined

  /** What the assignment rules are asked, and what their rows do to the form. */
  ruleQuery(form: CreationForm): object
  /** `ofLines` are the assignments of the class lines when the rules were asked: only these may be replaced. */
  applyRules(form: CreationForm, rows: readonly RuleRow[], ofLines: readonly Assignment[]): void
  /** False: neither rules nor activities touch the assignment. */
  changeWorkCenter(form: CreationForm): boolean
  /** The service times that a plan may overrun. */
  slaRules?(form: CreationForm): Promise<SlaRule[]>

  /** Works the warranty out anew for every asset. Without it one is only proposed while the form has none. */
  reworkWarranty?(form: CreationForm, periods: readonly WarrantyPeriod[], now: Dayjs): void
  /** What else a type or a class changes, before the server is asked about it. */
  afterType?(form: CreationForm): void
  afterClass?(form: CreationForm): void
  afterTypeDropped?(form: CreationForm): void
  /** The type has set the warranty, and the asset is not asked for one. */
  typeBringsWarranty?(form: CreationForm): boolean
  /** The type's fields are loaded although the form has no class. */
  fieldsNeedNoClass?(form: CreationForm): boolean
  /** The type's fields and priorities are there. */
  afterTypeLoads?(form: CreationForm): void
  /** The place that a newly chosen site proposes. */
  siteLocation?(form: CreationForm): Promise<object | undefined>
  /** What came with the form and can't be chosen again, where that is not the site of a scanned object alone. */
  fixedChoices?(form: CreationForm): { site?: boolean; type?: boolean }
  /** The fault lines that can be opened again. */
  editsFault?(form: CreationForm, line: FaultLine): boolean

  /** The forms of the host whose object stays when the site changes. */
  objectKeptFrom: readonly string[]
  /** Object and class stay when the type is taken back. */
  objectOutlastsType?: boolean
  /** So does the warranty, which otherwise stays only when the user has chosen it. */
  warrantyOutlastsType?: boolean
  /** A picked asset that stands nowhere leaves the place as it is. */
  placeOutlastsAsset?: boolean
  /** A type that shows an object reads the asset's record, also that of a copied one. */
  alwaysReadsAsset?: boolean
  /** A place alone has no faults to choose from. */
  faultsNeedAsset?: boolean
  /** What the entry carries is laid on before the type, whose defaults then win. */
  typeOverridesCarried?: boolean
  /** A customer brings its contact. */
  takesCustomerContact: boolean
  /** Standard activities, reference fields and a work centre for the whole: what only orders have. */
  createsOrder: boolean

  /** The profile's own part of the load, when the types' defaults and the carried values stand. */
  afterLoad?(form: CreationForm): Promise<void>
}
