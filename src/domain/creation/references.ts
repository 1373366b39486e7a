/** A configured field whose value is a record of another form of the host. */
export interface ReferenceField {
  /** "tova_" and the `fieldLogo` of the configured field that shows it. */
  fieldKey: string
  fieldName: string
  /** The form whose records are offered, and the fields asked of it: id, number and name, joined by ",". */
  baseDataType: string
  needFields: string
  fieldsRequired?: unknown
  id: string | null
  name: string | null
  number: string | null
}

export type ReferenceValue = Pick<ReferenceField, 'fieldKey' | 'id' | 'name' | 'number'>

export interface ReferenceFilter {
  fieldKey: string
  filterList?: string[] | null
}

export const noReference = { id: null, name: null, number: null }

/** The fields with the values that a stored order has for them. */
export const withReferenceValues = (fields: readonly ReferenceField[], values: readonly ReferenceValue[]) =>
  fields.map((field) => ({ ...field, ...values.find(({ fieldKey }) => fieldKey === field.fieldKey) }))
