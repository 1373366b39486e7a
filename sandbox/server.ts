/*
 * Puts together one Hono application that plays the app's servers, with a world and a request log
 * of its own. The order of registration decides what happens to a request: the routes under
 * `/sandbox/` answer before the middleware, so steering the sandbox is neither logged nor bent,
 * while later routes run inside it. The middleware leaves `sent` and `origin` on the context, from
 * which a business operation takes them after finding its session.
 */
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { Hono, type Context } from 'hono'
import { cors } from 'hono/cors'
import { ownLogin, unifiedLogin } from './auth'
import { centres } from './data/centres'
import { protectionSigns } from './data/on-site/signs'
import { forBooks, inLanguage } from './data/texts'
import { done, expired, failed, Refusal, Unknown } from './envelope'
import { fileDesk } from './files'
import { hostClient } from './host'
import { drawTile } from './map-tiles'
import { operations } from './operations'
import { createPushService } from './push'
import { createRecovery } from './recovery'
import { bodyOf, originOf, queryOf, sentOf, type Env } from './request'
import { createBench, openBooks, type Entry, type Rule } from './testing'
import { webApplications } from './web'
import { createWorld, type World } from './world'

/** Most operations answer below the first, a few of the platform's own below the second. */
const roots = ['/kapi/app/', '/kapi/v2/tova/']

/** The business operations of the data centres behind one address. */
const dataCentre = (world: World, path: string, noteFault: (text: string) => void) => {
  const app = new Hono<Env>()

  for (const root of roots) {
    app.all(`${root}*`, async (c) => {
      const token = c.req.header('accessToken') ?? ''
      const session = world.session(token, path)
      if (!session) return c.json(expired())
      // The centre's path and the root are cut off, so both roots lead to the same operations:
      // with `path` `/ierp`, a POST to `/ierp/kapi/app/a/b` loses 15 characters and becomes `POST
      // a/b`.
      const name = `${c.req.method} ${c.req.path.slice((path + root).length)}`
      const { language } = session.user
      const operation = operations.get(name)
      if (!operation) {
        noteFault(`Unknown operation ${name}`)
        return c.json(failed(`Unknown operation ${name}`))
      }
      for (const member of Object.keys(c.req.query())) {
        if (!operation.query.includes(member)) noteFault(`${name} takes no ${member}`)
      }
      try {
        const sent = forBooks(c.get('sent'), language)
        // `session` brings `centre`, `data` and `user`. The data is the world's own object, so
        // what an operation changes in it stays until a reset.
        const answer = await operation.run({ ...session, world, token, sent, origin: c.get('origin') })
        return c.json(inLanguage(done(answer), language))
      } catch (error) {
        // Both checks run in turn, so a noted error can still be answered as a refusal. Whatever
        // is no `Refusal` goes on to `onError` and ends as a 500.
        if (error instanceof Unknown) noteFault(error.message)
        if (error instanceof Refusal) return c.json(error.envelopes[language])
        throw error
      }
    })
  }

  return app
}

/** Files name what was uploaded; their content would only bloat the log. */
const loggable = (body: unknown) =>
  JSON.parse(
    JSON.stringify(body, (_key, value) => {
      // A `File` would turn into `{}` in JSON. Data addresses keep their first 100 characters, and
      // an undefined body is logged as null.
      if (value instanceof File) return { name: value.name, type: value.type, size: value.size }
      return typeof value === 'string' && value.startsWith('data:') ? value.slice(0, 100) : (value as unknown)
    }) ?? 'null',
  ) as unknown

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/**
 * The delay comes first, then `drop`, which wins over `status` and `answer`. Undefined lets the
 * request go on to its handler. `{ status: 503 }` gives an empty 503, `{ answer: 'x' }` plain text
 * with 200.
 */
const bend = async (c: Context<Env>, rule: Rule) => {
  if (rule.delayMs) await wait(rule.delayMs)
  if (rule.drop) {
    c.env.outgoing.destroy()
    return RESPONSE_ALREADY_SENT
  }
  if (rule.status === undefined && rule.answer === undefined) return undefined
  const body = typeof rule.answer === 'string' ? rule.answer : JSON.stringify(rule.answer ?? null)
  const type = typeof rule.answer === 'string' ? 'text/plain; charset=utf-8' : 'application/json'
  return new Response(rule.answer === undefined ? '' : body, {
    status: rule.status ?? 200,
    headers: { 'content-type': type },
  })
}

/** One sandbox with a state of its own. `foreignPort` tells where its pages have another origin. */
export const createSandbox = (
  version = '1.0.0',
  now?: () => Date,
  foreignPort: () => number | undefined = () => undefined,
) => {
  const world = createWorld(version, now)
  const recovery = createRecovery(world)
  const bench = createBench()
  const push = createPushService()
  const app = new Hono<Env>()

  // Preflight requests are answered here, so they never use up a rule.
  app.use(cors())

  app.get('/sandbox/log', (c) => c.json(bench.since(Number(c.req.query('after')) || 0)))
  app.put('/sandbox/rules', async (c) => {
    bench.setRules(await c.req.json<Rule[]>())
    return c.json(done())
  })
  app.get('/sandbox/faults', (c) => c.json(bench.faults()))
  app.post('/sandbox/books', async (c) => c.json(openBooks(world.dataOf(centres[0]!), await c.req.json<Entry>())))
  app.post('/sandbox/reset', (c) => {
    // Sessions outlive this, as the world's reset touches books and passwords only.
    world.reset()
    bench.reset()
    push.reset()
    return c.json(done())
  })
  app.route('/sandbox/push', push.app)

  app.use(async (c, next) => {
    const body = await bodyOf(c)
    const query = queryOf(c)
    const { pathname, search } = new URL(c.req.url)
    c.set('origin', originOf(c))
    c.set('sent', sentOf(query, body))
    bench.note({ method: c.req.method, path: pathname, query, body: loggable(body), headers: c.req.header() })
    const rule = bench.takeRule(pathname + search)
    const bent = rule && (await bend(c, rule))
    // The request is already in the log, but its handler has not run. With `lose`, below, the work
    // is done and only the answer is lost.
    if (bent) return bent
    await next()
    if (rule?.lose) {
      // With no byte of an answer, a browser may send the request again by itself.
      c.env.outgoing.writeHead(200, { 'content-type': 'application/json', 'content-length': 1000 }).flushHeaders()
      await wait(20)
      c.env.outgoing.destroy()
      c.res = RESPONSE_ALREADY_SENT
    }
    if (rule?.merge) {
      // Reading the answer uses up its body, so a new one is built. `merge` wins over members of
      // the same name, and null data becomes the merged members alone.
      const answer = (await c.res.json()) as { data: object }
      const merged = (record: object) => ({ ...record, ...rule.merge })
      c.res = c.json({ ...answer, data: Array.isArray(answer.data) ? answer.data.map(merged) : merged(answer.data) })
    }
  })

  for (const base of ['/zolapi', '']) {
    app.route(`${base}/ierp/kapi/app/tova_common_login`, unifiedLogin(world, recovery))
  }
  app.get('/zolapi/ierp/kapi/app/tova_app_version/getAppLastVersion', (c) =>
    c.json(
      done({
        versionNumber: version,
        versionDesc: '',
        forceUpdate: false,
        updateType: 'APP_STORE',
        resource: '',
        appstoreUrl: '',
      }),
    ),
  )
  // A package to try the update with: bytes that no device installs.
  app.get('/hot-path/:app/:package', (c) => c.body(new Uint8Array(3_000_000)))
  app.get('/fileserver/:name', (c) => {
    const sign = protectionSigns[c.req.param('name')]
    return sign ? c.body(sign, 200, { 'content-type': 'image/svg+xml' }) : c.notFound()
  })

  app.get('/map-tiles/:z/:x/:y', (c) => {
    const { z, x, y } = c.req.param()
    return c.body(drawTile(Number(z), Number(x), Number(y)), 200, { 'content-type': 'image/svg+xml' })
  })
  app.route('/', hostClient(world))
  // Centres may share a path, which is mounted once; the session then tells which centre is meant.
  for (const path of new Set(centres.map((centre) => centre.path))) {
    app.route(path, ownLogin(world, recovery, path))
    app.route(path, fileDesk(world, path))
    app.route(path, dataCentre(world, path, bench.noteFault))
    app.route(path.replace(/\/ierp$/, ''), webApplications(world, path, foreignPort))
  }

  app.notFound((c) => c.json(failed(`Unknown address ${c.req.path}`), 404))
  app.onError((error, c) => {
    console.error(error)
    bench.noteFault(`${c.req.path} broke: ${error.message}`)
    return c.json(failed(error.message), 500)
  })

  return app
}

/**
 * A route registered above needs a match here too, or its path counts as the app's. The slash
 * after a name matters: `/web/x` is served, `/web` is not.
 */
const served = [
  /^\/sandbox\/(log|rules|faults|books|reset|push(\/phones)?)$/,
  /^\/(zolapi|host|hot-path|fileserver|map-tiles|(east\/)?(ierp|qeh|tova-appraisal|web))\//,
  /^\/\w+_privacy_policy\.html$/,
]

/** Whether a path is the sandbox's; all others belong to the app. */
export const isServed = (path: string) => served.some((pattern) => pattern.test(path))
