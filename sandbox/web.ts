/*
 * Renders small HTML pages from which a person or a test can send messages to the app. A request's
 * token is turned into a session, which supplies the names, the language and the ids in the
 * messages. Each message travels as JSON in a button's `data-message`; on a click the inline
 * script parses it, hands it to `tovaAppBridge` and prints the reply. Texts hold both languages
 * until `inLanguage` settles on one.
 */
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { inLanguage, text } from './data/texts'
import type { Language } from './data/values'
import { languageOf, originOf, type Env } from './request'
import type { World } from './world'

/**
 * The first `start` that the path begins with gives the title, so a longer one has to stand before
 * a shorter one that it begins with. A path without a match is its own title.
 */
const titles: [start: string, title: string][] = [
  ['qeh/asset-detail', text('设备/位置详情', 'Equipment or place')],
  ['qeh/assetlist', text('设备/资产列表', 'Equipment and assets')],
  ['tova-appraisal', text('服务评价', 'Evaluation')],
  ['web/duty-roster', text('值班表', 'Duty Roster')],
]

const notice = text(
  '公司服务器在这里有自己的页面，沙盒用本页代替。',
  "The company's server has its own page here. This one stands in for it.",
)

/** The buttons of the sample application: each sends one message of an own name. */
const messagesOf = (session: ReturnType<World['session']>, files: string) => {
  // Without a session, or with an empty list, the ids are undefined and JSON leaves them out: the
  // button then sends `params` as `{}`.
  const { tasks, workOrders, requests } = session?.data ?? {}
  const picture = (name: string) => `${files}/${name}`
  // `&` and `#` have a meaning of their own in addresses, so this name arrives whole only where it
  // is encoded on the way.
  const sourceData = { createWoParam: { name: 'R&D #1' } }
  // The script sends an `action` with `post` and a `command` with `call`. Labels are the keys, so
  // a second message with the same label would replace the first.
  return {
    [text('返回', 'Back')]: { action: 'goBack' },
    [text('打开任务', 'Open a task')]: { action: 'toWoopDetail', params: { woopId: tasks?.[0]?.id } },
    [text('查看任务', 'Look at a task')]: {
      action: 'toWoopDetail',
      params: { woopId: tasks?.[0]?.id, operable: false },
    },
    [text('打开工作单', 'Open a work order')]: { action: 'toWoDetail', params: { woId: workOrders?.[0]?.id } },
    [text('打开服务申请', 'Open a request')]: { action: 'toSrDetail', params: { srId: requests?.[0]?.id } },
    [text('创建服务申请', 'Create a request')]: { action: 'toCreateSr', params: { sourceData } },
    [text('创建工作单', 'Create a work order')]: { action: 'toCreateWo', params: { sourceData } },
    [text('预览图片', 'Show pictures')]: {
      action: 'previewImage',
      params: { current: picture('alignment.svg'), urls: [picture('leak.svg'), picture('alignment.svg')] },
    },
    [text('打开文档', 'Open a document')]: { action: 'openDocument', params: { filePath: picture('pump-manual.pdf') } },
    [text('令牌', 'Token')]: { command: 'GET_TOKEN' },
    [text('用户', 'User')]: { command: 'USER_INFO' },
    [text('系统', 'System')]: { command: 'SYSTEM_INFO' },
    [text('设备', 'Device')]: { command: 'DEVICE' },
    [text('扫码', 'Scan')]: { command: 'SCAN' },
    [text('打开消息', 'Open the messages')]: {
      command: 'OPEN_PAGE',
      params: { url: '/pages/message-list/message-list' },
    },
    [text('关闭页面', 'Close the page')]: { command: 'CLOSE_CURRENT_PAGE_SYNC' },
    [text('后退一页', 'One page back')]: { command: 'BACK_PAGE_SYNC', params: { delta: 1 } },
    [text('重新开始', 'Start anew')]: { command: 'RELAUNCH_SYNC', params: { url: '/pages/mine/mine' } },
  }
}

/**
 * Runs as soon as it is parsed, so the bridge's script, `aside` and `output` have to stand before
 * it in the page. One listener on the document serves the buttons, told apart by their data
 * attributes. `move` reports the drawer's new state to the app, whereas `backMsgFromApp` closes
 * the drawer without a report.
 */
const script = html`<script>
  const { post, call } = tovaAppBridge
  const drawer = document.querySelector('aside')
  const say = (text) => (document.querySelector('output').textContent = text)
  const move = (visible) => {
    drawer.hidden = !visible
    post('drawerStatusChange', { visible })
  }
  window.backMsgFromApp = ({ uuid }) => {
    drawer.hidden = true
    say('backMsgFromApp ' + uuid)
  }
  document.addEventListener('click', async ({ target }) => {
    if (target.dataset.drawer) move(target.dataset.drawer === 'open')
    if (!target.dataset.message) return
    const { action, command, params } = JSON.parse(target.dataset.message)
    say('…')
    say(JSON.stringify(await (action ? post(action, params) : call(command, params))))
  })
</script>`

/**
 * `aside` gets no `display` here, because that would override the `hidden` attribute with which
 * the script closes the drawer. An empty `output` stays without a box.
 */
const style = html`<style>
  body {
    margin: 0;
    padding: 16px;
    background: #f3f5f9;
    color: #222b3a;
    font: 15px/1.5 sans-serif;
    overflow-wrap: anywhere;
  }
  header,
  output:not(:empty) {
    display: block;
    padding: 16px;
    border-radius: 8px;
    background: #fff;
  }
  h1 {
    margin: 0;
    font-size: 20px;
  }
  h2 {
    margin: 24px 0 8px;
    font-size: 15px;
  }
  p {
    margin: 4px 0 0;
  }
  small {
    display: block;
    margin-top: 12px;
    padding-top: 12px;
    border-top: 1px solid #e3e7ee;
    color: #5c6675;
    font-size: 13px;
  }
  nav {
    display: grid;
    grid-template-columns: 1fr 1fr;
    gap: 8px;
    margin-bottom: 16px;
  }
  button {
    min-height: 44px;
    border: 1px solid #d4dae4;
    border-radius: 8px;
    background: #fff;
    color: #2f5fd0;
    font: inherit;
  }
  aside {
    position: fixed;
    inset: 0 0 0 30%;
    padding: 24px;
    background: #dfe7f8;
  }
</style>`

/** A page that stands in for one of the server's, and says so. `about` is what the server's would show. */
export const standIn = (language: Language, title: string, about: unknown = '', more: unknown = '') =>
  html`<!doctype html>
    <html lang="${language.slice(0, 2)}">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <link rel="icon" href="data:," />
      <title>${inLanguage(title, language)}</title>
      ${style}
      <body>
        <header>
          <h1>${inLanguage(title, language)}</h1>
          ${about}
          <small>${inLanguage(notice, language)}</small>
        </header>
        ${more}
      </body>
    </html>`

/**
 * Stand-ins for the web applications that the app shows in a web view: they tell whom the token stands for and have a
 * button for everything that such a page may ask of the app. `foreignPort` is where the same pages have another origin.
 */
export const webApplications = (world: World, path: string, foreignPort: () => number | undefined) => {
  const app = new Hono<Env>()

  const page = (c: Context<Env>) => {
    // Cuts off what precedes the root: with `path` `/east/ierp` the slice starts at 10 - 5 + 1 =
    // 6, and `/east/web/duty-roster` becomes `web/duty-roster`.
    const below = c.req.path.slice(path.length - '/ierp'.length + 1)
    const token = c.req.query('accessToken') ?? ''
    // Undefined for an unknown or old token and for one from another path. The page is shown all
    // the same, in the language of the request.
    const session = world.session(token, path)
    const language = session?.user.language ?? languageOf(c)
    const say = (zh: string, en: string) => inLanguage(text(zh, en), language)
    const { assets = [], locations = [] } = session?.data ?? {}
    // `nodeId` may name an asset or a place, so both lists are searched; without a find the
    // paragraph is left out.
    const object = [...assets, ...locations].find(({ id }) => id === c.req.query('nodeId'))
    const messages = messagesOf(session, `${originOf(c)}${path}/attachment`)
    // Another port is enough to make another origin. The query is not carried over, so the linked
    // page gets no token. Without a foreign port the link keeps the present origin.
    const foreign = new URL(c.req.path, originOf(c))
    foreign.port = String(foreignPort() ?? foreign.port)
    // `html` escapes the quotes in a message's JSON, and `dataset` gives them back unescaped, so
    // `JSON.parse` reads the same message.
    return c.html(
      standIn(
        language,
        titles.find(([start]) => below.startsWith(start))?.[1] ?? below,
        html`${object && html`<p>${object.name[language]} ${object.number}</p>`}
          <p>
            ${session ? `${session.user.name[language]}, ${session.centre.name[language]}` : say('登录已失效', 'Nobody is signed in')}
          </p>`,
        html`<h2>${say('这类页面可以向应用提出的请求', 'What such a page may ask of the app')}</h2>
          <nav>
            ${Object.entries(messages).map(
              ([label, message]) =>
                html`<button data-message="${JSON.stringify(message)}">${inLanguage(label, language)}</button>`,
            )}
            <button data-drawer="open">${say('打开侧栏', 'Open the drawer')}</button>
          </nav>
          <output></output>
          <aside hidden><button data-drawer="close">${say('关闭侧栏', 'Close the drawer')}</button></aside>
          <p><a href="${foreign.href}">${say('外部来源的同一页面', 'The same page from another origin')}</a></p>
          <script src="/tova-app-bridge.js"></script>
          ${script}`,
      ),
    )
  }

  // A further root also needs a place in `served` in sandbox/server.ts.
  for (const root of ['qeh', 'tova-appraisal', 'web']) app.get(`/${root}/*`, page)

  // `/ierp` is spelled out because this application is mounted at the centre's path without it.
  // The token's parameter is `access_token` here, not `accessToken` as above.
  app.get('/ierp/accessTokenLogin.do', (c) => {
    const known = world.session(c.req.query('access_token') ?? '', path)
    return c.html(
      standIn(languageOf(c), known ? text('审批流程', 'Approval') : text('登录已失效', 'Nobody is signed in')),
    )
  })

  // Each text is a whole document, sent as it stands; the `html` tag would escape its markup.
  app.get('/:page{\\w+_privacy_policy\\.html}', (c) =>
    c.html(
      inLanguage(
        text(
          '<!doctype html><meta charset="utf-8"><title>隐私政策</title><h1>隐私政策</h1><p>沙盒不收集任何信息。</p>',
          '<!doctype html><meta charset="utf-8"><title>Privacy</title><h1>Privacy</h1><p>The sandbox collects nothing.</p>',
        ),
        languageOf(c),
      ),
    ),
  )

  return app
}
