/*
 * Serves attachments out of the data that belongs to a session. An upload stores the bytes there
 * and answers with a full URL; a download finds them by the key in its path, within the data of
 * its own session.
 */
import { Hono } from 'hono'
import { expired } from './envelope'
import { store } from './operations/capture/files'
import type { Env } from './request'
import type { World } from './world'

/** Uploads and downloads of attachments; both need a token. */
export const fileDesk = (world: World, path: string) => {
  const app = new Hono<Env>()

  app.post('/attachment/uploadFile.do', async (c) => {
    const session = world.session(c.req.header('accessToken') ?? '', path)
    if (!session) return c.json(expired())
    const { file } = await c.req.parseBody()
    // A form field may also arrive as plain text or not at all; both end here.
    if (!(file instanceof File)) return c.json({ success: false, message: 'No file has come' }, 400)
    const content = new Uint8Array(await file.arrayBuffer())
    return c.json({ success: true, url: c.get('origin') + path + store(session.data, file.type, content, file.name) })
  })

  app.get('/attachment/:key', (c) => {
    // The query comes first because a plain link or image cannot send a header.
    const session = world.session(c.req.query('access_token') ?? c.req.header('accessToken') ?? '', path)
    if (!session) return c.json(expired())
    const file = session.data.files.get(c.req.param('key'))
    return file ? c.body(file.content, 200, { 'content-type': file.type }) : c.notFound()
  })

  return app
}
