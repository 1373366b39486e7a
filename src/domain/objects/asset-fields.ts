import { configuredMember, fieldLabel } from '../configured-fields'
import { dashed, serverTime, slashed } from '../server-time'
import type { Text } from '../texts'
import { typedNumber } from '../typed-numbers'

export type FieldValue = string | number | boolean | null | undefined

/** A row of an asset category's template. */
export interface AssetFieldRow {
  id?: string
  /** The record's member; "list.member" names a member of the first entry of one of its lists. */
  fieldKey?: Text
  fieldLabel?: Text
  fieldName?: Text
  fieldVisible?: Text
  fieldRequired?: Text
  /** "TEXT", "NUMBER", "ENUM", "DATE", "DATETIME", "BASEDATA" or "CHECKBOX". */
  fieldValueType?: Text
  /** The form whose rows a "BASEDATA" field refers to, and the record's member that holds the row's name. */
  baseDataType?: Text
  baseFieldKey?: Text
  fieldLogo?: Text
  fieldDefault?: FieldValue
  enumValue?: Record<string, string> | null
  tips?: Text
  lock?: boolean
}

/** A field of the form, with what the user has made of it. */
export interface AssetField extends AssetFieldRow {
  fieldKey: string
  value: FieldValue
  /** The text of a choice or of a referenced row. */
  nameValue?: Text
}

/** The asset's point on the map. It travels beside the fields. */
export interface MapLocation {
  mapLocationId: string
  mapLocationLat: number | string
  mapLocationLng: number | string
  mapLocationName: string
  mapLocationDescription: string
}

export const noMapLocation: Readonly<MapLocation> = {
  mapLocationId: '',
  mapLocationLat: '',
  mapLocationLng: '',
  mapLocationName: '',
  mapLocationDescription: '',
}

export const isRequired = (row: AssetFieldRow) => row.fieldRequired === 'Required'
export const isMapPoint = (row: AssetFieldRow) =>
  row.fieldValueType === 'BASEDATA' && row.baseDataType === 'tova_map_locations'
export const optionsOf = (row: AssetFieldRow) =>
  Object.entries(row.enumValue ?? {}).map(([value, name]) => ({ name, value }))

const visible = (template: readonly AssetFieldRow[]) =>
  template.filter(
    (row): row is AssetFieldRow & { fieldKey: string } => row.fieldVisible === 'Visible' && !!row.fieldKey,
  )

const dayOf = (value: unknown, pattern: string) => {
  const day = serverTime(value ? String(value) : undefined)
  return day.isValid() ? day.format(pattern) : ''
}

const unitWords: Record<string, string> = { YEAR: '年', MONTH: '月', DAY: '天', WEEK: '周' }
const ownDays = ['productionDate', 'receivedDate']

const listOf = (record: object, name: string) => (configuredMember(record, name) ?? []) as readonly object[]

/** The member of a record that a template's key names. */
const heldBy = (record: object, key: string) => {
  const [list, member] = key.split('.') as [string, string?]
  return member ? configuredMember(listOf(record, list)[0] ?? {}, member) : configuredMember(record, list)
}

const storedValue = (row: AssetFieldRow & { fieldKey: string }, record: object) => {
  if (row.fieldValueType === 'BASEDATA') return configuredMember(record, row.baseFieldKey ?? '')
  const value = heldBy(record, row.fieldKey)
  if (!row.fieldKey.includes('.')) return value
  return row.fieldKey.endsWith('.warrantyUniTofTime') ? unitWords[String(value)] : value || undefined
}

/** The properties of an asset that its category shows. A choice shows its code. */
export const shownFields = (template: readonly AssetFieldRow[], record: object) =>
  visible(template).map((row) => {
    const value = storedValue(row, record)
    const isDay = row.fieldValueType === 'DATE' || ownDays.includes(row.fieldKey)
    return { label: fieldLabel(row), value: isDay ? dayOf(value, dashed.day) : String(value ?? '') }
  })

/** A 0 and a switch that is off are values. */
const isBlank = (value: FieldValue) => (value ?? '') === ''

interface Filling {
  mapLocation: MapLocation
  /** Fills the field of the owner company. */
  owner?: { id?: Text; name?: Text } | null
  /** A choice with a single option is made at once. */
  choosesOnlyOption?: boolean
}

/** The form of a category, filled from a record or a seed. */
export const formFields = (template: readonly AssetFieldRow[], record: object, filling: Filling): AssetField[] =>
  visible(template).map((row) => {
    const stored = heldBy(record, row.fieldKey) as FieldValue
    const field = { ...row, value: isBlank(stored) ? row.fieldDefault : stored }
    if (isMapPoint(row)) return { ...field, value: filling.mapLocation.mapLocationName }
    switch (row.fieldValueType) {
      case 'BASEDATA':
        return row.fieldLogo === 'tova_owner_company' && filling.owner?.id
          ? { ...field, value: filling.owner.id, nameValue: filling.owner.name }
          : { ...field, nameValue: configuredMember(record, row.baseFieldKey ?? '') as Text }
      case 'DATE':
        return { ...field, value: String(field.value || '').split(' ')[0] }
      case 'ENUM': {
        const options = optionsOf(row)
        if (filling.choosesOnlyOption && options.length === 1) field.value = options[0]!.value
        return { ...field, nameValue: options.find(({ value }) => value === String(field.value))?.name }
      }
      default:
        return field
    }
  })

const isNoNumber = ({ fieldValueType, value }: AssetField) =>
  fieldValueType === 'NUMBER' && Number.isNaN(typedNumber(value))

/** A required switch that is off counts as empty, and no form can do with a number that is none. */
export const lacksRequired = (fields: readonly AssetField[]) =>
  fields.some(
    (field) =>
      isNoNumber(field) ||
      (isRequired(field) && (field.fieldValueType === 'CHECKBOX' ? !field.value : isBlank(field.value))),
  )

const daysPerUnit: Record<string, number> = { DAY: 1, WEEK: 7, MONTH: 30 }

/** The last moment of a warranty, or undefined where its terms give none. Its months have 30 days. */
export const warrantyEnd = (duration: unknown, unit: unknown, start: unknown) => {
  const first = serverTime(start ? String(start) : undefined).startOf('day')
  const count = Number(duration)
  if (!(count > 0) || !first.isValid()) return undefined
  // A year from 29 February lasts through 28 February.
  const after =
    unit === 'YEAR'
      ? first
          .date(1)
          .add(Math.round(count * 12), 'month')
          .add(first.date() - 1, 'day')
      : first.add(count * (daysPerUnit[String(unit)] ?? NaN), 'day')
  return after.isValid() ? after.subtract(1, 'day').format(`${slashed.day} 23:59:59`) : undefined
}

interface WarrantyTerm {
  warrantyDuration?: unknown
  warrantyUniTofTime?: unknown
  effectiveStartDate?: unknown
}

const endOf = (term: WarrantyTerm = {}) =>
  warrantyEnd(term.warrantyDuration, term.warrantyUniTofTime, term.effectiveStartDate)

const terms = 'assetWarrantyTermsList'

/**
 * What is sent of an asset. Every "list.member" goes into the first entry of its list, which keeps what else the `stored`
 * record has there; an empty one makes no new entry. A warranty with other terms ends on another day.
 */
export const assetBody = (values: object, stored?: object) => {
  const body: Record<string, unknown> = {}
  const isNothing = (value: FieldValue, entries: readonly object[]) => stored && !entries.length && isBlank(value)
  for (const [key, value] of Object.entries(values)) {
    const [list, member] = key.split('.') as [string, string?]
    const entries = listOf(list in body ? body : (stored ?? {}), list)
    if (!member) body[list] = value
    else if (!isNothing(value, entries)) body[list] = [{ ...entries[0], [member]: value }, ...entries.slice(1)]
  }
  const [term, ...others] = listOf(body, terms)
  const endDate = endOf(term)
  if (term && endDate !== endOf(listOf(stored ?? {}, terms)[0])) {
    body[terms] = [{ ...term, endDate: endDate ?? null }, ...others]
  }
  return body
}

/** What creates an asset from the form. A point goes along only where the form has shown it. */
export const assetCreateRequest = (
  seed: { assetClassId?: Text; ownership?: Text },
  fields: readonly AssetField[],
  mapLocation: MapLocation,
) => {
  const values: Record<string, unknown> = Object.fromEntries(
    fields
      .filter((field) => !isMapPoint(field))
      .map(({ fieldKey, fieldValueType, value }) => [
        fieldKey,
        fieldValueType === 'DATE' && value ? dayOf(value, `${slashed.day} 00:00:00`) : value,
      ]),
  )
  return assetBody({
    diy: 1,
    assetClassId: seed.assetClassId,
    mapLocation: fields.some(isMapPoint) ? mapLocation : noMapLocation,
    ...values,
    ...Object.fromEntries(ownDays.map((key) => [key, dayOf(values[key], slashed.day) || null])),
    ownership: seed.ownership,
  })
}
