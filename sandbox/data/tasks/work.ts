/*
 * Turns a compact table of seeds into work orders, their tasks and the time commitments on them.
 * `seedWork` resolves the short keys in the table against people, members, work centres, types and
 * assets, which must exist first. Tasks are built before their order, because the order takes its
 * planned span, work centre and status from them, the last through `orderStatusOf`. Days are
 * offsets that the calendar passed in turns into times. Ids follow from the position in the table,
 * so its order matters.
 */
import type { Asset } from '../objects/places'
import type { Member, Person } from '../people/people'
import type { WorkCentre } from '../people/work-centres'
import { endedStatuses, type TaskStatus } from '../statuses'
import { text } from '../texts'
import { clock, id, type Calendar } from '../values'
import type { WorkOrderType } from './work-order-types'

export interface WorkOrder {
  id: string
  number: string
  name: string
  description: string
  typeId: string
  priorityId: string
  classId: string
  activityId: string
  projectTaskId: string
  siteId: string
  locationId: string
  /**
   * "0" for an order on a place alone; class, site and location are still copied from the asset
   * that the seed names.
   */
  assetId: string
  status: TaskStatus
  reporterId: string
  createdAt: string
  /** The work centre that answers for the whole order, and its person. */
  workCentreId: string
  memberId: string
  plannedStart: string
  plannedFinish: string
  /** When the work may begin: at once, at its planned time, or once a time is planned. */
  scheduling: 'ASAP' | 'RELEASED' | 'FIXED' | 'PENDING'
  needShut: boolean
  /**
   * Seeded only when the order needs a shutdown and its first task is INPRG; otherwise "".
   */
  downtimeStart: string
  downtimeFinish: string
  materialStatus: '' | 'ISAPPLIED' | 'COMPLETED'
  /** The appraisal that the reporter still owes; "0" for none. */
  appraisalId: string
  /** An installation order, built from a list of parts. */
  assembly: boolean
  customerId?: string
  /** Further members of its tasks' records, under the names in which the app reads them. */
  more?: Record<string, unknown>
}

export interface Task {
  id: string
  /**
   * Counts in tens within its order: "10", "20", "30".
   */
  number: string
  woId: string
  name: string
  status: TaskStatus
  workCentreId: string
  /** "0" while nobody has the task. */
  memberId: string
  /**
   * Ids of members, not of persons, looked up in the task's own work centre.
   */
  participants: string[]
  /** How it finds its person: someone takes it, or a planner gives it out. */
  assignMethod: 'SELF' | 'MANUAL'
  plannedStart: string
  plannedFinish: string
  /**
   * "" until work has begun; `orderStatusOf` tells by this whether an open order is in progress.
   */
  actualStart: string
  actualFinish: string
  /** Further members of its record, under the names in which the app reads them. */
  more?: Record<string, unknown>
}

/**
 * A promise to finish a work order by a target time. At seeding, `actualFinishTime` is filled for
 * SUCCESS alone.
 */
export interface Commitment {
  id: string
  originWoId: string
  ruleName: string
  status: 'NOT_START' | 'START' | 'SUCCESS' | 'FAIL' | 'DONE' | 'CANCEL'
  startTime: string
  targetFinishTime: string
  actualFinishTime: string
}

interface TaskMore {
  name?: string
  /** Who helps. */
  with?: string[]
  give?: 'MANUAL'
}

/** Where the task is done, by whom (account or number), on which day counted from today, between which hours. */
type TaskSeed = [status: TaskStatus, at: string, who: string, day: number, hours?: string, more?: TaskMore]

/**
 * Members of the order that a seed may set under the same name and type; `seedWork` has a default
 * for each.
 */
type Given = 'description' | 'scheduling' | 'materialStatus' | 'needShut' | 'assembly'

interface OrderMore extends Partial<Pick<WorkOrder, Given>> {
  priority?: 1 | 2 | 3 | 4
  /**
   * Who reported it, by account or number; E0007 when left out.
   */
  by?: string
  /**
   * Creates a commitment with this status; without it the order has none.
   */
  sla?: Commitment['status']
  project?: number
  appraisal?: boolean
  /** The order names the place where the asset stands, but no asset. */
  placeOnly?: boolean
}

type Kind = 'REPAIR' | 'MAINT' | 'INSPECT' | 'INSTALL'

/**
 * Give at least one task: `seedWork` reads the day, status and work centre of the first.
 */
type OrderSeed = [zh: string, en: string, type: Kind, asset: string, more: OrderMore, ...tasks: TaskSeed[]]

/**
 * The position sets the order's id, number and activity, and task ids count all tasks before it.
 * An entry put in the middle shifts those of the entries after it, so new ones belong at the end.
 * Other seeds find orders by their Chinese name and take the first match, so names must stay
 * unique and unchanged. An empty string in the hours place just makes room for the options after
 * it.
 */
const orders: OrderSeed[] = [
  [
    '一号循环水泵轴承异响',
    'Noisy bearing in circulation pump 1',
    'REPAIR',
    'A-2003',
    { priority: 1, sla: 'START', needShut: true, materialStatus: 'ISAPPLIED' },
    ['INPRG', 'WC-ME', 'tech', 0, '08:30-17:30'],
  ],
  [
    '二号螺杆空压机月度保养',
    'Monthly service of screw compressor 2',
    'MAINT',
    'A-2002',
    { scheduling: 'RELEASED' },
    ['DEPART', 'WC-ME', 'tech', 0, '13:30-16:00'],
  ],
  [
    '水泵房日常巡检',
    'Daily round of the pump room',
    'INSPECT',
    'A-2004',
    { priority: 4 },
    ['APPROVED', 'WC-ME', 'tech', 0, '16:00-17:00'],
  ],
  [
    '冲压线点检',
    'Press line inspection',
    'INSPECT',
    'A-1001',
    { priority: 4 },
    ['APPROVED', 'WC-ME', 'tech', 0, '17:00-18:00'],
  ],
  [
    '皮带输送机跑偏调整',
    'Belt conveyor runs off track',
    'REPAIR',
    'A-1005',
    { priority: 2, sla: 'FAIL' },
    ['APPROVED', 'WC-ME', 'tech', -2, '09:00-12:00'],
  ],
  [
    '加工中心主轴漏油',
    'Machining centre spindle leaks oil',
    'REPAIR',
    'A-4001',
    { priority: 2 },
    ['REWORK', 'WC-P2', 'tech', -1, '09:00-17:00'],
  ],
  [
    '冷却塔风机更换皮带',
    'New belts for the cooling tower fan',
    'REPAIR',
    'A-3001',
    { materialStatus: 'ISAPPLIED' },
    ['WPCOND', 'WC-ME', 'tech', -1, '10:00-12:00'],
  ],
  [
    '一号螺杆空压机换油',
    'Oil change of screw compressor 1',
    'MAINT',
    'A-2001',
    { scheduling: 'RELEASED', materialStatus: 'COMPLETED' },
    ['COMPLETED', 'WC-ME', 'tech', 0, '07:00-09:30'],
  ],
  [
    '消防泵试运行',
    'Test run of the fire pump',
    'INSPECT',
    'A-2005',
    { sla: 'SUCCESS' },
    ['PRECLOSED', 'WC-ME', 'tech', 0, '06:30-07:00'],
  ],
  [
    '回火炉热电偶校准',
    'Calibration of the furnace thermocouples',
    'MAINT',
    'A-4003',
    { scheduling: 'PENDING' },
    ['WSCH', 'WC-P2', 'tech', 3],
  ],
  [
    '液压机更换密封件',
    'New seals for the hydraulic press',
    'REPAIR',
    'A-1001',
    { priority: 2, scheduling: 'RELEASED', project: 2 },
    ['APPROVED', 'WC-ME', 'tech', 1],
  ],
  ['数控车床异常振动', 'CNC lathe vibrates', 'REPAIR', 'A-4002', {}, ['RETAINED', 'WC-P2', 'tech', -6]],
  [
    '堆垛机限位开关松动',
    'Loose limit switch on the stacker crane',
    'REPAIR',
    'A-5001',
    { sla: 'SUCCESS' },
    ['CLOSED', 'WC-ME', 'tech', -8],
  ],
  [
    '减速机油封漏油',
    'Gearbox oil seal leaks',
    'REPAIR',
    'A-1005',
    {
      description: text(
        '点检时发现地面有油迹，需更换油封&李伟',
        'Oil found on the floor, the seal must be replaced&Wei Li',
      ),
      by: 'tech',
    },
    ['DRAFT', 'WC-ME', '', 1],
  ],
  [
    '装配机器人二轴报警',
    'Assembly robot: alarm on axis 2',
    'REPAIR',
    'A-1004',
    { priority: 1, sla: 'START' },
    ['APPROVED', 'WC-ME', '', 0, '10:00-15:00'],
  ],
  ['喷漆室滤网更换', 'New filters for the paint booth', 'MAINT', 'A-1006', {}, ['APPROVED', 'WC-ME', '', 1]],
  [
    '液压机主油泵振动偏大',
    'Main oil pump of the press vibrates',
    'REPAIR',
    'A-1002',
    { priority: 2, needShut: true },
    ['INPRG', 'WC-ME', 'E0008', 0, '08:00-18:00', { with: ['tech'] }],
  ],
  [
    '二号厂房行车检查',
    'Overhead crane inspection in hall 2',
    'INSPECT',
    'A-4001',
    {},
    ['INPRG', 'WC-P2', 'both', 0, '08:00-10:00'],
  ],
  [
    '数控车床导轨润滑',
    'Greasing the guideways of the CNC lathe',
    'MAINT',
    'A-4002',
    {},
    ['PAUSE', 'WC-P2', 'both', 0, '10:00-11:30'],
  ],
  [
    '加工中心刀库卡刀',
    'Tool stuck in the machining centre',
    'REPAIR',
    'A-4001',
    { priority: 1, sla: 'START', needShut: true },
    ['INPRG', 'WC-P2', 'both', 0, '11:00-14:00'],
  ],
  [
    '回火炉炉门密封',
    'Door seal of the tempering furnace',
    'REPAIR',
    'A-4003',
    {},
    ['PAUSE', 'WC-P2', 'both', 0, '14:00-16:00'],
  ],
  [
    '数控车床冷却液液位检查',
    'Coolant level of lathe',
    'INSPECT',
    'A-4002',
    { priority: 4 },
    ['DEPART', 'WC-P2', 'both', 0, '16:00-16:30'],
  ],
  [
    '真空吸吊机安装',
    'Installation of the vacuum lifter',
    'INSTALL',
    'A-4001',
    { assembly: true },
    ['INPRG', 'WC-P2', 'both', 0, '16:30-18:00'],
  ],
  [
    '配电室红外测温',
    'Thermal scan of the switch room',
    'INSPECT',
    'A-2006',
    {},
    ['APPROVED', 'WC-EL', '', 1, '', { give: 'MANUAL' }],
  ],
  [
    '不间断电源更换电池',
    'New batteries for the UPS',
    'MAINT',
    'A-2007',
    { priority: 2, scheduling: 'RELEASED' },
    ['APPROVED', 'WC-EL', '', 2, '', { give: 'MANUAL' }],
  ],
  [
    '主电机绝缘测试',
    'Insulation test of the main motor',
    'MAINT',
    'A-1003',
    {},
    ['APPROVED', 'WC-EL', '', 0, '', { give: 'MANUAL' }],
  ],
  [
    '客梯门机故障',
    'Door drive of the passenger lift fails',
    'REPAIR',
    'A-3002',
    { priority: 1, sla: 'FAIL' },
    ['WRD', 'WC-ME', 'E0007', -1],
  ],
  [
    '开关柜信号灯不亮',
    'Signal lamp of the switchgear is dark',
    'REPAIR',
    'A-2006',
    { priority: 3 },
    ['WRD', 'WC-EL', 'E0009', 0],
  ],
  [
    '二号循环水泵对中',
    'Alignment of circulation pump 2',
    'MAINT',
    'A-2004',
    { sla: 'SUCCESS' },
    ['PRECLOSED', 'WC-ME', 'E0007', -1],
  ],
  [
    '空压站管路改造',
    'New pipework for the compressor station',
    'INSTALL',
    'A-2001',
    { project: 1 },
    ['COMPLETED', 'WC-ME', 'E0007', -4, '', { name: text('拆除旧管路', 'Remove the old pipes') }],
    ['COMPLETED', 'WC-ME', 'E0008', -3, '', { name: text('安装新管路', 'Fit the new pipes') }],
  ],
  [
    '冲压线年度大修',
    'Yearly overhaul of the press line',
    'MAINT',
    'A-1001',
    { priority: 2, scheduling: 'RELEASED', by: 'manager', project: 2 },
    ['WSCH', 'WC-ME', '', 5, '', { name: text('更换油滤', 'Replace the oil filters'), give: 'MANUAL' }],
    ['WSCH', 'WC-EL', '', 6, '', { name: text('检查电气柜', 'Check the control cabinets'), give: 'MANUAL' }],
    ['WSCH', 'WC-ME', '', 7, '', { name: text('精度测试', 'Test the accuracy'), give: 'MANUAL' }],
  ],
  [
    '办公楼照明改造',
    'New lighting for the office building',
    'INSTALL',
    'A-3002',
    { by: 'manager' },
    ['SUBMITTED', 'WC-EL', '', 4],
  ],
  [
    '大厅空调不制冷',
    'Air conditioning in the hall does not cool',
    'REPAIR',
    'A-3001',
    { by: 'guest', appraisal: true, sla: 'SUCCESS' },
    ['COMPLETED', 'WC-EL', 'E0010', -1],
  ],
  [
    '收货区卷帘门卡滞',
    'Roller door at goods-in sticks',
    'REPAIR',
    'A-5001',
    { by: 'clerk', appraisal: true },
    ['COMPLETED', 'WC-ME', 'E0007', -2],
  ],
  [
    '旧水泵拆除',
    'Removal of the old water pump',
    'INSTALL',
    'A-2003',
    { by: 'clerk' },
    ['PRECANCEL', 'WC-ME', 'E0008', -3],
  ],
  [
    '重复报修：客梯异响',
    'Reported twice: noise in the passenger lift',
    'REPAIR',
    'A-3002',
    { by: 'clerk' },
    ['CANCEL', 'WC-ME', 'E0008', -3],
  ],
  ['屋面风机噪声', 'Noisy fan on the roof', 'REPAIR', 'A-3001', { by: 'clerk' }, ['UNABLE', 'WC-ME', 'E0008', -5]],
  [
    '增设检修平台',
    'Additional maintenance platform',
    'INSTALL',
    'A-4003',
    { by: 'manager' },
    ['REJECTED', 'WC-P2', '', -5],
  ],
  ['主电机轴温偏高', 'Shaft of the main motor runs hot', 'REPAIR', 'A-1003', {}, ['RETAINING', 'WC-EL', 'E0009', -1]],
  [
    '新风机组安装',
    'Installation of the fresh-air unit',
    'INSTALL',
    'A-3001',
    { scheduling: 'RELEASED' },
    ['APPROVED', 'WC-ME', 'tech', 8],
  ],
  [
    '数控车床更换主轴轴承',
    'New spindle bearings for the CNC lathe',
    'REPAIR',
    'A-4002',
    { scheduling: 'RELEASED' },
    ['APPROVED', 'WC-P2', 'tech', 9],
  ],
  [
    '冷冻式干燥机半年保养',
    'Half-yearly service of the refrigerant dryer',
    'MAINT',
    'A 1/2',
    { scheduling: 'RELEASED' },
    ['APPROVED', 'WC-ME', 'E0007', 10, '', { name: text('清洗冷凝器', 'Clean the condenser') }],
    ['APPROVED', 'WC-ME', 'E0007', 11, '', { name: text('更换自动排水器', 'Replace the automatic drain') }],
    ['APPROVED', 'WC-ME', 'E0008', 12, '', { name: text('检查制冷剂压力', 'Check the refrigerant pressure') }],
    ['APPROVED', 'WC-EL', 'E0009', 13, '', { name: text('校验露点传感器', 'Calibrate the dew point sensor') }],
  ],
  [
    '水泵房未登记的排污泵漏水',
    'Unregistered sump pump in the pump room leaks',
    'REPAIR',
    'A-2003',
    { placeOnly: true },
    ['APPROVED', 'WC-ME', 'tech', 1, '14:00-15:00'],
  ],
]

/** Where a work order stands, by what has become of its tasks. */
export const orderStatusOf = (tasks: Pick<Task, 'status' | 'actualStart'>[]): TaskStatus => {
  // Needs at least one task: with none, the fallback to the first status gives undefined.
  const statuses = tasks.map(({ status }) => status)
  const open = statuses.filter((status) => !endedStatuses.includes(status))
  // Nothing is left open. One COMPLETED task is enough: CANCEL and COMPLETED give COMPLETED, while
  // CANCEL and UNABLE give CANCEL, the first.
  if (!open.length) return statuses.includes('COMPLETED') ? 'COMPLETED' : statuses[0]!
  // One task waiting for approval holds the whole order at SUBMITTED, even if others have begun.
  if (open.includes('SUBMITTED')) return 'SUBMITTED'
  // The shared status of the open tasks, or false if they differ. Ended tasks are left out, so
  // CLOSED beside REWORK still gives REWORK.
  const common = open.every((status) => status === open[0]) && open[0]
  if (common === 'DRAFT' || common === 'REWORK') return common
  // Looks at ended tasks too: a CLOSED task with a start beside an APPROVED one makes INPRG. Three
  // WSCH tasks, none begun, make APPROVED.
  return tasks.some(({ actualStart }) => actualStart) ? 'INPRG' : 'APPROVED'
}

/**
 * A seeded task in one of these gets no actual start. CANCEL and REJECTED are ended statuses but
 * listed here as well, so such tasks show no work at all.
 */
const notBegun: TaskStatus[] = ['DRAFT', 'SUBMITTED', 'APPROVED', 'WSCH', 'DEPART', 'WRD', 'REJECTED', 'CANCEL']

interface Company {
  people: Person[]
  members: Member[]
  workCentres: WorkCentre[]
  workOrderTypes: WorkOrderType[]
  assets: Asset[]
}

export const seedWork = (
  { people, members, workCentres, workOrderTypes, assets }: Company,
  { at, past, ago }: Calendar,
) => {
  // Takes an account such as 'tech' or a number such as 'E0007'. An unknown key throws when `id`
  // is read.
  const person = (key: string) => people.find(({ login, number }) => key === login || key === number)!.id
  // A membership joins one person to one centre, so both must match; naming somebody who is not in
  // the centre throws.
  const place = (who: string, workCentreId: string) =>
    members.find((member) => member.personId === person(who) && member.workCentreId === workCentreId)!.id

  const workOrders: WorkOrder[] = []
  const tasks: Task[] = []
  const commitments: Commitment[] = []

  orders.forEach(([zh, en, kind, assetNumber, more, ...seeds], n) => {
    const woId = id('workOrders', n + 1)
    const name = text(zh, en)
    const asset = assets.find(({ number }) => number === assetNumber)!
    const type = workOrderTypes.find(({ number }) => number === kind)!
    // `tasks` stays as it is until this map is done, so `tasks.length + k + 1` counts on without
    // gaps: with one task stored, the next order's tasks get 2, 3 and so on. Pushing inside the
    // map would count each task twice.
    const own = seeds.map(
      ([status, centre, who, day, hours, { name: taskName = name, with: helpers = [], give } = {}], k) => {
        const workCentreId = workCentres.find(({ number }) => number === centre)!.id
        // `||` rather than `??`, since an empty string must fall back to the default hours as
        // well.
        const [from, to] = (hours || '09:00-17:00').split('-') as [string, string]
        const begun = !notBegun.includes(status)
        // COMPLETED, PRECLOSED, CLOSED and RETAINED get a finish. UNABLE has begun and ended but
        // is left without one; PRECANCEL has begun and is not ended.
        const finished = begun && endedStatuses.includes(status) && status !== 'UNABLE'
        return {
          id: id('tasks', tasks.length + k + 1),
          number: String((k + 1) * 10),
          woId,
          name: taskName,
          status,
          workCentreId,
          memberId: who ? place(who, workCentreId) : '0',
          participants: helpers.map((helper) => place(helper, workCentreId)),
          assignMethod: give ?? 'SELF',
          plannedStart: at(day, from),
          plannedFinish: at(day, to),
          actualStart: begun ? past(day, from) : '',
          actualFinish: finished ? past(day, to) : '',
        } satisfies Task
      },
    )
    tasks.push(...own)

    const [first] = own
    // The earliest start, sorted as text, which matches time order only while the calendar writes
    // the largest unit first and pads the parts. The latest finish below relies on the same.
    const plannedStart = own.map((task) => task.plannedStart).toSorted()[0]!
    // The first task's day dates the order, which is created one day earlier, or on day -1 if the
    // task lies ahead: day -2 gives -3, day 5 gives -1.
    const day = seeds[0]![3]
    // The number joins two characters of today's date to 1001 + n, so the first order ends in
    // 1001. Activities cycle through 1 to 5, and the sixth order starts again at 1. The manager
    // answers as a member of centre 3 if the first task is there, otherwise of centre 2, even when
    // `workCentreId` names another, so that account must belong to both.
    workOrders.push({
      id: woId,
      number: `WO${at(0, '00:00').slice(2, 4)}${String(1001 + n)}`,
      name,
      description: more.description ?? name,
      typeId: type.id,
      priorityId: id('priorities', more.priority ?? 3),
      classId: asset.classId,
      activityId: id('activities', (n % 5) + 1),
      projectTaskId: more.project ? id('projectTasks', more.project) : '0',
      siteId: asset.siteId,
      locationId: asset.locationId,
      assetId: more.placeOnly ? '0' : asset.id,
      status: orderStatusOf(own),
      reporterId: person(more.by ?? 'E0007'),
      createdAt: at(Math.min(day, 0) - 1, '15:20'),
      workCentreId: first!.workCentreId,
      memberId: place('manager', id('workCentres', first!.workCentreId === id('workCentres', 3) ? 3 : 2)),
      plannedStart,
      plannedFinish: own
        .map((task) => task.plannedFinish)
        .toSorted()
        .at(-1)!,
      scheduling: more.scheduling ?? 'ASAP',
      needShut: more.needShut ?? false,
      downtimeStart: more.needShut && first!.status === 'INPRG' ? past(0, '08:10') : '',
      downtimeFinish: '',
      materialStatus: more.materialStatus ?? '',
      appraisalId: more.appraisal ? id('appraisals', n + 1) : '0',
      assembly: more.assembly ?? false,
    })

    if (more.sla) {
      // A START commitment begins at `ago(80)`, the others at 08:00 on the first task's day. The
      // target lies 4 × 3,600,000 ms later, so 08:00 leads to 12:00, and SUCCESS ends at 11:00, an
      // hour early. The `+08:00` fixes the offset; without it the text would be parsed in the
      // machine's own time zone.
      const startTime = more.sla === 'START' ? ago(80) : past(day, '08:00')
      commitments.push({
        id: id('commitments', commitments.length + 1),
        originWoId: woId,
        ruleName: text('四小时内恢复', 'Running again within four hours'),
        status: more.sla,
        startTime,
        targetFinishTime: clock(new Date(Date.parse(`${startTime}+08:00`) + 4 * 3_600_000)),
        actualFinishTime: more.sla === 'SUCCESS' ? past(day, '11:00') : '',
      })
    }
  })

  return { workOrders, tasks, commitments }
}
