import type { Shell } from '../shell'

/** The phone's own services, where the app runs in its native shell. Each device module asks them before the browser. */
export let shell: Shell | undefined

/** Before anything else starts. A browser never fetches this code. */
export const joinShell = async () => {
  const { Capacitor } = window as { Capacitor?: { isNativePlatform?: () => boolean } }
  if (Capacitor?.isNativePlatform?.()) shell = await (await import('../shell')).startShell()
}
