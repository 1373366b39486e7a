import { shallowReactive } from 'vue'
import { shell } from './shell'

/** What a message carries: a record, or its JSON text. */
export type PushPayload = unknown

interface Listener {
  /** The user has tapped a notification. */
  tapped: (payload: PushPayload) => void
  /** A message has come while the app runs. */
  arrived: (payload: PushPayload) => void
}

export interface Notice {
  title: string
  text: string
  payload: PushPayload
}

/** The notice on the screen, if any; NoticeHost draws it, since a browser's notifications need a permission. */
export const notices = shallowReactive<Notice[]>([])
const noticeTime = 8000

let id = ''
let known: (id: string) => void
const ready = new Promise<string>((resolve) => (known = resolve))

let listener: Listener | undefined
/** The tap that started the app comes before anybody can listen. */
const waiting: PushPayload[] = []

const keepId = (given: string) => {
  id = given
  if (id) known(id)
}

const tapped = (payload: PushPayload) => void (listener ? listener.tapped(payload) : waiting.push(payload))

const dismiss = (notice: Notice) => {
  const at = notices.indexOf(notice)
  if (at >= 0) notices.splice(at, 1)
}

const draw = (notice: Notice) => {
  notices.splice(0, 1, notice)
  setTimeout(() => dismiss(notice), noticeTime)
}

/** Push notifications. In a browser server-sent events stand in for the phone's push service. */
export const push = {
  /** Connects to the service; `formerId` is the id that it gave this device before. No address, no service. */
  connect(address: string, formerId = '') {
    if (!address) return
    keepId(formerId)
    const arrived = (payload: PushPayload) => listener?.arrived(payload)
    if (shell) {
      shell.push.connect({ client: keepId, tapped, arrived }).catch((fault) => console.warn('No push service.', fault))
      return
    }
    const events = new EventSource(`${address}?client=${encodeURIComponent(formerId)}`)
    const on = (name: string, take: (data: unknown) => void) =>
      events.addEventListener(name, ({ data }: MessageEvent<string>) => take(JSON.parse(data)))
    on('client', (given) => keepId(String(given)))
    on('tapped', tapped)
    on('arrived', arrived)
  },

  /** The id under which the server reaches this device; empty until the service is ready. */
  clientId: () => id,

  /** Resolves with the id once there is one. */
  ready: () => ready,

  /** Whether the system shows messages by itself while the app does not run. Phones and browsers leave that to the service. */
  showAutomatically: (_on: boolean) => {},

  /** Takes all events from now on, in place of an earlier listener; a tap that nobody has heard comes at once. */
  listen(to: Listener) {
    listener = to
    waiting.splice(0).forEach(to.tapped)
  },

  /** Shows a notice of the app's own, in place of an earlier one; a tap on it is a tap on a notification. */
  notify(notice: Notice) {
    if (shell) shell.push.notify(notice).catch(() => draw(notice))
    else draw(notice)
  },

  dismiss,

  tap(notice: Notice) {
    dismiss(notice)
    tapped(notice.payload)
  },
}
