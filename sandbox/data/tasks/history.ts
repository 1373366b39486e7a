/*
 * Builds the past of the seeded tasks: log entries that retrace how a task reached its status,
 * links from records to those they came from, and one standby asset. `seedTaskHistory` derives the
 * log from the status and actual times of the tasks, so orders, tasks and the other records must
 * be complete before it runs. It also writes extra members into some of those orders and tasks in
 * place, so the caller's own objects change.
 */
import type { Company } from '..'
import type { TaskStatus } from '../statuses'
import { text } from '../texts'
import { id, type Calendar } from '../values'
import type { Task } from './work'

export interface WorkLog {
  id: string
  taskId: string
  time: string
  personId: string
  /** Label keys stand between "&" signs. */
  text: string
  description: string
  from: TaskStatus
  to: TaskStatus
  manual: boolean
  abnormalRptId: string
  /** The approval in the host that it began. */
  processId: string
}

/** Where a work order or a request came from. */
export interface Origin {
  kind: 'WO' | 'SR'
  recordId: string
  sourceKind: 'WO' | 'SR'
  sourceId: string
}

/** An asset that stands by for that of a work order. */
export interface BackupSwitch {
  id: string
  woId: string
  taskId: string
  downAssetId: string
  upAssetId: string
  status: 'READY' | 'PROCESSED' | 'RESTORE'
}

/** The statuses by which a task has come from its draft to where it stands. */
const roads: Partial<Record<TaskStatus, TaskStatus[]>> = {
  DRAFT: [],
  SUBMITTED: ['SUBMITTED'],
  REJECTED: ['SUBMITTED', 'REJECTED'],
  APPROVED: ['APPROVED'],
  PRECLOSED: ['APPROVED', 'INPRG', 'COMPLETED', 'PRECLOSED'],
  CLOSED: ['APPROVED', 'INPRG', 'COMPLETED', 'CLOSED'],
  REWORK: ['APPROVED', 'INPRG', 'COMPLETED', 'REWORK'],
}

/**
 * A status without a fixed road gets one from whether work has begun. The set drops a repeat: a
 * begun INPRG task gives APPROVED, INPRG rather than INPRG twice, while a WSCH task with no start
 * gives APPROVED, WSCH.
 */
const roadOf = ({ status, actualStart }: Task): TaskStatus[] =>
  roads[status] ?? [...new Set<TaskStatus>(actualStart ? ['APPROVED', 'INPRG', status] : ['APPROVED', status])]

export const statusText = (status: TaskStatus) => `&LBL_WORKLOG_CHANGED_STATUS_TO&&LBL_WO_${status}&`

/** What has happened to the tasks so far, and how their orders hang together. */
export const seedTaskHistory = (
  { tasks, workOrders, members, requests, assets, customers }: Company,
  { past }: Calendar,
) => {
  const workLogs: WorkLog[] = []
  for (const task of tasks) {
    const order = workOrders.find((each) => each.id === task.woId)!
    // When no member matches, as for a task that nobody has, the reporter stands in.
    const worker = members.find((member) => member.id === task.memberId)?.personId ?? order.reporterId
    roadOf(task).forEach((to, n, road) => {
      // INPRG takes the start; later steps take the finish, or the start if there is no finish, as
      // for REWORK. The first step, n = 0, gets the order's creation time and reporter instead,
      // and so does the time of a later step when both are empty.
      const worked = to === 'INPRG' ? task.actualStart : task.actualFinish || task.actualStart
      workLogs.push({
        id: id('workLogs', workLogs.length + 1),
        taskId: task.id,
        time: (n > 0 && worked) || order.createdAt,
        personId: n ? worker : order.reporterId,
        text: to === 'SUBMITTED' ? '&LBL_WORKLOG_ENTER_WORKFLOW&' : statusText(to),
        description: '',
        from: road[n - 1] ?? 'DRAFT',
        to,
        manual: false,
        abnormalRptId: '0',
        processId: to === 'SUBMITTED' ? order.id : '',
      })
    })
  }

  // These look up by Chinese name, and a name that is gone fails at the first property read.
  // `task` returns the first task of the order.
  const order = (name: string) => workOrders.find((each) => each.name === name)!
  const task = (name: string) => tasks.find(({ woId }) => woId === order(name).id)!
  const request = (name: string) => requests.find((each) => each.name === name)!.id
  const pump = order('一号循环水泵轴承异响')
  const lathe = order('数控车床更换主轴轴承')

  // Spreading the old `more` first keeps what is already there; the members written after it win.
  pump.more = { ...pump.more, failureTime: past(0, '06:05'), tova_ext_meter: '18250' }
  const bearing = task(lathe.name)
  bearing.more = { ...bearing.more, sourceType: 'WOOP', sourceId: task('数控车床异常振动').id }
  const ventilation = order('新风机组安装')
  ventilation.customerId = customers[0]!.id
  ventilation.more = {
    ...ventilation.more,
    mapLocation: {
      country: text('中国', 'PR China'),
      province: text('江苏省', 'Jiangsu'),
      city: text('苏州市', 'Suzhou'),
      addressName: text('澄川路 18 号', '18 Clearbrook Road'),
      addressDesc: text('办公楼屋面', 'Roof of the office building'),
      mapLat: '31.3172',
      mapLng: '120.6853',
    },
  }

  // Each entry leads from a record back to its source. They chain: a request led to the pump
  // order, that to the pipework order, and that to the noise request.
  const origins: Origin[] = [
    { kind: 'WO', recordId: pump.id, sourceKind: 'SR', sourceId: request('水泵房漏水') },
    { kind: 'WO', recordId: order('空压站管路改造').id, sourceKind: 'WO', sourceId: pump.id },
    { kind: 'WO', recordId: order('二号循环水泵对中').id, sourceKind: 'WO', sourceId: pump.id },
    { kind: 'WO', recordId: lathe.id, sourceKind: 'WO', sourceId: order('数控车床异常振动').id },
    { kind: 'SR', recordId: request('空压机房噪声投诉'), sourceKind: 'WO', sourceId: order('空压站管路改造').id },
    { kind: 'WO', recordId: order('增设检修平台').id, sourceKind: 'SR', sourceId: request('回火炉温度记录缺失') },
  ]

  const backupSwitches: BackupSwitch[] = [
    {
      id: id('backupSwitches', 1),
      woId: pump.id,
      taskId: task(pump.name).id,
      downAssetId: pump.assetId,
      upAssetId: assets.find(({ number }) => number === 'A-2004')!.id,
      status: 'READY',
    },
  ]

  return { workLogs, origins, backupSwitches }
}
