/*
 * Hands a place to an outside map app: the apps known for the platform are cut down to those that
 * may be installed, and the chosen one's link is opened. No app left and a link that won't open
 * end in the same message.
 */
import { t } from '@/core/labels'
import { mapApps, type Destination } from '@/domain/lists/map-apps'
import { otherApps } from '@/runtime/device/other-apps'
import { showActions, showModal } from '@/runtime/dialogs'

const tellMissing = () => showModal({ content: t('LBL_ERR_NO_APP_INSTALLED'), showCancel: false })

/** Hands a place to an outside map app; the user chooses where there are several. */
export const openMap = async (place: Destination) => {
  const known = mapApps(place, otherApps.onAndroid())
  const there = await Promise.all(known.map(({ packageName }) => !packageName || otherApps.mayBeInstalled(packageName)))
  const apps = known.filter((_, at) => there[at])
  if (!apps.length) return void (await tellMissing())
  const names = apps.map(({ label }) => t(label))
  // A single app opens unasked; an answer that fits no entry opens nothing.
  const app = apps[apps.length > 1 ? await showActions(names, t('LBL_MAP_SELECT_APP')) : 0]
  if (app && !(await otherApps.open(app.link))) await tellMissing()
}
