import {
  isDescription,
  referenceKey,
  stageRule,
  type ConfiguredField,
  type FieldDescription,
} from '../configured-fields'
import type { CreationForm } from './form'

/** A template's rows as the creation stage shows them. The description starts with what the form has for it. */
export const fieldsAtCreation = (rows: readonly FieldDescription[], description: string): ConfiguredField[] =>
  rows.map((row) => {
    const fieldDefault = row.fieldDefault || (isDescription(row) ? description : '')
    return { ...row, ...stageRule(row, '1'), key: row.fieldLogo, fieldDefault, value: fieldDefault }
  })

const rank = (field: ConfiguredField) => (field.fieldEditable ? 0 : 2) + (isDescription(field) ? 0 : 1)

/** Those that can be filled first, and among them the description. References get their pickers. */
export const setFields = (form: CreationForm, fields: readonly ConfiguredField[]) => {
  form.extendedFields = [...fields]
    .sort((one, other) => rank(one) - rank(other))
    .map((field) => {
      const contractExt = form.extContractFields.find(({ fieldKey }) => fieldKey === referenceKey(field))
      // A default names no record.
      const value = field.valueText ? field.value : ''
      return field.fieldValueType === 'BASIC_DATA' && contractExt ? { ...field, contractExt, value } : field
    })
}

/** Another template's fields, with what has been entered into those that the form had before. A default is no entry. */
export const withEntered = (fields: readonly ConfiguredField[], before: readonly ConfiguredField[]) =>
  fields.map((field) => {
    const { value, valueText, valueNumber, fieldDefault } =
      before.find(({ fieldLogo }) => fieldLogo === field.fieldLogo) ?? {}
    return value && value !== fieldDefault && field.fieldEditable ? { ...field, value, valueText, valueNumber } : field
  })

/** What may be referred to depends on site and class; with no `values` every chosen record is dropped. */
export const setReferences = (form: CreationForm, values: CreationForm['entry']['extFieldList'] = []) => {
  for (const field of form.extendedFields.filter(({ contractExt }) => contractExt)) {
    const chosen = values.find(({ fieldKey }) => fieldKey === referenceKey(field))
    Object.assign(field, { value: chosen?.id, valueText: chosen?.name || chosen?.number, valueNumber: chosen?.number })
  }
}

/** The records that the references name, in the order of `extContractFields`. */
export const referenceValues = ({ extendedFields, extContractFields, entry }: CreationForm) =>
  extContractFields.map(({ fieldKey, fieldName }) => {
    const field = extendedFields.find(({ contractExt }) => contractExt?.fieldKey === fieldKey)
    // A reference that no line shows keeps what the order came with.
    const { id, name, number } = field
      ? { id: field.value, name: field.valueText, number: field.valueNumber }
      : (entry.extFieldList.find((value) => value.fieldKey === fieldKey) ?? {})
    return { fieldKey, fieldName, id: id || null, name: name || null, number: number || null }
  })

/** Each value under the name of its field; the references, chosen or not, in a list of their own. */
export const sentFields = (form: CreationForm) => ({
  ...Object.fromEntries(
    form.extendedFields.map((field) => [field.fieldLogo, (field.contractExt ? field.fieldDefault : field.value) ?? '']),
  ),
  ...(form.extContractFields.length > 0 && { extFieldList: referenceValues(form) }),
})
