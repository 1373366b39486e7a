import { defineAsyncComponent, h, type FunctionalComponent } from 'vue'
import type {
  ChipSection,
  FilterDescription,
  ListOrder,
  PickLine,
} from '@/components/common/lists/filtered/description'
import { inLanguage, t } from '@/core/labels'
import { session } from '@/core/session'
import type { ConditionName } from '@/domain/lists/conditions'
import { choiceService } from '@/services/lists/choices'

/** What the lists of tasks, work orders and requests are ordered and narrowed by. */

export interface ColumnOrder extends ListOrder {
  orderBy: string
  sorter: 'asc' | 'desc'
}

export const orderBy = (label: string, column: string, sorter: ColumnOrder['sorter']): ColumnOrder => ({
  name: t(label),
  orderBy: column,
  sorter,
})

/** Latest first, then earliest first: the labels of the two differ by their endings. */
export const bothWays = (label: string, column: string) => [
  orderBy(`${label}_N2O`, column, 'desc'),
  orderBy(`${label}_O2N`, column, 'asc'),
]

/** By planned start, planned end and actual end, which each list calls by its own names. */
export const timeOrders = (start: string, end: string, actualEnd: string) => [
  ...bothWays('LBL_WO_ORD_PLAN_SD', start),
  ...bothWays('LBL_WO_ORD_PLAN_ED', end),
  ...bothWays('LBL_WO_ORD_ACTL_ED', actualEnd),
]

/** The order as the member `orders` of a query. */
export const sentOrder = ({ orderBy, sorter }: ColumnOrder) => ({ orderBy, sorter })

const typeOf = (label: string) => t(label) + inLanguage('', ' ') + t('LBL_TYPE_SINGLE')

// A picker's code comes when it is first opened.
const ClassPicker = defineAsyncComponent(() => import('./ClassFilterPicker.vue'))
const ActivityPicker = defineAsyncComponent(() => import('./ActivityFilterPicker.vue'))
const LocationPicker = defineAsyncComponent(() => import('./LocationFilterPicker.vue'))
const PeoplePicker = defineAsyncComponent(() => import('./PeopleFilterPicker.vue'))
const CentrePicker: FunctionalComponent = () => h(PeoplePicker, { centresOnly: true })

const line = (label: string, key: ConditionName, nameKey: ConditionName, picker: PickLine['picker']): PickLine => ({
  label,
  key,
  nameKey,
  picker,
})

const classLine = () => line(t('LBL_PRO_CLASSIFICATION'), 'classIds', 'className', ClassPicker)
const centreLine = (label: string, picker: PickLine['picker'] = PeoplePicker) =>
  line(t(label), 'workCenterId', 'workCenterName', picker)
const personLine = (label: string) => line(t(label), 'workCenterPeopleId', 'workCenterPeopleName', PeoplePicker)

const siteChips = (load: ChipSection['load']): ChipSection => ({
  key: 'siteIds',
  title: t('LBL_SITE'),
  alwaysTitled: true,
  load,
})

const priorityChips = (type: 'WO' | 'SR'): ChipSection => ({
  key: 'priorityIds',
  title: t('LBL_PRIORITY'),
  unfolded: true,
  load: async () => (await choiceService.getPriorityByType(type)).data,
})

/** The sites of the user's work centres, each once. */
export const userSiteIds = () => [
  ...new Set(session.user()?.workcenters.flatMap(({ sitp_id: id }) => (id ? [id] : []))),
]

interface WorkFilterSettings {
  /** The right by which sites are offered. */
  permType?: 'WO' | 'GLOBAL'
  /** The work-order types of the sites, whose ids come joined. */
  loadTypes?: (siteIds: string) => ReturnType<ChipSection['load']>
  /** The only types that the list is about. */
  presetTypes?: readonly string[]
  /** Its rows have a work centre, but no person. */
  centresOnly?: boolean
}

/** The filter of tasks and work orders. */
export const workFilter = ({
  permType = 'WO',
  loadTypes = async (siteIds) => (await choiceService.getListedWoTypes(siteIds)).data,
  presetTypes = [],
  centresOnly = false,
}: WorkFilterSettings = {}): FilterDescription => {
  const own = userSiteIds()
  return {
    chips: [
      siteChips(async () => (await choiceService.getSiteList(permType)).data?.filter(({ id }) => own.includes(id))),
      {
        key: 'typeIds',
        title: t('LBL_WO_TYPES'),
        quick: true,
        load: () => loadTypes(own.join(',')),
        preset: presetTypes.length ? { ids: presetTypes, lastOneText: '工单类型不能为空' } : undefined,
      },
      priorityChips('WO'),
    ],
    dates: '计划开始日期',
    picks: [
      classLine(),
      line(t('LBL_LOCATIONS'), 'locationId', 'locationName', LocationPicker),
      line(typeOf('LBL_STDACTIVITY'), 'actTypeIds', 'actTypeName', ActivityPicker),
      ...(centresOnly
        ? [centreLine('LBL_WORK_CENTER', CentrePicker)]
        : [centreLine('LBL_LABOR_TASK_OWNER_WC'), personLine('LBL_LABOR_TASK_OWNER')]),
    ],
    texts: [
      { key: 'woNumber', label: t('LBL_WO_NUMBER') },
      { key: 'woName', label: t('LBL_WO_NAME') },
    ],
  }
}

/** The filter of what tasks need of materials: the shorter form of that of tasks. */
export const demandFilter = (): FilterDescription => {
  const { chips, picks, texts } = workFilter({ centresOnly: true })
  return {
    chips: chips?.map((section) => ({ ...section, quick: false })),
    picks: picks?.filter(({ key }) => key !== 'locationId'),
    texts: texts?.filter(({ key }) => key === 'woNumber'),
    resetWaits: true,
  }
}

/** The filter of service requests. Somebody from outside gets only the sites that are open to him, and their types. */
export const requestFilter = (): FilterDescription => {
  const external = !!session.user()?.external

  const readSites = async () =>
    ((await choiceService.getSiteList('SR')).data ?? []).filter(({ enableExternal }) => !external || enableExternal)
  // Sites and types are asked for side by side, and share the answer that is on its way.
  let underWay: ReturnType<typeof readSites> | undefined
  const sites = () => (underWay ??= readSites().finally(() => (underWay = undefined)))

  const types = async () => {
    const siteIds = external ? (await sites()).map(({ id }) => id).join(',') : undefined
    return (await choiceService.getSrType(siteIds)).data
  }

  return {
    chips: [
      siteChips(sites),
      { key: 'typeIds', title: typeOf('LBL_SR'), quick: true, load: types },
      priorityChips('SR'),
    ],
    dates: '提报时间',
    picks: [classLine(), centreLine('LBL_WORK_CENTER'), personLine('LBL_AP_WORKCENTER_PEOPLE')],
    texts: [{ key: 'srNumber', label: t('LBL_SR_NUMBER') }],
  }
}
