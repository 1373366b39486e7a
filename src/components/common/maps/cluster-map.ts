import { divIcon, latLngBounds, layerGroup, marker, popup, type LatLngTuple } from 'leaflet'
import Supercluster from 'supercluster'
import type { Coordinates } from '@/runtime/coordinates'
import './cluster-map.css'
import { drawGround, onMap } from './ground'

export interface Pin extends Coordinates {
  id: string
  title: string
  /** Stands under the title in the box that a tap opens. */
  text: string
}

const closest = 18

/** Names come from the server: they enter the map as text, never as markup. */
const element = (className: string, ...content: (string | Node)[]) => {
  const made = Object.assign(document.createElement('div'), { className })
  made.append(...content)
  return made
}

/** The more of all pins a cluster holds, the larger it is, and the further from cyan towards red. */
const disc = (count: number, total: number) => {
  const size = Math.round(30 + 20 * (count / total) ** 0.2)
  const html = element('map-cluster', String(count))
  html.style.setProperty('--hue', String(180 - 180 * (count / total) ** (1 / 18)))
  return divIcon({ html, className: '', iconSize: [size, size] })
}

const drop = ({ title }: Pin) =>
  divIcon({
    html: element('map-pin', element('label', title), element('tova-icon icon-map-marker')),
    className: '',
    iconSize: [100, 56],
    iconAnchor: [50, 54],
  })

/** A map of pins with clustering: pins close to each other show as one disc. */
export const drawClusterMap = (ground: HTMLElement, onTap: (id: string) => void) => {
  const map = drawGround(ground, { maxZoom: closest })
  const marks = layerGroup().addTo(map)
  const index = new Supercluster<Pin>({ radius: 80, extent: 256, maxZoom: closest - 1 }).load([])
  let shown: readonly Pin[] = []

  /** The upper part of the map stays free of what a tap brings up over it. */
  const lift = (at: LatLngTuple) => map.panBy(map.latLngToContainerPoint(at).subtract([map.getSize().x / 2, 160]))

  const tap = (pin: Pin, at: LatLngTuple) => {
    const box = element('map-box', element('title', pin.title), element('text', pin.text))
    popup({ autoPan: false, offset: [0, -44] })
      .setLatLng(at)
      .setContent(box)
      .openOn(map)
    lift(at)
    onTap(pin.id)
  }

  const redraw = () => {
    marks.clearLayers()
    for (const { geometry, properties } of index.getClusters([-180, -90, 180, 90], Math.round(map.getZoom()))) {
      const at: LatLngTuple = [geometry.coordinates[1]!, geometry.coordinates[0]!]
      const mark =
        'cluster' in properties
          ? marker(at, { icon: disc(properties.point_count, shown.length) }).on('click', () =>
              map.setView(at, index.getClusterExpansionZoom(properties.cluster_id)),
            )
          : marker(at, { icon: drop(properties) }).on('click', () => tap(properties, at))
      mark.addTo(marks)
    }
  }
  map.on('zoomend', redraw)

  return {
    /** Draws the pins and brings all into sight, unless they are the ones that stand. */
    show(all: readonly Pin[]) {
      map.invalidateSize()
      const pins = all.filter(({ latitude, longitude }) => Number.isFinite(latitude + longitude))
      if (JSON.stringify(pins) === JSON.stringify(shown)) return
      shown = pins
      map.closePopup()
      index.load(
        pins.map((pin) => ({
          type: 'Feature',
          properties: pin,
          geometry: { type: 'Point', coordinates: onMap(pin).toReversed() },
        })),
      )
      if (pins.length) map.fitBounds(latLngBounds(pins.map(onMap)), { padding: [60, 70], maxZoom: 16, animate: false })
      redraw()
    },
    bringIntoSight(id: string | undefined) {
      const pin = shown.find((each) => each.id === id)
      if (pin) lift(onMap(pin))
    },

    closeBox: () => void map.closePopup(),
    remove: () => void map.stop().remove(),
  }
}

export type ClusterMap = ReturnType<typeof drawClusterMap>
