import { belongsTo, makesWorkOrders, type ConfiguredModule, type WorkOrderType } from '../home/create-menu'
import { hasRights, type RightsHolder } from '../rights'

/** A module of the app, as the user centre offers it. */
interface Module {
  /** What rights and configuration call it. */
  code: string
  /** A key of the label catalogue, or a text that is the same in every language. */
  label: string
  icon: string
  /** None for the assets, which are a web page of the server. */
  page?: PageAddress
  /** Only the sales edition has it. */
  sales?: true
}

const modules: readonly Module[] = [
  { code: 'SR', label: 'LBL_SR', icon: 'icon-alert-rhombus', page: '/pages/sr-list/view/sr-list' },
  { code: 'WO_MAINT', label: 'LBL_WO', icon: 'icon-clipboard-text', page: '/pages/task-list/view/task-list' },
  {
    code: 'WO_ASSEMBLE',
    label: 'LBL_INS_TASK_SINGLE',
    icon: 'icon-robot-industrial',
    page: '/pages/assemble-wo-list/assemble-wo-list',
  },
  { code: 'ASSET', label: 'LBL_ASSET_SINGLE', icon: 'icon-asset' },
  { code: 'INV_TRANSREQ', label: '借用管理', icon: 'icon-database-sync', page: '/pages/transfer/transfer-list' },
  {
    code: 'KB_ARTICAL',
    label: 'LBL_ARTICAL',
    icon: 'icon-folder-open',
    page: '/pages/kbartical-detail/kbartical-tree',
  },
  {
    code: 'LEADS',
    label: 'LBL_LEADS',
    icon: 'icon-card-account-details',
    page: '/pages/leads/lead-list',
    sales: true,
  },
  {
    code: 'OPPORTUNITY',
    label: 'LBL_OPPORTUNITY',
    icon: 'icon-handshake',
    page: '/pages/opportunities/opportunitie-list',
    sales: true,
  },
  {
    code: 'CONTACTS',
    label: 'LBL_CONTACTS',
    icon: 'icon-clipboard-account',
    page: '/pages/contacts/contact-list',
    sales: true,
  },
  { code: 'MARKETING', label: 'LBL_MARKETING', icon: 'icon-coffee', page: '/pages/actions/action-list', sales: true },
  { code: 'ACCOUNTS', label: 'LBL_ACCOUNTS', icon: 'icon-domain', page: '/pages/accounts/account-list', sales: true },
  {
    code: 'OFFLINE_MODE',
    label: '离线模式',
    icon: 'icon-cloud-download',
    page: '/pages/offline-mode/view/offline-download',
  },
]

export interface LauncherModule extends ConfiguredModule {
  /** The place among the tiles. */
  seq?: number
  /** Whether the company shows it here; `visible` must be set, too. */
  myVisable?: boolean
}

/** What the launcher reads of the user's record. */
export interface LauncherUser extends RightsHolder {
  configEntry?: readonly LauncherModule[] | null
  asset_icon?: string
}

export interface LauncherTile {
  code: string
  /** The company's name for the module; empty where the label's text serves. */
  name: string
  label: string
  icon: string
  page?: PageAddress
  /** The only work-order types that the page shall offer; all when empty. */
  defaultWoTypeIds: readonly WorkOrderType[]
}

/**
 * The modules that a user may open. The company's configuration chooses, names and orders them; without one the table
 * does.
 */
export const launcherTiles = (user: LauncherUser, salesEdition: boolean): LauncherTile[] => {
  const mayView = ({ code, sales }: Module) => (salesEdition || !sales) && hasRights(user, code, 'view')

  const tileOf = ({ code, label, icon, page }: Module): LauncherTile => ({
    code,
    name: '',
    label,
    icon: code === 'ASSET' ? user.asset_icon || icon : icon,
    page,
    defaultWoTypeIds: [],
  })

  if (!user.configEntry?.length) return modules.filter(mayView).map(tileOf)

  return user.configEntry
    .filter(({ myVisable, visible }) => myVisable && visible)
    .sort((one, other) => (one.seq ?? 0) - (other.seq ?? 0))
    .flatMap((entry) => {
      const module = modules.find((one) => belongsTo(one)(entry))
      if (!module || !mayView(module)) return []
      const { baseApp: code = '', appName: name = '', defWoType } = entry
      return [{ ...tileOf(module), code, name, defaultWoTypeIds: (makesWorkOrders(entry) && defWoType) || [] }]
    })
}
