import { Geolocation } from '@capacitor/geolocation'
import { DeviceFault } from '../device/media'
import { codeOf } from './faults'

const refused = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008']

export const position = {
  /** In WGS-84. */
  current: (options: PositionOptions) =>
    Geolocation.getCurrentPosition(options).then(
      ({ coords }) => coords,
      (fault: unknown) => {
        throw new DeviceFault(refused.includes(codeOf(fault)) ? 'refused' : 'missing')
      },
    ),

  /** Asks the user where he has not been asked. The plugin rejects while the phone's location service is off. */
  permission: () =>
    Geolocation.requestPermissions({ permissions: ['location'] }).then(
      ({ location }) => (location === 'granted' ? 'granted' : 'refused'),
      () => 'missing' as const,
    ),
}
