import { joined } from '../joined'
import type { Data } from '.'
import type { FormRow } from './base/forms'
import type { Words } from './values'

type Forms = Record<string, (data: Data) => FormRow[]>
type Choices = Record<string, Record<string, Words>>

const files = Object.values(
  import.meta.glob<{ forms?: Forms; choices?: Choices }>('./*/{forms,choices}.ts', { eager: true }),
)

/** The rows of the company's forms by id: what a topic's forms.ts exports as `forms`. */
export const forms = joined(files.flatMap((file) => Object.entries(file.forms ?? {})))

/** The fixed values of fields by "form/sub-table/field": what a topic's choices.ts exports as `choices`. */
export const choices = joined(files.flatMap((file) => Object.entries(file.choices ?? {})))
