import { divIcon, layerGroup, marker, type LatLngTuple, type Marker } from 'leaflet'
import type { RecordIcon } from '@/domain/record-icons'
import type { Coordinates } from '@/runtime/coordinates'
import { drawGround, onMap } from './ground'
import './task-map.css'

export interface TaskPin extends Coordinates, RecordIcon {
  title: string
  color: string
}

const beijing = { latitude: 39.909187, longitude: 116.397451 }

/** A disc over the tip that marks the place. What it shows comes from the server, and enters as text and attributes. */
const pin = (kind: string, size: number, content: HTMLElement) => {
  const html = Object.assign(document.createElement('div'), { className: `task-pin ${kind}` })
  html.append(content)
  return divIcon({ html, className: 'marker-div-icon', iconSize: [size, size], iconAnchor: [size / 2, size] })
}

const taskIcon = ({ glyph, characters, color }: TaskPin, active: boolean) => {
  const disc = Object.assign(document.createElement('i'), {
    className: glyph ? `tova-icon ${glyph}` : '',
    textContent: characters ?? '',
  })
  disc.style.backgroundColor = color
  return active ? pin('active', 70, disc) : pin('', 30, disc)
}

const userIcon = (picture: string | undefined) =>
  pin(
    'user',
    36,
    picture
      ? Object.assign(document.createElement('img'), { src: picture, alt: '' })
      : Object.assign(document.createElement('i'), { className: 'tova-icon icon-account' }),
  )

/**
 * A map of tasks, of which one is the active one. Only those in sight have markers. `covered` tells how much of its
 * lower edge lies under something else.
 */
export const drawTaskMap = (ground: HTMLElement, onTap: (index: number) => void, covered: () => number) => {
  const map = drawGround(ground, { center: onMap(beijing), zoom: 15, minZoom: 3 })
  const marks = layerGroup().addTo(map)
  // The bar above grows when its chips come.
  const sizing = new ResizeObserver(() => map.invalidateSize())
  sizing.observe(ground)

  let pins: readonly TaskPin[] = []
  let active = -1
  let user: Marker | undefined

  const redraw = () => {
    marks.clearLayers()
    const sight = map.getBounds()
    pins.forEach((task, index) => {
      const at = onMap(task)
      if (!sight.contains(at)) return
      const isActive = index === active
      marker(at, { icon: taskIcon(task, isActive), title: task.title, zIndexOffset: isActive ? 999 : index })
        .on('click', () => onTap(index))
        .addTo(marks)
    })
  }
  map.on('moveend', redraw)

  /** To the middle, or on a low screen as far above it as it takes to be seen. */
  const bringIntoSight = (at: LatLngTuple) => {
    const lift = Math.max(0, covered() - map.getSize().y / 2)
    map.panTo(map.unproject(map.project(at).add([0, lift])))
  }

  return {
    /** The map stays where it is, also with an active one. */
    show(tasks: readonly TaskPin[], index = -1) {
      pins = tasks
      active = index
      redraw()
    },

    activate(index: number) {
      if (!pins[index]) return
      active = index
      redraw()
      bringIntoSight(onMap(pins[index]))
    },

    showUser(position: Coordinates, picture: string | undefined) {
      const at = onMap(position)
      user = user?.setLatLng(at) ?? marker(at, { icon: userIcon(picture), interactive: false }).addTo(map)
      bringIntoSight(at)
    },

    remove() {
      sizing.disconnect()
      map.stop().remove()
    },
  }
}

export type TaskMap = ReturnType<typeof drawTaskMap>
