import { toGcj02, type Coordinates } from '../coordinates'
import { DeviceFault } from './media'
import { shell } from './shell'

export interface Position extends Coordinates {
  /** In metres. */
  accuracy: number
}

const options = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 10_000 }

const askBrowser = () =>
  new Promise<Position>((resolve, reject) => {
    // Geolocation needs HTTPS or localhost.
    if (!navigator.geolocation || !isSecureContext) return reject(new DeviceFault('missing'))
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      ({ code, PERMISSION_DENIED }) => reject(new DeviceFault(code === PERMISSION_DENIED ? 'refused' : 'missing')),
      options,
    )
  })

/** Where the device is, in the coordinates of the Chinese maps (GCJ-02). */
export const currentPosition = async (): Promise<Position> => {
  const { longitude, latitude, accuracy } = await (shell?.position.current(options) ?? askBrowser())
  return { ...toGcj02({ longitude, latitude }), accuracy }
}

/** Whether the app may ask for the position; "ask" until the user has been asked. */
export const locationPermission = async (): Promise<'granted' | 'ask' | 'refused' | 'missing'> => {
  if (shell) return shell.position.permission()
  if (!navigator.geolocation || !isSecureContext) return 'missing'
  const answer = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  return answer?.state === 'granted' ? 'granted' : answer?.state === 'denied' ? 'refused' : 'ask'
}
