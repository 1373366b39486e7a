import { inLanguage } from '@/core/labels'
import { formatAddress, placeText, type Place } from '@/domain/customers/address'

/* How addresses read on the screen: English names need blanks between them. */
const between = () => inLanguage('', ' ')

export const shownRegion = (place: Place) => formatAddress(place, between())

export const shownPlace = (place: Place) => placeText(place, between())

/** With its country, wherever that is. */
export const shownWithCountry = (place: Place) =>
  [place.countryName, shownRegion(place)].filter(Boolean).join(between())
