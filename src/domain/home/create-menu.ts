import { hasRights, type RightsHolder } from '../rights'

/** A page that creates a record, offered by the tab bar's centre button. */
interface Creation {
  /** The module whose rights decide. */
  code: string
  label: string
  icon: string
  page: PageAddress
}

const creations: readonly Creation[] = [
  { code: 'SR', label: 'LBL_SR', icon: 'icon-alert-rhombus', page: '/pages/tova-create/view/create-sr' },
  { code: 'WO_MAINT', label: 'LBL_WO', icon: 'icon-clipboard-text', page: '/pages/tova-create/view/create-wo' },
  {
    code: 'WO_ASSEMBLE',
    label: 'LBL_INS_TASK_SINGLE',
    icon: 'icon-robot-industrial',
    page: '/pages/assemble-wo/view/create-assemble-wo',
  },
]

const salesCreations: readonly Creation[] = [
  { code: 'LEADS', label: 'LBL_LEADS', icon: 'icon-card-account-details', page: '/pages/leads/add-lead?pageFun=ADD' },
  {
    code: 'OPPORTUNITY',
    label: 'LBL_OPPORTUNITY',
    icon: 'icon-handshake',
    page: '/pages/opportunities/add-opportunitie?pageFun=ADD',
  },
  {
    code: 'CONTACTS',
    label: 'LBL_CONTACTS',
    icon: 'icon-clipboard-account',
    page: '/pages/contacts/add-contact?pageFun=ADD',
  },
  { code: 'MARKETING', label: 'LBL_MARKETING', icon: 'icon-coffee', page: '/pages/actions/add-action?pageFun=ADD' },
  { code: 'ACCOUNTS', label: 'LBL_ACCOUNTS', icon: 'icon-domain', page: '/pages/accounts/add-account?pageFun=ADD' },
]

export interface WorkOrderType {
  id: string
  name: string
}

/** A module as the company has configured it. */
export interface ConfiguredModule {
  appCode?: string
  baseApp?: string
  appName?: string
  visible?: boolean
  homeVisable?: boolean
  defWoType?: readonly WorkOrderType[] | null
  cosmosCode?: { number?: string } | null
}

/** What the menu reads of the user's record. */
export interface Creator extends RightsHolder {
  external?: boolean
  configEntry?: readonly ConfiguredModule[] | null
}

export interface CreateMenuEntry {
  code: string
  /** The company's name for the module; empty where the label's text serves. */
  name: string
  label: string
  icon: string
  page: PageAddress
  /** The only work-order types that the page shall offer; all when empty. */
  defaultWoTypeIds: readonly WorkOrderType[]
}

export const belongsTo =
  ({ code }: { code: string }) =>
  ({ appCode, baseApp }: ConfiguredModule) =>
    baseApp === code || appCode === code

export const makesWorkOrders = ({ appCode, cosmosCode }: ConfiguredModule) =>
  appCode === 'WO_MAINT' || cosmosCode?.number === 'tova_workorders'

const entryOf = ({ code, label, icon, page }: Creation, module: ConfiguredModule = {}): CreateMenuEntry => ({
  code: module.baseApp || code,
  name: module.appName ?? '',
  label,
  icon,
  page,
  defaultWoTypeIds: makesWorkOrders(module) ? (module.defWoType ?? []) : [],
})

/**
 * The entries of a user's create menu. The company's choice for the menu gives order and names; without such a choice
 * the order is the table's, and without any configuration the names are, too.
 */
export const createMenuEntries = (user: Creator, salesEdition: boolean): CreateMenuEntry[] => {
  const known = salesEdition ? [...creations, ...salesCreations] : creations
  // People from outside report faults whatever their rights.
  const offered = known.filter(
    ({ code }) => hasRights(user, code, 'add', 'view') || (code === 'SR' && user.external === true),
  )

  const modules = user.configEntry ?? []
  if (!modules.length) return offered.map((creation) => entryOf(creation))
  if (!modules.some(({ homeVisable }) => homeVisable)) {
    return offered.flatMap((creation) => {
      const module = modules.find(belongsTo(creation))
      return module ? [entryOf(creation, module)] : []
    })
  }
  return modules
    .filter(({ homeVisable, visible }) => homeVisable && visible)
    .flatMap((module) => {
      const creation = known.find((one) => belongsTo(one)(module))
      return creation && offered.includes(creation) ? [entryOf(creation, module)] : []
    })
}
