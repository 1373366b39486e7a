import { Hono } from 'hono'
import { streamSSE } from 'hono/streaming'
import { randomUUID } from 'node:crypto'
import { done } from './envelope'

interface PushEvent {
  event: 'client' | 'tapped' | 'arrived'
  data: string
}

/** The push service of browsers: posting a message here plays the server that sends it and the user's tap. */
export const createPushService = () => {
  const phones = new Set<(event: PushEvent) => void>()
  let waiting: PushEvent[] = []
  const app = new Hono()

  app.get('/', (c) =>
    streamSSE(c, async (stream) => {
      const tell = (event: PushEvent) => void stream.writeSSE(event)
      tell({ event: 'client', data: JSON.stringify(c.req.query('client') || randomUUID()) })
      waiting.splice(0).forEach(tell)
      phones.add(tell)
      await new Promise<void>((left) => stream.onAbort(left))
      phones.delete(tell)
    }),
  )

  app.get('/phones', (c) => c.json(phones.size))

  app.post('/', async (c) => {
    const tapped = c.req.query('tapped') !== 'false'
    // Phones get the message as the text that the server has sent.
    const event: PushEvent = { event: tapped ? 'tapped' : 'arrived', data: JSON.stringify(await c.req.text()) }
    phones.forEach((tell) => tell(event))
    // A tap starts an app that doesn't run.
    if (tapped && !phones.size) waiting.push(event)
    return c.json(done())
  })

  return { app, reset: () => void (waiting = []) }
}
