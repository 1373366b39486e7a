import { toGcj02, type Coordinates } from '../coordinates'
import { DeviceFault } from './media'

export interface Position extends Coordinates {
  /** In metres. */
  accuracy: number
}

const waitAtMost = 15_000
const stillGood = 10_000

/** Where the device is, in the coordinates of the Chinese maps (GCJ-02). */
export const currentPosition = (): Promise<Position> =>
  new Promise((resolve, reject) => {
    // Browsers keep the position from pages that came over an open line.
    if (!navigator.geolocation || !isSecureContext) return reject(new DeviceFault('missing'))
    navigator.geolocation.getCurrentPosition(
      ({ coords: { longitude, latitude, accuracy } }) => resolve({ ...toGcj02({ longitude, latitude }), accuracy }),
      ({ code, PERMISSION_DENIED }) => reject(new DeviceFault(code === PERMISSION_DENIED ? 'refused' : 'missing')),
      { enableHighAccuracy: true, timeout: waitAtMost, maximumAge: stillGood },
    )
  })

/** Whether the app may ask for the position; "ask" until the user has been asked. */
export const locationPermission = async (): Promise<'granted' | 'ask' | 'refused' | 'missing'> => {
  if (!navigator.geolocation || !isSecureContext) return 'missing'
  const answer = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  return answer?.state === 'granted' ? 'granted' : answer?.state === 'denied' ? 'refused' : 'ask'
}
