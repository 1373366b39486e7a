import { configuredMember, withDescription, type FieldDescription } from '../configured-fields'
import type { Text } from '../texts'
import type { RequestRecord } from './request-record'

/** A request's fields come with ready flags in place of stages. */
export interface RequestField extends FieldDescription {
  /** "Visible" shows it. */
  fieldVisible?: Text
  /** "Required" marks it. */
  fieldRequired?: Text
  value?: unknown
}

/** The template's fields with a request's values, the description first. */
export const fieldsOfRequest = (request: RequestRecord, template: readonly RequestField[], descriptionLabel: string) =>
  withDescription(template, descriptionLabel)
    .map((field): RequestField & { key: string } => ({
      ...(!template.includes(field) && { fieldVisible: 'Visible', fieldRequired: '' }),
      ...field,
      key: field.fieldLogo,
      value: configuredMember(request, field.fieldLogo),
    }))
    .sort((one, other) => Number(other.fieldLogo === 'description') - Number(one.fieldLogo === 'description'))

/** Optional and empty: it stands behind the card's fold. */
export const isFolded = ({ fieldRequired, value }: RequestField) => fieldRequired !== 'Required' && !value
