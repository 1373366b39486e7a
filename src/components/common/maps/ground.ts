import 'leaflet/dist/leaflet.css'
import { map, tileLayer, type LatLng, type MapOptions } from 'leaflet'
import { mapSystem, mapTiles } from '@/core/build'
import { locale } from '@/core/labels'
import { toGcj02, toWgs84, type Coordinates } from '@/runtime/coordinates'

/** Places are in GCJ-02, as the server stores them; the map tiles may be in WGS-84. */
export const onMap = (place: Coordinates): [latitude: number, longitude: number] => {
  const { latitude, longitude } = mapSystem === 'WGS-84' ? toWgs84(place) : place
  return [latitude, longitude]
}

export const offMap = (point: LatLng): Coordinates => {
  const { lat: latitude, lng: longitude } = point.wrap()
  return mapSystem === 'WGS-84' ? toGcj02({ latitude, longitude }) : { latitude, longitude }
}

const wholeCountry: MapOptions = { center: [33, 108], zoom: 4 }

/** A map with its tiles and nothing on it. Without the tiles, markers stand on a plain background. */
export const drawGround = (element: HTMLElement, options: MapOptions = {}) => {
  const drawn = map(element, { attributionControl: false, zoomControl: false, ...wholeCountry, ...options })
  const pictures = mapTiles.replace('{lang}', locale.value === 'en' ? 'en' : 'zh_cn')
  tileLayer(pictures, { subdomains: '1234' }).addTo(drawn)
  return drawn
}
