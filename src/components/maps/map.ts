import 'leaflet/dist/leaflet.css'
import { divIcon, map, marker, tileLayer } from 'leaflet'
import { mapSystem, mapTiles } from '@/core/build'
import { locale } from '@/core/labels'
import { toWgs84, type Coordinates } from '@/runtime/coordinates'

interface Mark {
  /** Classes of its glyph. */
  icon: string
  /** In px, from its upper left corner to the place that it marks. */
  anchor: [across: number, down: number]
}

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

/**
 * A map that shows one place and can't be moved. Places count in GCJ-02, as the server keeps them. Without its pictures
 * the mark stands on plain ground.
 */
export const drawMap = (element: HTMLElement, place: Coordinates, zoom: number, mark: Mark) => {
  const { latitude, longitude } = mapSystem === 'WGS-84' ? toWgs84(place) : place
  const center: [number, number] = [latitude, longitude]
  const drawn = map(element, { ...still, center, zoom, zoomSnap: 0.5 })
  const pictures = mapTiles.replace('{lang}', locale.value === 'en' ? 'en' : 'zh_cn')
  tileLayer(pictures, { subdomains: '1234' }).addTo(drawn)
  const icon = divIcon({ className: mark.icon, iconSize: undefined, iconAnchor: mark.anchor })
  marker(center, { icon, interactive: false, keyboard: false }).addTo(drawn)
  return drawn
}
