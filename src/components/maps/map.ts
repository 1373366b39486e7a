import 'leaflet/dist/leaflet.css'
import { map, tileLayer } from 'leaflet'
import { mapSystem, mapTiles } from '@/core/build'
import { locale } from '@/core/labels'
import { toWgs84, type Coordinates } from '@/runtime/coordinates'

const still = {
  attributionControl: false,
  boxZoom: false,
  doubleClickZoom: false,
  dragging: false,
  keyboard: false,
  scrollWheelZoom: false,
  touchZoom: false,
  zoomControl: false,
}

/** A map around one place that can't be moved. Places count in GCJ-02, as the server keeps them. */
export const drawMap = (element: HTMLElement, place: Coordinates, zoom: number) => {
  const { latitude, longitude } = mapSystem === 'WGS-84' ? toWgs84(place) : place
  const center: [number, number] = [latitude, longitude]
  const drawn = map(element, { ...still, center, zoom, zoomSnap: 0.5 })
  const pictures = mapTiles.replace('{lang}', locale.value === 'en' ? 'en' : 'zh_cn')
  tileLayer(pictures, { subdomains: '1234' }).addTo(drawn)
  return drawn
}
