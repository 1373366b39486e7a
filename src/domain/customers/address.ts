import type { Check } from '../ordered-checks'
import { inRow, type Text } from '../texts'

/** A country, or one of its provinces, cities or districts. */
export interface Region {
  id: string
  number: string
  name: string
}

type Tier = 'country' | 'province' | 'city' | 'district'

/** Where an address lies. `districtId` is "0" where the city has no districts. */
export type Place = Partial<Record<`${Tier}${'Id' | 'Name' | 'Number'}`, Text>>

type Detail = 'address' | 'description' | 'telCode' | 'contactPhone' | 'email' | 'postCode' | 'fax'

/** An address of a customer or a lead. What else the server sends with it travels back unchanged. */
export interface Address extends Place, Partial<Record<Detail, Text>> {
  addressId?: string
  mainFlag?: boolean
}

export const divisionTiers = ['province', 'city', 'district'] as const

const placeAt = (tier: Tier, region?: Region, none: Text = null): Place => ({
  [`${tier}Id`]: region?.id ?? none,
  [`${tier}Name`]: region?.name ?? '',
  [`${tier}Number`]: region?.number ?? '',
})

export const countryPlace = (country?: Region) => placeAt('country', country)

/** Nothing of the old country's regions stays. */
export const inCountry = (country?: Region): Place =>
  Object.assign(countryPlace(country), ...divisionTiers.map((tier) => placeAt(tier)))

export const inDivisions = ([province, city, district]: readonly (Region | undefined)[]): Place => ({
  ...placeAt('province', province),
  ...placeAt('city', city),
  ...placeAt('district', district, '0'),
})

export const countryOf = ({ countryId, countryName, countryNumber }: Place): Region | undefined =>
  countryId ? { id: countryId, name: countryName ?? '', number: countryNumber ?? '' } : undefined

const isChina = (country?: Region) => country?.name === '中国' || country?.number === 'China'

export const defaultCountry = (countries: readonly Region[]) => countries.findLast(isChina)

/** Only there an address must name province and city. */
export const isInChina = (place: Place) => isChina(countryOf(place))

/** Province, city and district; one that is named like the one above it is not repeated. */
export const formatAddress = ({ provinceName, cityName, districtName }: Place) =>
  inRow(...[provinceName, cityName, districtName].filter((name, at, names) => name !== names[at - 1]))

/** With its country, wherever that is. */
export const placeWithCountry = (place: Place) => inRow(place.countryName, formatAddress(place))

/** The first line of an address in a list. */
export const placeText = (place: Place) => (place.countryName === '中国' ? formatAddress : placeWithCountry)(place)

export const addressChecks = (regionText: string): Check<Address>[] => [
  { missing: ({ countryId }) => !countryId, title: '主地址', text: '请选择国家' },
  {
    missing: (address) => isInChina(address) && !(address.provinceId && address.cityId),
    title: '主地址',
    text: regionText,
  },
]

export type AddressVariant = 'customer' | 'account' | 'lead'

const details: Record<AddressVariant, readonly Detail[]> = {
  customer: ['address'],
  account: ['address', 'telCode', 'contactPhone', 'email', 'postCode', 'fax'],
  lead: ['address', 'description'],
}

/** A new address with all members of its variant. The editor gives one without a country the default. */
export const blankAddress = (variant: AddressVariant, country?: Region): Address => ({
  mainFlag: false,
  ...inCountry(country),
  ...Object.fromEntries(details[variant].map((member) => [member, ''])),
})

/** Leads spell the district without its last letter, and have an empty text where others have no id. */
export type LeadAddress = Omit<Address, `district${string}`> &
  Partial<Record<`distric${'Id' | 'Name' | 'Number'}`, Text>>

export const fromLeadAddress = ({ districId, districName, districNumber, ...rest }: LeadAddress): Address => ({
  ...rest,
  districtId: districId,
  districtName: districName,
  districtNumber: districNumber,
})

export const toLeadAddress = ({ districtId, districtName, districtNumber, ...rest }: Address): LeadAddress => ({
  ...rest,
  ...(districtId && { provinceId: rest.provinceId ?? '', cityId: rest.cityId ?? '' }),
  districId: districtId,
  districName: districtName,
  districNumber: districtNumber,
})
