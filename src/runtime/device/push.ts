/** Push notifications. This device has no push service yet: there is no client id and no message arrives. */
export const push = {
  /** The id under which the server reaches this device; empty until the service is ready. */
  clientId: (): string => '',
  /** Whether arriving messages are shown as notifications by themselves. */
  showAutomatically: (_on: boolean) => {},
}
