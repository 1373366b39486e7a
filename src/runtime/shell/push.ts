import { LocalNotifications } from '@capacitor/local-notifications'
import { PushNotifications, type PushNotificationSchema } from '@capacitor/push-notifications'
import { Badge } from '@capawesome/capacitor-badge'
import type { Notice, PushPayload } from '../device/push'

interface Events {
  client: (id: string) => void
  tapped: (payload: PushPayload) => void
  arrived: (payload: PushPayload) => void
}

const payloadOf = ({ title, body, data }: PushNotificationSchema) => ({ title, body, ...(data as object) })

let lastNotice = 0

export const push = {
  /** The plugins keep the tap that started the app until somebody listens. */
  async connect({ client, tapped, arrived }: Events) {
    await Promise.all([
      PushNotifications.addListener('registration', ({ value }) => client(value)),
      PushNotifications.addListener('pushNotificationReceived', (message) => arrived(payloadOf(message))),
      PushNotifications.addListener('pushNotificationActionPerformed', (tap) => tapped(payloadOf(tap.notification))),
      LocalNotifications.addListener('localNotificationActionPerformed', (tap) =>
        tapped((tap.notification.extra as { payload?: PushPayload } | undefined)?.payload),
      ),
    ])
    // Who refuses notifications still gets his messages while the app runs.
    await PushNotifications.requestPermissions()
    await PushNotifications.register()
  },

  /** Rejects when the user allows none. For an exact one Android would first open its settings for alarms. */
  notify: ({ title, text, payload }: Notice) =>
    LocalNotifications.schedule({
      notifications: [{ id: ++lastNotice, title, body: text, extra: { payload }, isExactNotification: false }],
    }),

  setBadge: (count: number) => (count > 0 ? Badge.set({ count }) : Badge.clear()),
}
