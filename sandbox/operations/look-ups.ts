import type { Data } from '../data'
import { forms } from '../data/tables'
import type { Words } from '../data/values'
import { Refusal } from '../envelope'
import type { Call } from '../operation'

type Id = string | null | undefined

export const has = (rows: readonly { id: string }[], wanted: Id) => rows.some(({ id }) => id === wanted)

/** The row that a write names; the write is refused where there is none. */
export const found = <Row extends { id: string }>(rows: Row[], id: Id, what: string) => {
  const row = rows.find((each) => each.id === id)
  if (!row) throw new Refusal(`${what}不存在或已被删除`, 'The record does not exist or was deleted')
  return row
}

export const formRow = (data: Data, form: string, id: unknown) => forms.get(form)!(data).find((row) => row.id === id)

/** The name of a form's row in the user's language, if there is such a row. */
export const formName = ({ data, user }: Pick<Call, 'data' | 'user'>, form: string, id: unknown) => {
  const name = formRow(data, form, id)?.name as Words | string | undefined
  return typeof name === 'object' ? name[user.language] : name
}
