import { networkText } from '@/core/http'
import { judgeLocationPermission } from '@/core/location-permission'
import { packToast } from '@/core/toast'
import type { Coordinates } from '@/runtime/coordinates'
import { showScreen } from '@/runtime/device/screen'
import { forFrontPage } from '@/runtime/pages'

export interface MapPoint extends Coordinates {
  name: string
  address: string
  province: string
  city: string
}

let isOpen = false

/** Lets the user choose a point on the map, beginning at `start` or where he is. Undefined when he chooses none, or may not. */
export const chooseMapPoint = async (start?: Coordinates): Promise<MapPoint | undefined> => {
  // A second tap while the map opens or is open.
  if (isOpen) return undefined
  isOpen = true
  try {
    if ((await judgeLocationPermission()) !== 1) return undefined
    const screen = await forFrontPage(import('./PointScreen.vue').catch(() => void packToast({ title: networkText })))
    return screen && (await showScreen<MapPoint>(screen.default, { start }))
  } finally {
    isOpen = false
  }
}
