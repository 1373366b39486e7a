import { formatAddress } from '../customers/address'
import { inRow, type Text } from '../texts'
import { allTexts } from './texts'

export const addressMembers = [
  'countryId',
  'countryName',
  'countryNumber',
  'provinceId',
  'provinceName',
  'provinceNumber',
  'cityId',
  'cityName',
  'cityNumber',
  /** The street. */
  'address',
  /** Floor, room or position. */
  'addressDesc',
  'latitude',
  'longitude',
  /** The customer's address that this one was taken from. */
  'customerAddId',
] as const

export type AddressDetail = Record<(typeof addressMembers)[number], string>

export const addressOf = (record: object = {}): AddressDetail => allTexts(addressMembers, record)

/** Coordinates belong to the words that they were found for. */
export const unlocated = { longitude: '', latitude: '' }

export interface CustomerAddress {
  addressId?: string
  countryName?: Text
  provinceName?: Text
  cityName?: Text
  districtName?: Text
  address?: Text
}

export interface CustomerContact {
  manId?: Text
  contactName?: Text
  contactPhone?: Text
  mainContactFlag?: boolean
}

export interface CustomerInfo {
  contacts?: CustomerContact[] | null
  addresses?: CustomerAddress[] | null
}

export const streetOf = ({ districtName, address }: CustomerAddress) => inRow(districtName, address)

export const chooseCustomerAddress = (chosen: CustomerAddress, { addressDesc }: AddressDetail) =>
  addressOf({ ...chosen, address: streetOf(chosen), customerAddId: chosen.addressId, addressDesc })

/** The floor is the user's own, whosever street it is in. */
export const onlyFloor = ({ addressDesc }: AddressDetail) => addressOf({ addressDesc })

/** Of a customer's addresses the only one is taken, or the one that the form has already; else the user chooses. */
export const addressAmong = (addresses: readonly CustomerAddress[], before: AddressDetail) => {
  const taken =
    addresses.length === 1 ? addresses[0] : addresses.find(({ addressId }) => addressId === before.customerAddId)
  return taken ? chooseCustomerAddress(taken, before) : onlyFloor(before)
}

/** A customer's only contact, or the main one. A customer without addresses proposes nobody. */
export const mainContact = ({ contacts, addresses }: CustomerInfo) => {
  if (!addresses?.length) return undefined
  return contacts?.length === 1 ? contacts[0] : contacts?.find(({ mainContactFlag }) => mainContactFlag)
}

export const regionText = (detail: AddressDetail) =>
  [detail.countryName, formatAddress(detail)].filter(Boolean).join(' · ')

/** What the server is asked to find on its map; empty for a point that the user has picked there. */
export const textToLocate = (detail: AddressDetail, hasMap: boolean) =>
  (!hasMap && detail.cityName) || detail.customerAddId
    ? detail.countryName + detail.provinceName + detail.cityName + detail.address
    : ''

/** The address under the names in which orders and requests send it. */
export const sentAddress = (detail: AddressDetail) => ({
  country: detail.countryName || null,
  province: detail.provinceName || null,
  city: detail.cityName || null,
  addressName: detail.address || null,
  addressDesc: detail.addressDesc || null,
  longitude: detail.longitude || null,
  latitude: detail.latitude || null,
  mapLocSource: detail.countryName ? 'MAP_LOCATION' : '',
  customerAddId: detail.customerAddId || null,
})
