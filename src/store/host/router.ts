import { isPC, sourcePage, wideMode } from '@/core/app'
import { hostLogin, hostPageId, joinHost } from '@/core/host-frame'
import { followUserLocale } from '@/core/locale-switch'
import { session } from '@/core/session'
import { conversionSource, given, orderSource, requestSource, type Link } from '@/domain/host/link'
import { preparePage, relaunch } from '@/runtime/pages'
import { getAssetDetailOne } from '@/services/objects/assets'
import { srDetailService } from '@/services/requests/sr-detail'
import { getNecessaryData, renameTabs } from '../account/login-data'
import { handOverTask, readDraft } from '../open-record'
import { useSrDetailStore } from '../requests/sr-detail'
import { useWoDetailStore } from '../tasks/wo-detail'

/** Where a link leads. */
interface Target {
  path: PageAddress
  /** Writes what the page looks for in a store, asks the server what the link only names, and answers the query. */
  prepare?: (link: Link) => object | Promise<object>
}

/** A record's id comes as `id`, or under the name that its page gives it. */
const idOf = (link: Link, key: string) => link('id') ?? link(key) ?? ''

const task = (link: Link, operable: boolean) => {
  const woopId = idOf(link, 'woopId')
  handOverTask(woopId, { operable })
  return { woopId, ...given(link, 'canGoBack') }
}

const assetOf = async (link: Link) => {
  const id = link('assetId')
  return id ? (await getAssetDetailOne({ id })).data : undefined
}

const orderForm = async (link: Link) => {
  const woopId = link('woopId')
  const stored = woopId && (await readDraft(woopId))
  // A new form in its place would make a second order.
  if (woopId && !stored) throw new Error('The link names a task that is not there')
  return { ...given(link, 'isPC'), sourceData: stored || orderSource(link, await assetOf(link)) }
}

const requestForm = async (link: Link) => ({
  ...given(link, 'isPC route'),
  sourceData: { ...requestSource(link, await assetOf(link)), pageId: hostPageId() },
})

const conversionForm = async (link: Link) => {
  const sourceId = link('sourceId')
  const sourceMalfunction = (sourceId && (await srDetailService.getMalfunction(sourceId)).data) || []
  return { ...given(link, 'isPC'), sourceData: { ...conversionSource(link), sourceMalfunction, pageId: hostPageId() } }
}

/** The links, by the value of `page`. docs/topics/host.md tells them to integrators. */
const targets: Record<string, Target> = {
  'task-detail-wide': {
    path: '/pages/task-detail/view/task-detail-wide',
    prepare(link) {
      wideMode.value = true
      return task(link, true)
    },
  },
  'task-detail': {
    path: '/pages/task-detail/view/task-detail',
    prepare: (link) => task(link, link('operable') !== 'false'),
  },
  'woop-list': { path: '/pages/woop-list/view/woop-list' },
  'task-list': { path: '/pages/task-list/view/task-list' },
  'wo-list': { path: '/pages/wo-list/wo-list' },
  'wo-detail': {
    path: '/pages/wo-detail/view/wo-detail',
    prepare(link) {
      const woId = idOf(link, 'woId')
      useWoDetailStore().UPDATE_WO_ID(woId)
      return { woId }
    },
  },
  'sr-list': { path: '/pages/sr-list/view/sr-list', prepare: (link) => given(link, 'hideBack') },
  'sr-detail': {
    path: '/pages/sr-detail/view/sr-detail',
    prepare(link) {
      const srId = idOf(link, 'srId')
      useSrDetailStore().UPDATE_SR_ID(srId)
      return { srId, pageId: hostPageId(), ...given(link, 'route hideExit') }
    },
  },
  'create-wo': { path: '/pages/tova-create/view/create-wo', prepare: orderForm },
  'create-sr': { path: '/pages/tova-create/view/create-sr', prepare: requestForm },
  'sr-to-wo': { path: '/pages/tova-create/view/sr-create-wo', prepare: conversionForm },
  'create-scheme': {
    path: '/pages/maint-scheme/view/create-scheme',
    prepare: (link) => ({ sourceData: link('sourceData') ?? given(link, 'woId woNumber woopId woopNumber') }),
  },
  assemble: { path: '/pages/assemble-wo-list/assemble-wo-list' },
  'lead-list': { path: '/pages/leads/lead-list' },
  'opportunitie-list': { path: '/pages/opportunities/opportunitie-list' },
  'account-list': { path: '/pages/accounts/account-list' },
  'contact-list': { path: '/pages/contacts/contact-list' },
  'action-list': { path: '/pages/actions/action-list' },
  'opportunitie-detail': {
    path: '/pages/opportunities/opportunitie-detail',
    prepare: (link) => ({ opportId: idOf(link, 'opportId'), hideHead: 'true' }),
  },
}

const targetOf = (link: Link) => {
  const name = link('route') === 'task-detail-wide' ? 'task-detail-wide' : (link('page') ?? '')
  return Object.hasOwn(targets, name) ? targets[name] : undefined
}

/**
 * Signs in as the host's user and opens the page that the link names, alone in the stack. Without such a page or such a
 * user the login page opens. Answers whether a page has come; rejects when the server fails.
 */
export const toTargetPage = async (link: Link) => {
  const [target, login] = [targetOf(link), hostLogin()]
  if (!target || !login) return (await relaunch('/pages/tova-login/view/tova-login')).arrived

  joinHost(link('pageId'))
  isPC.value = true
  sourcePage.value = link('sourcePage') ?? ''
  session.useServer(login.address)
  void session.startToken(login.token)

  preparePage(target.path)
  await getNecessaryData()
  if (await followUserLocale(session.user()?.userLang)) await renameTabs()
  const query = { ...(await target.prepare?.(link)), ...given(link, 'routeSource') }
  return (await relaunch(target.path, query)).arrived
}
