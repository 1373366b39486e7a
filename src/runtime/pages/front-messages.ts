import { inject, onScopeDispose } from 'vue'
import { overlayKey, type Overlay } from '../overlays'
import { usePage } from './life'
import type { Page } from './page'
import { frontPage } from './stack'

interface FrontListener {
  event: string
  page: Page
  overlay?: Overlay
  handler: (payload: never) => void
}

const frontListeners = new Set<FrontListener>()

/** Listens to what is sent to whatever the user has before him: this page, or the open overlay that asks. */
export const onFrontMessage = <Payload>(event: string, handler: (payload: Payload) => void) => {
  const mine = { event, page: usePage(), overlay: inject(overlayKey, undefined), handler }
  frontListeners.add(mine)
  onScopeDispose(() => frontListeners.delete(mine))
}

/** Tells the newest overlay of the page in front that listens, else the page itself. Others don't hear it. */
export const sendToFront = (event: string, payload?: unknown) => {
  const page = frontPage()
  const listening = [...frontListeners].filter((one) => one.event === event && one.page === page)
  const overlay = page?.overlays.findLast((each) => listening.some((one) => one.overlay === each))
  listening.filter((one) => one.overlay === overlay).forEach(({ handler }) => handler(payload as never))
}
