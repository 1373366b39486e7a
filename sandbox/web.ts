import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { Env } from './request'
import type { World } from './world'

const titles: [start: string, title: string][] = [
  ['qeh/asset-detail', '设备/位置详情'],
  ['qeh/assetlist', '设备/资产列表'],
  ['tova-appraisal', '服务评价'],
  ['web/duty-roster', '值班表'],
]

/**
 * Stand-ins for the web applications that the app shows in a web view: they tell whom the token stands for
 * and post the messages with which such a page asks the app for something.
 */
export const webApplications = (world: World, path: string) => {
  const app = new Hono<Env>()

  const page = (c: Context<Env>) => {
    const below = c.req.path.slice(path.length - '/ierp'.length + 1)
    const title = titles.find(([start]) => below.startsWith(start))?.[1] ?? below
    const session = world.session(c.req.query('accessToken') ?? '', path)
    const messages = session && {
      返回: { action: 'goBack' },
      打开任务: { action: 'toWoopDetail', params: { woopId: session.data.tasks[0]!.id } },
      打开工作单: { action: 'toWoDetail', params: { woId: session.data.workOrders[0]!.id } },
      打开服务申请: { action: 'toSrDetail', params: { srId: session.data.requests[0]!.id } },
      打开侧栏: { action: 'drawerStatusChange', params: { visible: true } },
      关闭侧栏: { action: 'drawerStatusChange', params: { visible: false } },
    }
    return c.html(
      html`<!doctype html>
        <html lang="zh">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <title>${title}</title>
          <body style="font: 16px sans-serif; margin: 24px">
            <h1>${title}</h1>
            <p>${session ? `${session.user.name.zh_CN}，${session.centre.name.zh_CN}` : '登录已失效'}</p>
            ${Object.entries(messages ?? {}).map(
              ([label, message]) => html`<p><button data-message="${JSON.stringify(message)}">${label}</button></p>`,
            )}
            <script>
              document.addEventListener('click', ({ target }) => {
                const message = target.dataset.message
                if (message) parent.postMessage({ key: String(Date.now()), params: {}, ...JSON.parse(message) }, '*')
              })
            </script>
          </body>
        </html>`,
    )
  }

  for (const root of ['qeh', 'tova-appraisal', 'web']) app.get(`/${root}/*`, page)

  app.get('/:page{\\w+_privacy_policy\\.html}', (c) =>
    c.html('<!doctype html><meta charset="utf-8"><title>隐私政策</title><h1>隐私政策</h1><p>沙盒不收集任何信息。</p>'),
  )

  return app
}
