/** The number on the app's icon; browsers have one for installed apps only. */
export const setBadge = (count: number) => {
  const shown = count > 0 ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.()
  shown?.catch(() => {})
}
