import type { Region } from '../customers/address'

export interface Division extends Region {
  /** "true" where the first level under a country holds cities. */
  iscity?: unknown
}

export const provinceName = ({ name }: Division) => (/[省市]/.test(name) ? name : `${name}省`)
export const cityName = ({ name }: Division) => (/[市区]/.test(name) ? name : `${name}市`)

export const holdsCities = ([first]: readonly Division[]) => String(first?.iscity) === 'true'

export const countryMembers = ({ id, name, number }: Division) => ({
  countryId: id,
  countryName: name,
  countryNumber: number,
})

/** The members of an address for what the three wheels stand on. */
export const regionMembers = (country: Division, province?: Division, city?: Division) => ({
  ...countryMembers(country),
  provinceId: province?.id ?? '',
  provinceName: province ? provinceName(province) : '',
  provinceNumber: province?.number ?? '',
  cityId: city?.id ?? '',
  cityName: city ? cityName(city) : '',
  cityNumber: city?.number ?? '',
})
