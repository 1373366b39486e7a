import { shell } from './shell'

/** The number on the app's icon; browsers have one for installed apps only. */
export const setBadge = (count: number) => {
  const shown = shell
    ? shell.push.setBadge(count)
    : count > 0
      ? navigator.setAppBadge?.(count)
      : navigator.clearAppBadge?.()
  shown?.catch(() => {})
}
