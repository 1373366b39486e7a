/*
 * Maps the name of a form to a function that turns the data into rows for it. Dotted names such as
 * 'group.id' are single flat keys, not nested objects.
 */
import type { Data } from '..'
import type { FormRow } from '../base/forms'
import { customerGroups } from './customers'
import { countries, divisions } from './regions'

export const forms: Record<string, (data: Data) => FormRow[]> = {
  bd_customer: ({ customers }) =>
    customers.map(({ id, number, name, status, groupId, organisationId, contacts }) => ({
      id,
      number,
      name,
      status,
      'group.id': groupId,
      'createorg.id': organisationId,
      entry_linkman: contacts.map(({ contactName, contactPhone }) => ({
        contactperson: contactName,
        phone: contactPhone ?? '',
      })),
    })),
  // Hands out the shared array itself, so callers must not change its rows.
  bd_customergroup: () => customerGroups,
  bd_country: () => countries.map((country) => ({ ...country })),
  // Provinces have no region above and get '0' and '' for it, as a row has no undefined fields.
  bd_admindivision: () =>
    divisions.map(({ id, number, name, level, parent, country }) => ({
      id,
      number,
      name,
      'parent.id': parent?.id ?? '0',
      'parent.name': parent?.name ?? '',
      'basedatafield.level': level,
      'basedatafield.country.number': country,
    })),
}
