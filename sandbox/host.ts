/*
 * Serves a small Hono app whose page plays the host around the application: a header with account
 * links and one button per destination, a main element for the application's iframe, and a dialog
 * for further pages. Each request signs the asked account in and writes its token and the API
 * address into data attributes of the main element. The inline script copies both to localStorage
 * before it loads a query into an iframe, on a click or for an `open` parameter. Messages from
 * that iframe empty the main element again. Further routes answer form pages under the centres'
 * paths.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import { accounts } from './accounts'
import type { Data } from './data'
import { centres } from './data/centres'
import { inLanguage, text } from './data/texts'
import { languageOf, originOf, type Env } from './request'
import { standIn } from './web'
import type { World } from './world'

/**
 * Sign-in, data and API address of the page all belong to this one centre, so the list of centres
 * must not be empty.
 */
const centre = centres[0]!

/** A link to every page that the host may open, about records that have much to show. */
const linksOf = ({
  tasks,
  workOrders,
  assets,
  requests,
  opportunities,
}: Data): Record<string, Record<string, string>> => {
  // The sample records are found by their exact name or number. Renaming one in the data makes its
  // lookup give undefined, and the page then fails while the links are built.
  const task = tasks.find(({ name }) => name === '一号循环水泵轴承异响')!
  const order = workOrders.find(({ id }) => id === task.woId)!
  const request = requests.find(({ name }) => name === '二号空压机加装流量计')!
  const assetId = assets.find(({ number }) => number === 'A-1001')!.id
  // The keys are texts in both languages, and the page picks one with `inLanguage`. The values
  // pass through URLSearchParams, so they hold strings only, flags included: the read-only task
  // becomes `page=task-detail&id=…&operable=false`. Two equal keys would leave a single button.
  return {
    [text('任务（宽屏）', 'Task (wide)')]: { page: 'task-detail-wide', id: task.id },
    [text('任务（只读）', 'Task (read only)')]: { page: 'task-detail', id: task.id, operable: 'false' },
    [text('我的任务', 'My tasks')]: { page: 'woop-list', routeSource: 'webview' },
    [text('任务列表', 'Tasks')]: { page: 'task-list' },
    [text('工作单列表', 'Work orders')]: { page: 'wo-list' },
    [text('工作单', 'Work order')]: { page: 'wo-detail', id: task.woId },
    [text('服务申请列表', 'Requests')]: { page: 'sr-list', hideBack: 'true' },
    [text('服务申请', 'Request')]: { page: 'sr-detail', id: request.id },
    [text('新增工作单', 'New work order')]: { page: 'create-wo', assetId },
    [text('新增服务申请', 'New request')]: { page: 'create-sr', assetId },
    [text('申请转工作单', 'Request to work order')]: { page: 'sr-to-wo', sourceId: request.id },
    [text('新增维修方案', 'New solution')]: {
      page: 'create-scheme',
      woId: task.woId,
      woNumber: order.number,
      woopId: task.id,
      woopNumber: task.number,
    },
    [text('装配工作单', 'Installation orders')]: { page: 'assemble' },
    [text('线索', 'Leads')]: { page: 'lead-list' },
    [text('商机列表', 'Opportunities')]: { page: 'opportunitie-list' },
    [text('商机', 'Opportunity')]: { page: 'opportunitie-detail', id: opportunities[0]!.id },
    [text('客户', 'Accounts')]: { page: 'account-list' },
    [text('联系人', 'Contacts')]: { page: 'contact-list' },
    [text('活动', 'Activities')]: { page: 'action-list' },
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

/**
 * The body is a column as high as the window: the header takes what it needs and main gets the
 * rest, which the iframe fills. The header paragraph stays on one line and cuts off its overflow,
 * so a long address in the output does not push the iframe down.
 */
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
    // Without `as` the account is `tech`. If no account is found the page still comes up, with an
    // empty token and the notice that nobody is signed in.
    const account = world.accountOf(c.req.query('as') ?? 'tech')
    const language = languageOf(c)
    // Every load of the page signs in anew, in the language of this request, and the script then
    // overwrites the token stored before.
    const token = account ? world.signIn(account, centre, language) : ''
    const say = (zh: string, en: string) => inLanguage(text(zh, en), language)
    // The `html` tag escapes plain strings and leaves nested `html` results as they are, which is
    // why style and script can be inserted like this. The script has to stay behind main, dialog
    // and output, because it looks them up as soon as it runs.
    return c.html(
      html`<!doctype html>
        <html lang="${language.slice(0, 2)}">
          <meta charset="utf-8" />
          <link rel="icon" href="/static/icon.svg" />
          <title>${say('宿主系统（沙盒）', 'The host (sandbox)')}</title>
          ${style}
          <body>
            <header>
              <p>
                <b>${say('宿主系统：', 'The host: ')}${account?.user ?? say('未登录', 'nobody is signed in')}</b>
                ${accounts.map(({ user }) => html`<a href="?as=${user}&language=${language}">${user}</a>`)}<output
                ></output>
              </p>
              ${Object.entries(linksOf(world.dataOf(centre))).map(
                ([name, query]) =>
                  html`<button data-link="${String(new URLSearchParams(query))}">
                    ${inLanguage(name, language)}
                  </button> `,
              )}
            </header>
            <main data-address="${originOf(c)}${centre.path}" data-token="${token}"></main>
            <dialog>
              <form method="dialog"><b></b> <button>${say('关闭', 'Close')}</button></form>
              <div></div>
            </dialog>
            ${script}
          </body>
        </html>`,
    )
  })

  // Centres may share a path, so the Set registers one route for each distinct path. The page
  // shows the `formId` of its address, or an empty paragraph without one.
  for (const path of new Set(centres.map((each) => each.path))) {
    app.get(`${path}/index.html`, (c) =>
      c.html(
        standIn(languageOf(c), text('宿主系统的表单', 'A form of the host'), html`<p>${c.req.query('formId')}</p>`),
      ),
    )
  }

  return app
}
