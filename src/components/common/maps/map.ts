import type { Coordinates } from '@/runtime/coordinates'
import { drawGround, onMap } from './ground'

const still = {
  boxZoom: false,
  doubleClickZoom: false,
  dragging: false,
  keyboard: false,
  scrollWheelZoom: false,
  touchZoom: false,
}

/** A map around one place that can't be moved. Places are in GCJ-02, as the server stores them. */
export const drawMap = (element: HTMLElement, place: Coordinates, zoom: number) =>
  drawGround(element, { ...still, center: onMap(place), zoom, zoomSnap: 0.5 })
