import {
  alertLine,
  assemblyLine,
  orderLine,
  requestLine,
  taskLine,
  taskOrderLine,
} from '@/components/common/lines/record-lines'
import type { TaskLineProps } from '@/components/common/lines/TovaTaskLine.vue'
import type { PagedData } from '@/core/envelope'
import type { CardCode } from '@/domain/home/home-cards'
import type { TaskRow } from '@/services/home/home'
import { classificationListService as lists } from '@/services/lists/classification'
import { openAlert, openAppraisal, openAssembly, openSr, openTask, openWo } from '@/store/open-record'

/** A kind of work that waits for the user: how it is counted, listed and opened. */
export interface WorkCard<Row = object> {
  code: CardCode
  /** Keys of the label catalogue, or texts that are the same in every language; they are read one after the other. */
  title: readonly string[]
  /** Over the records, where that differs. */
  listTitle?: string
  icon: string
  /** The member of the server's counts. */
  count: string
  /** `people`: the user's places in work centres, joined by ",". */
  load(page: number, size: number, people: string): Promise<{ data: PagedData<Row> | null }>
  /** Its total alone tells whether more rows follow; elsewhere a short page is the last. */
  totalDecides?: boolean
  /** The member that tells its rows apart; "id" without it. */
  rowKey?: string
  /** Its rows carry no tags. */
  untagged?: boolean
  line(row: Row): TaskLineProps
  /** Lines of text that a record mostly takes, where these are not five. */
  lines?: number
  open(row: Row): unknown
  /** The page with all of its records. */
  page: PageAddress
}

const pages = '/pages/classification-task-list/view/classification'

const tasks = {
  rowKey: 'woopId',
  line: taskLine,
  open: (row: TaskRow) => openTask(row),
  page: `${pages}-task-list`,
} as const
const requests = {
  rowKey: 'srId',
  untagged: true,
  line: requestLine,
  lines: 4,
  open: ({ srId }: { srId: string }) => openSr(srId),
  page: `${pages}-sr-list`,
} as const

export const workCards: readonly WorkCard[] = [
  {
    ...tasks,
    code: 'BEEXECUTING',
    title: ['LBL_HOME_WIP'],
    icon: 'icon-play',
    count: 'woopGoingNum',
    load: (page, size) => lists.getWoopGoingList(page, size),
    line: (row: TaskRow) => (row.assembleFlag ? assemblyLine(row) : taskLine(row)),
    open: (row: TaskRow) => (row.assembleFlag ? openAssembly(row.woId) : openTask(row)),
  },
  {
    ...tasks,
    code: 'WAITRECEIVE',
    title: ['LBL_TASK_TO_BE_TAKEN'],
    icon: 'icon-tray-arrow-down',
    count: 'selfNum',
    load: (page, size) => lists.getWoopBeacceptedList(page, size),
  },
  {
    ...tasks,
    code: 'WAITCOORDINATE',
    title: ['LBL_TASK_TO_BE_REARRANGED'],
    icon: 'icon-human-greeting',
    count: 'woopWrdNum',
    load: (page, size) => lists.getWoopNeedAssignList(page, size),
  },
  {
    ...requests,
    code: 'WAITPENDING',
    title: ['LBL_REQUEST_OPEN'],
    icon: 'icon-clipboard-arrow-right',
    count: 'srSpendingNum',
    load: (page, size) => lists.getSrPendingStatusList(page, size),
  },
  {
    code: 'WAITCONFIRM',
    title: ['LBL_TASK_TO_BE_CLOSED'],
    icon: 'icon-check-underline-circle',
    count: 'waitCloseNum',
    load: lists.getWaitCloseWoList,
    totalDecides: true,
    rowKey: 'woId',
    line: orderLine,
    lines: 4,
    open: openWo,
    page: `${pages}-wo-list`,
  },
  {
    ...tasks,
    code: 'WAITDISTRIBUTED',
    title: ['LBL_TASK_WAIT_ASSIGNMENT'],
    icon: 'icon-account-arrow-up',
    count: 'manualNum',
    load: (page, size) => lists.getWoopDispatchingList(page, size),
  },
  {
    ...tasks,
    code: 'MYWO',
    title: ['LBL_HOME_MY_SUMBITTED', 'LBL_WO'],
    icon: 'icon-arrow-right',
    count: 'woopReportNum',
    load: (page, size) => lists.getWoopReportListApi(page, size),
  },
  {
    ...requests,
    code: 'MYSR',
    title: ['LBL_HOME_MY_SUMBITTED', 'LBL_SR'],
    icon: 'icon-alert-rhombus',
    count: 'srByCurrentNum',
    load: (page, size) => lists.getSrByCurrentUserList(page, size),
  },
  {
    ...tasks,
    code: 'WAITACCEPTANCE',
    title: ['待验收确认的事项'],
    icon: 'icon-clipboard-check',
    count: 'draftTaskNum',
    load: (page, size) => lists.getWaitAcceptanceWoList(page, size),
    totalDecides: true,
    open: ({ appraisalResultsId, woId, woopId, assetId }: TaskRow) =>
      openAppraisal({ appraisalResultsId, woId, woopId, assetId }),
  },
  {
    code: 'WAITASSIGNWO',
    title: ['待下发事项'],
    listTitle: '待下发任务',
    icon: 'icon-account-arrow-left',
    count: 'multiTaskNum',
    load: (page, size) => lists.getMultiWoopList(page, size),
    totalDecides: true,
    rowKey: 'woId',
    line: taskOrderLine,
    open: ({ woId }: TaskRow) => openWo({ woId }),
    page: `${pages}-wo-list`,
  },
  {
    code: 'ASSETALERT',
    title: ['设备/资产监控异常'],
    icon: 'icon-alert-octagram',
    count: 'assetAlertNum',
    load: (page, size) => lists.getAssetAlertListPage({ page, size }),
    totalDecides: true,
    untagged: true,
    line: alertLine,
    lines: 4,
    open: ({ id }: { id: string }) => openAlert(id),
    page: `${pages}-asset-alert-list`,
  },
  {
    ...tasks,
    code: 'PARTICIPANTS',
    title: ['我参与的工单'],
    icon: 'icon-account-clock',
    count: 'woopParticipantsNum',
    load: (page, size) => lists.getWoopParticipantsPageApi(page, size),
  },
]
