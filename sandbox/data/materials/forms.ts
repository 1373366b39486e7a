/*
 * Serves the material types as form rows: controls become plain fields of the row, and each list
 * of ids becomes a sub-table with the details of the records it names.
 */
import type { Data } from '..'
import type { FormRow } from '../base/forms'
import { forms as allForms } from '../tables'
import { removedStatuses } from './material-types'

/** What a list of a material type names, as the entries of a sub-table. */
const listed = (data: Data, ids: string[]): FormRow[] => {
  // All three kinds share one search, so their ids must not overlap; the first match wins.
  const known: FormRow[] = [
    ...data.storerooms.map(({ id, number, name, hasLocators }) => ({ id, number, name, isopenlocation: hasLocators })),
    ...allForms.get('tova_price_list')!(data),
    ...removedStatuses,
  ]
  // An id that nothing matches still yields an entry, but an empty one.
  return ids.map((id) =>
    Object.fromEntries(
      Object.entries(known.find((row) => row.id === id) ?? {}).map(([field, value]) => [`fbasedataid.${field}`, value]),
    ),
  )
}

export const forms: Record<string, (data: Data) => FormRow[]> = {
  tova_wo_material_types: (data) =>
    data.materialTypes.map(({ id, number, name, controls, lists }) => ({
      id,
      number,
      name,
      ...controls,
      ...Object.fromEntries(Object.entries(lists).map(([control, ids]) => [control, listed(data, ids)])),
    })),
}
