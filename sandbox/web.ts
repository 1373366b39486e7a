import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { originOf, type Env } from './request'
import type { World } from './world'

const titles: [start: string, title: string][] = [
  ['qeh/asset-detail', '设备/位置详情'],
  ['qeh/assetlist', '设备/资产列表'],
  ['tova-appraisal', '服务评价'],
  ['web/duty-roster', '值班表'],
]

/** The buttons of the sample application: each sends one message of an own name. */
const messagesOf = (session: ReturnType<World['session']>, files: string) => {
  const { tasks, workOrders, requests } = session?.data ?? {}
  const picture = (name: string) => `${files}/${name}`
  const sourceData = { createWoParam: { name: 'R&D #1' } }
  return {
    返回: { action: 'goBack' },
    打开任务: { action: 'toWoopDetail', params: { woopId: tasks?.[0]?.id } },
    查看任务: { action: 'toWoopDetail', params: { woopId: tasks?.[0]?.id, operable: false } },
    打开工作单: { action: 'toWoDetail', params: { woId: workOrders?.[0]?.id } },
    打开服务申请: { action: 'toSrDetail', params: { srId: requests?.[0]?.id } },
    创建服务申请: { action: 'toCreateSr', params: { sourceData } },
    创建工作单: { action: 'toCreateWo', params: { sourceData } },
    预览图片: {
      action: 'previewImage',
      params: { current: picture('alignment.svg'), urls: [picture('leak.svg'), picture('alignment.svg')] },
    },
    打开文档: { action: 'openDocument', params: { filePath: picture('pump-manual.pdf') } },
    令牌: { command: 'GET_TOKEN' },
    用户: { command: 'USER_INFO' },
    系统: { command: 'SYSTEM_INFO' },
    设备: { command: 'DEVICE' },
    扫码: { command: 'SCAN' },
    打开消息: { command: 'OPEN_PAGE', params: { url: '/pages/message-list/message-list' } },
    关闭页面: { command: 'CLOSE_CURRENT_PAGE_SYNC' },
    后退一页: { command: 'BACK_PAGE_SYNC', params: { delta: 1 } },
    重新开始: { command: 'RELAUNCH_SYNC', params: { url: '/pages/mine/mine' } },
  }
}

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
 * Stand-ins for the web applications that the app shows in a web view: they tell whom the token stands for and have a
 * button for everything that such a page may ask of the app. `foreignPort` is where the same pages have another origin.
 */
export const webApplications = (world: World, path: string, foreignPort: () => number | undefined) => {
  const app = new Hono<Env>()

  const page = (c: Context<Env>) => {
    const below = c.req.path.slice(path.length - '/ierp'.length + 1)
    const title = titles.find(([start]) => below.startsWith(start))?.[1] ?? below
    const token = c.req.query('accessToken') ?? ''
    const session = world.session(token, path)
    const messages = messagesOf(session, `${originOf(c)}${path}/attachment`)
    const foreign = new URL(c.req.path, originOf(c))
    foreign.port = String(foreignPort() ?? foreign.port)
    return c.html(
      html`<!doctype html>
        <html lang="zh">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <title>${title}</title>
          <style>
            body {
              margin: 24px;
              font: 16px sans-serif;
              overflow-wrap: anywhere;
            }
            button {
              min-height: 40px;
              margin: 4px 0;
            }
            aside {
              position: fixed;
              inset: 0 0 0 30%;
              padding: 24px;
              background: #eef2fb;
            }
          </style>
          <body>
            <h1>${title}</h1>
            <p>${session ? `${session.user.name.zh_CN}，${session.centre.name.zh_CN}` : '登录已失效'}</p>
            <p><output></output></p>
            ${Object.entries(messages).map(
              ([label, message]) => html`<button data-message="${JSON.stringify(message)}">${label}</button> `,
            )}
            <button data-drawer="open">打开侧栏</button>
            <aside hidden><button data-drawer="close">关闭侧栏</button></aside>
            <p><a href="${foreign.href}">外部来源的同一页面</a></p>
            <script src="/tova-app-bridge.js"></script>
            ${script}
          </body>
        </html>`,
    )
  }

  for (const root of ['qeh', 'tova-appraisal', 'web']) app.get(`/${root}/*`, page)

  app.get('/ierp/accessTokenLogin.do', (c) => {
    const known = world.session(c.req.query('access_token') ?? '', path)
    return c.html(`<!doctype html><meta charset="utf-8"><h1>${known ? '审批流程' : '登录已失效'}</h1>`)
  })

  app.get('/:page{\\w+_privacy_policy\\.html}', (c) =>
    c.html('<!doctype html><meta charset="utf-8"><title>隐私政策</title><h1>隐私政策</h1><p>沙盒不收集任何信息。</p>'),
  )

  return app
}
