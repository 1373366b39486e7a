import { onScopeDispose } from 'vue'

type Handler = (payload: never) => void

/** One end of the message channel between a page and the page that opened it. */
export interface Channel {
  send(event: string, payload?: unknown): void
  /** What was sent before anybody listened to the event arrives now. */
  on<Payload>(event: string, handler: (payload: Payload) => void): void
}

const createEnd = () => {
  const handlers = new Map<string, Handler[]>()
  const waiting = new Map<string, unknown[]>()
  return {
    receive(event: string, payload: unknown) {
      const known = handlers.get(event)
      if (known) known.forEach((handler) => handler(payload as never))
      else waiting.set(event, [...(waiting.get(event) ?? []), payload])
    },
    on(event: string, handler: Handler) {
      handlers.set(event, [...(handlers.get(event) ?? []), handler])
      const kept = waiting.get(event) ?? []
      waiting.delete(event)
      kept.forEach((payload) => handler(payload as never))
    },
  }
}

/** The two ends of a channel: what one sends, the other receives. */
export const createChannel = (): [Channel, Channel] => {
  const one = createEnd()
  const other = createEnd()
  return [
    {
      send: (event, payload) => other.receive(event, payload),
      on: (event, handler) => one.on(event, handler as Handler),
    },
    {
      send: (event, payload) => one.receive(event, payload),
      on: (event, handler) => other.on(event, handler as Handler),
    },
  ]
}

const listeners = new Map<string, Set<Handler>>()

/** The app-wide event bus: all listeners get the event. */
export const sendToAll = (event: string, payload?: unknown) =>
  [...(listeners.get(event) ?? [])].forEach((handler) => handler(payload as never))

/** Listens on the app-wide event bus until the component is unmounted. */
export const onMessage = <Payload>(event: string, handler: (payload: Payload) => void) => {
  const known = listeners.get(event) ?? new Set()
  listeners.set(event, known.add(handler as Handler))
  onScopeDispose(() => known.delete(handler as Handler))
}
