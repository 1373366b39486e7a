import { isInChina, type Place } from '../customers/address'
import { hasId } from '../ids'
import type { Check } from '../ordered-checks'
import type { Text } from '../texts'

/** The makers of a form's checks: `const { filled, chosen, when } = checksOf<Lead>('提示')`. */
export const checksOf = <Form>(title?: string) => {
  const when = (missing: (form: Form) => unknown, text: string): Check<Form> => ({ missing, title, text })
  return {
    when,
    filled: (member: keyof Form, text: string) => when((form) => !String(form[member] ?? '').trim(), text),
    chosen: (member: keyof Form, text: string) => when((form) => !hasId(form[member] as Text), text),
  }
}

/** The checks of a part of a form, as checks of the form. Their texts must be fixed. */
export const checksOfPart = <Form, Part>(checks: readonly Check<Part>[], partOf: (form: Form) => Part) =>
  checks.map((check) => ({ ...check, missing: (form: Form) => check.missing(partOf(form)) }) as Check<Form>)

/** In China an address names province and city, elsewhere one of them. */
export const salesAddressChecks = (regionText = '请选择省/市'): Check<Place>[] => {
  const { when, chosen } = checksOf<Place>('主地址')
  const regions = ({ provinceId, cityId }: Place) => [provinceId, cityId].filter(hasId).length
  return [chosen('countryId', '请选择国家'), when((place) => regions(place) < (isInChina(place) ? 2 : 1), regionText)]
}
