import type { Text } from './texts'

/** A field that the company has added to a form. The stage lists name stages by their numbers, such as ",1,2,3,". */
export interface FieldDescription {
  /** The member of the record that holds the field's value. */
  fieldLogo: string
  fieldName?: Text
  fieldLabel?: Text
  fieldDefault?: Text
  /** "TEXT", "LIST", "MultipleList" or "BASIC_DATA". */
  fieldValueType?: Text
  fieldRowValueList?: { lineName: string }[] | null
  tips?: Text
  fieldsVisible?: Text
  fieldsRequired?: Text
  /** The stages in which the field is locked. */
  fieldsAvailable?: Text
}

/** How the records that a "BASIC_DATA" field refers to are found. */
export interface ReferenceField {
  /** "tova_" and the field's `fieldLogo`. */
  fieldKey: string
  fieldName?: Text
  /** Set where a record must be chosen. */
  fieldsRequired?: Text
  key: string
  baseDataType: string
  hostSelect: string[]
  searchFilters: string[]
  descKey?: string
  showKey?: string
}

export interface ReferenceFilter {
  fieldKey: string
  filterList?: string[] | null
}

/** A field as a form shows it. */
export interface ConfiguredField extends FieldDescription {
  key: string
  /** Several choices are joined by ","; a reference holds its record's id, and `valueText` the name. */
  value?: Text
  valueText?: Text
  valueNumber?: Text
  fieldVisible: 'Visible' | 'Hide'
  fieldRequired: 'Required' | 'Optional'
  fieldEditable: boolean
  contractExt?: ReferenceField
}

export type FieldValue = Pick<ConfiguredField, 'value' | 'valueText' | 'valueNumber'>

/** "1" is the creation, "2" the work, "3" the time after it. The other two only show. */
export type Stage = '1' | '2' | '3' | 'completed' | 'default'

export const creationStage = '1'

const stages: Record<string, Stage> = {
  REJECTED: '1',
  APPROVED: '2',
  DEPART: '2',
  INPRG: '2',
  COMPLETED: '3',
  CLOSED: 'completed',
}

export const stageOfTask = (status: string): Stage => stages[status] ?? 'default'

/** Whether a field shows, must be filled and may be changed in a stage. */
export const stageRule = (field: FieldDescription, stage: Stage) => {
  const names = (list: Text | undefined, ...some: string[]) => some.some((one) => list?.includes(one))
  const onlyShows = stage === 'completed' || stage === 'default'
  const shownIn = stage === 'completed' ? ['1', '2', '3'] : stage === 'default' ? ['2'] : [stage]
  return {
    fieldVisible: names(field.fieldsVisible, ...shownIn) ? 'Visible' : 'Hide',
    fieldRequired: !onlyShows && names(field.fieldsRequired, stage) ? 'Required' : 'Optional',
    fieldEditable: !onlyShows && !names(field.fieldsAvailable, stage),
  } as const
}

export const isDescription = ({ fieldLogo }: FieldDescription) => fieldLogo === 'description'

/** Companies whose form has no field for the description get one, at the end. */
export const withDescription = (fields: readonly FieldDescription[], label: string): FieldDescription[] =>
  fields.some(isDescription)
    ? [...fields]
    : [
        ...fields,
        {
          fieldLogo: 'description',
          fieldName: label,
          fieldLabel: label,
          fieldDefault: '',
          fieldValueType: 'TEXT',
          fieldRowValueList: [],
          tips: '',
          fieldsVisible: ',1,2,3,',
          fieldsRequired: '',
          fieldsAvailable: '2,3',
        },
      ]

export const referenceKey = ({ fieldLogo }: FieldDescription) => `tova_${fieldLogo}`

/** The server names a reference's columns in one text: the id, what describes a row, its title, and more to search. */
export const referenceField = <Row extends { needFields?: Text }>(row: Row, key: string) => {
  const hostSelect = row.needFields?.split(',') ?? []
  const [, descKey, showKey] = hostSelect
  return { ...row, key, hostSelect, searchFilters: hostSelect.slice(1), descKey, showKey }
}

/** The fixed filter of a reference's picker. */
export const getPickerParamsFilters = (filters: readonly ReferenceFilter[], fieldKey: string) =>
  filters.find((filter) => filter.fieldKey === fieldKey)?.filterList?.join(' AND ') ?? ''

interface Holder {
  extFieldList?: readonly { fieldKey: string; id?: Text; name?: Text; number?: Text }[] | null
}

/** A member of a record that only the company's configuration names. */
export const configuredMember = (record: object, name: string): unknown => (record as Record<string, unknown>)[name]

const asText = (value: unknown) => (value === undefined || value === null ? undefined : String(value))

/** The fields of a stored record with its values, the description first. A reference without a picker is a text. */
export const fieldsOfRecord = (
  record: Holder,
  fields: readonly FieldDescription[],
  stage: Stage,
  references: readonly ReferenceField[] = [],
): ConfiguredField[] =>
  [...fields.filter(isDescription), ...fields.filter((field) => !isDescription(field))].map((field) => {
    const line = {
      ...field,
      key: field.fieldLogo,
      value: asText(configuredMember(record, field.fieldLogo)),
      ...stageRule(field, stage),
    }
    if (field.fieldValueType !== 'BASIC_DATA') return line
    const isMine = ({ fieldKey }: { fieldKey: string }) => fieldKey === referenceKey(field)
    const chosen = record.extFieldList?.find(isMine)
    const contractExt = references.find(isMine)
    return {
      ...line,
      ...(chosen && { value: chosen.id, valueText: chosen.name || chosen.number }),
      ...(contractExt ? { contractExt } : { fieldValueType: 'TEXT' }),
    }
  })

/** Which control a field gets; none for a reference that has choices but no picker. */
export const fieldKind = (field: ConfiguredField) => {
  if (field.fieldValueType === 'BASIC_DATA' && field.contractExt) return 'reference'
  if (field.fieldValueType === 'TEXT' || !field.fieldRowValueList?.length) return 'text'
  if (field.fieldValueType === 'LIST') return 'single'
  return field.fieldValueType === 'MultipleList' ? 'multiple' : undefined
}

export const fieldLabel = (field: Pick<FieldDescription, 'fieldLabel' | 'fieldName'>) =>
  field.fieldLabel || field.fieldName || ''

/** The position of the first field that shows, is required and is empty; -1 for none. */
export const firstEmptyField = (fields: readonly ConfiguredField[]) =>
  fields.findIndex((field) => field.fieldVisible === 'Visible' && field.fieldRequired === 'Required' && !field.value)
