import { Hono } from 'hono'
import { html } from 'hono/html'
import { accounts } from './accounts'
import type { Data } from './data'
import { centres } from './data/centres'
import { originOf, type Env } from './request'
import type { World } from './world'

const centre = centres[0]!

/** A link to every page that the host may open, about records that have much to show. */
const linksOf = ({
  tasks,
  workOrders,
  assets,
  requests,
  opportunities,
}: Data): Record<string, Record<string, string>> => {
  const task = tasks.find(({ name }) => name === '一号循环水泵轴承异响')!
  const order = workOrders.find(({ id }) => id === task.woId)!
  const request = requests.find(({ name }) => name === '二号空压机加装流量计')!
  const assetId = assets.find(({ number }) => number === 'A-1001')!.id
  return {
    '任务（宽屏）': { page: 'task-detail-wide', id: task.id },
    '任务（只读）': { page: 'task-detail', id: task.id, operable: 'false' },
    我的任务: { page: 'woop-list', routeSource: 'webview' },
    任务列表: { page: 'task-list' },
    工作单列表: { page: 'wo-list' },
    工作单: { page: 'wo-detail', id: task.woId },
    服务申请列表: { page: 'sr-list', hideBack: 'true' },
    服务申请: { page: 'sr-detail', id: request.id },
    新增工作单: { page: 'create-wo', assetId },
    新增服务申请: { page: 'create-sr', assetId },
    申请转工作单: { page: 'sr-to-wo', sourceId: request.id },
    新增维修方案: {
      page: 'create-scheme',
      woId: task.woId,
      woNumber: order.number,
      woopId: task.id,
      woopNumber: task.number,
    },
    装配工作单: { page: 'assemble' },
    线索: { page: 'lead-list' },
    商机列表: { page: 'opportunitie-list' },
    商机: { page: 'opportunitie-detail', id: opportunities[0]!.id },
    客户: { page: 'account-list' },
    联系人: { page: 'contact-list' },
    活动: { page: 'action-list' },
  }
}

/** All that a host has to do. */
const script = html`<script>
  const main = document.querySelector('main')
  const modal = document.querySelector('dialog')
  const say = (text) => (document.querySelector('output').textContent = text)
  const frameOf = (src) => Object.assign(document.createElement('iframe'), { src })
  let pageId

  localStorage.setItem('api-url', main.dataset.address)
  localStorage.setItem('current-access-token', main.dataset.token)

  const show = (query) => {
    pageId = 'page-' + Date.now()
    localStorage.setItem('kingdee-page-id', pageId)
    main.replaceChildren(frameOf('/?' + query))
    say('/?' + query)
  }

  addEventListener('message', ({ source, data }) => {
    if (source !== main.firstChild?.contentWindow) return
    const closes = data?.content?.methodName === 'closeWindow' && data.pageId === pageId
    if (!closes && data?.action !== 'goBack') return
    main.replaceChildren()
    say(closes ? 'closeWindow' : 'goBack')
  })

  window.forceRefreshPageData = () => say('forceRefreshPageData')
  window.openExtWebviewModal = (address, title) => {
    modal.querySelector('b').textContent = title
    modal.querySelector('div').replaceChildren(frameOf(address))
    modal.showModal()
  }

  document.addEventListener('click', ({ target }) => target.dataset.link && show(target.dataset.link))
  const asked = new URLSearchParams(location.search).get('open')
  if (asked) show(asked)
</script>`

const style = html`<style>
  body {
    display: flex;
    flex-direction: column;
    height: 100vh;
    margin: 0;
    font: 13px sans-serif;
  }
  header {
    padding: 6px 12px;
    color: #fff;
    background: #2b3446;
    line-height: 26px;
  }
  header a {
    margin-left: 8px;
    color: #b8ccff;
  }
  output {
    margin-left: 24px;
    opacity: 0.7;
  }
  header p {
    margin: 0;
    overflow: hidden;
    white-space: nowrap;
  }
  main {
    flex: 1;
    min-height: 0;
  }
  iframe {
    display: block;
    width: 100%;
    height: 100%;
    border: 0;
  }
  dialog div {
    width: 60vw;
    height: 50vh;
  }
</style>`

/** Stands in for the host's web client: `as` is signed in, and `open` is the query of a link to follow at once. */
export const hostClient = (world: World) => {
  const app = new Hono<Env>()

  app.get('/host/', (c) => {
    const account = world.accountOf(c.req.query('as') ?? 'tech')
    const token = account ? world.signIn(account, centre, c.req.query('language') ?? '') : ''
    return c.html(
      html`<!doctype html>
        <html lang="zh">
          <meta charset="utf-8" />
          <title>宿主系统（沙盒）</title>
          ${style}
          <body>
            <header>
              <p>
                <b>宿主系统：${account?.user ?? '未登录'}</b>
                ${accounts.map(({ user }) => html`<a href="?as=${user}">${user}</a>`)}<output></output>
              </p>
              ${Object.entries(linksOf(world.dataOf(centre))).map(
                ([name, query]) => html`<button data-link="${String(new URLSearchParams(query))}">${name}</button> `,
              )}
            </header>
            <main data-address="${originOf(c)}${centre.path}" data-token="${token}"></main>
            <dialog>
              <form method="dialog"><b></b> <button>关闭</button></form>
              <div></div>
            </dialog>
            ${script}
          </body>
        </html>`,
    )
  })

  for (const path of new Set(centres.map((each) => each.path))) {
    app.get(`${path}/index.html`, (c) =>
      c.html(
        html`<!doctype html><meta charset="utf-8" />
          <h1>宿主系统的表单</h1>
          <p>${c.req.query('formId')}</p>`,
      ),
    )
  }

  return app
}
