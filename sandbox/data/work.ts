/*
 * Builds linked rows of work orders, tasks, commitments and faults from a compact list of seeds.
 * Seeds name people, work centres, types and assets by login or number, and seedWork swaps those
 * names for the ids of rows it is handed. Each seed gives one order, a task per entry in its task
 * list, and a commitment where it asks for one. Faults come last, because they are drawn from the
 * finished orders. Ids rest on positions in the lists, so the order of the seeds matters.
 */
import type { Member, Person } from './people'
import type { Asset } from './places'
import { endedStatuses, type TaskStatus } from './statuses'
import { id, type Calendar } from './values'
import type { WorkCentre } from './workCentres'
import type { WorkOrderType } from './workOrderTypes'

/**
 * Links are ids held as text. Where a link may be missing it holds "0", and a time that is not
 * known holds an empty string, rather than the field being left out.
 */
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
  assetId: string
  /**
   * Set apart from the statuses of the tasks: an order can stand at APPROVED while its task is at
   * INPRG.
   */
  status: TaskStatus
  /**
   * A person id, whereas memberId points to a person's place in one work centre. The two cannot be
   * exchanged.
   */
  reporterId: string
  createdAt: string
  /** The work centre that answers for the whole order, and its person. */
  workCentreId: string
  memberId: string
  plannedStart: string
  plannedFinish: string
  /** When the work may begin: at once, at its planned time, or once a time is planned. */
  scheduling: 'ASAP' | 'RELEASED' | 'PENDING'
  needShut: boolean
  downtimeStart: string
  downtimeFinish: string
  materialStatus: '' | 'ISAPPLIED' | 'COMPLETED'
  /** The appraisal that the reporter still owes; "0" for none. */
  appraisalId: string
  /** An installation order, built from a list of parts. */
  assembly: boolean
}

export interface Task {
  id: string
  /**
   * Counts in tens within the order, so a second task has "20". The numbers start again with each
   * order; only the id tells tasks of different orders apart.
   */
  number: string
  woId: string
  name: string
  status: TaskStatus
  workCentreId: string
  /** "0" while nobody has the task. */
  memberId: string
  /**
   * Member ids, looked up in the task's own work centre just as memberId is.
   */
  participants: string[]
  /** How it finds its person: someone takes it, or a planner gives it out. */
  assignMethod: 'SELF' | 'MANUAL'
  plannedStart: string
  plannedFinish: string
  /**
   * Empty until work has begun. A task may have a start and no finish, but seeding gives no finish
   * without a start.
   */
  actualStart: string
  actualFinish: string
}

export interface Fault {
  id: string
  woId: string
  assetId: string
  phenomenon: string
  cause: string
}

/**
 * Found by its order through originWoId. An order whose seed has no sla gets no row here.
 */
export interface Commitment {
  id: string
  originWoId: string
  ruleName: string
  status: 'NOT_START' | 'START' | 'SUCCESS' | 'FAIL' | 'DONE'
  startTime: string
  targetFinishTime: string
  actualFinishTime: string
}

/**
 * What is left out is filled in by seedWork: the order's name, day 0, 09:00 to 17:00, SELF, and
 * nobody in charge.
 */
interface TaskSeed {
  status: TaskStatus
  /** Work centre, and the person by account or number. */
  at: string
  /**
   * Must be a member of the work centre in `at`; otherwise the lookup finds nothing and seeding
   * throws.
   */
  who?: string
  with?: string[]
  name?: string
  give?: 'MANUAL'
  /** Day and times of the plan; the day counts from today. */
  day?: number
  from?: string
  to?: string
}

/**
 * The picked fields go into the order under the same names, with a default where the seed is
 * silent. The rest are short names or numbers that seedWork turns into ids and times.
 */
interface OrderSeed extends Partial<Pick<WorkOrder, 'description' | 'scheduling' | 'materialStatus' | 'needShut' | 'assembly'>> {
  name: string
  type: 'REPAIR' | 'MAINT' | 'INSPECT' | 'INSTALL'
  asset: string
  priority?: 1 | 2 | 3 | 4
  by?: string
  /**
   * Left out, it means APPROVED, whatever the tasks say.
   */
  status?: TaskStatus
  sla?: Commitment['status']
  /**
   * Counted from 1, as the row number within the project tasks; a zero would read as no project.
   */
  project?: number
  appraisal?: boolean
  /**
   * At least one is needed, since the first gives the order its work centre and its starting hour.
   * Keep them sorted by day: the order takes its hours from the first and last entries but its
   * days from the lowest and highest.
   */
  tasks: TaskSeed[]
}

/**
 * The place in this list decides the order's id and number: the first gets row 1 and a number
 * ending in 1001. A seed put in the middle shifts both for those after it, together with their
 * activity and appraisal ids, so add new ones at the end to keep them stable.
 */
const orders: OrderSeed[] = [
  { name: '一号循环水泵轴承异响', type: 'REPAIR', asset: 'A-2003', priority: 1, sla: 'START', needShut: true, materialStatus: 'ISAPPLIED', tasks: [{ status: 'INPRG', at: 'WC-ME', who: 'tech', from: '08:30', to: '17:30' }] },
  { name: '二号螺杆空压机月度保养', type: 'MAINT', asset: 'A-2002', scheduling: 'RELEASED', tasks: [{ status: 'DEPART', at: 'WC-ME', who: 'tech', from: '13:30', to: '16:00' }] },
  { name: '水泵房日常巡检', type: 'INSPECT', asset: 'A-2004', priority: 4, tasks: [{ status: 'APPROVED', at: 'WC-ME', who: 'tech', from: '16:00', to: '17:00' }] },
  { name: '冲压线点检', type: 'INSPECT', asset: 'A-1001', priority: 4, tasks: [{ status: 'APPROVED', at: 'WC-ME', who: 'tech', from: '17:00', to: '18:00' }] },
  { name: '皮带输送机跑偏调整', type: 'REPAIR', asset: 'A-1005', priority: 2, sla: 'FAIL', tasks: [{ status: 'APPROVED', at: 'WC-ME', who: 'tech', day: -2, from: '09:00', to: '12:00' }] },
  { name: '加工中心主轴漏油', type: 'REPAIR', asset: 'A-4001', priority: 2, tasks: [{ status: 'REWORK', at: 'WC-P2', who: 'tech', day: -1, from: '09:00', to: '17:00' }] },
  { name: '冷却塔风机更换皮带', type: 'REPAIR', asset: 'A-3001', materialStatus: 'ISAPPLIED', tasks: [{ status: 'WPCOND', at: 'WC-ME', who: 'tech', day: -1, from: '10:00', to: '12:00' }] },
  { name: 'Oil change of screw compressor 1', type: 'MAINT', asset: 'A-2001', scheduling: 'RELEASED', materialStatus: 'COMPLETED', status: 'COMPLETED', tasks: [{ status: 'COMPLETED', at: 'WC-ME', who: 'tech', from: '07:00', to: '09:30' }] },
  { name: '消防泵试运行', type: 'INSPECT', asset: 'A-2005', status: 'PRECLOSED', sla: 'SUCCESS', tasks: [{ status: 'PRECLOSED', at: 'WC-ME', who: 'tech', from: '06:30', to: '07:00' }] },
  { name: '回火炉热电偶校准', type: 'MAINT', asset: 'A-4003', scheduling: 'PENDING', tasks: [{ status: 'WSCH', at: 'WC-P2', who: 'tech', day: 3 }] },
  { name: '液压机更换密封件', type: 'REPAIR', asset: 'A-1001', priority: 2, scheduling: 'RELEASED', project: 2, tasks: [{ status: 'APPROVED', at: 'WC-ME', who: 'tech', day: 1 }] },
  { name: '数控车床异常振动', type: 'REPAIR', asset: 'A-4002', status: 'RETAINED', tasks: [{ status: 'RETAINED', at: 'WC-P2', who: 'tech', day: -6 }] },
  { name: '堆垛机限位开关松动', type: 'REPAIR', asset: 'A-5001', status: 'CLOSED', sla: 'SUCCESS', tasks: [{ status: 'CLOSED', at: 'WC-ME', who: 'tech', day: -8 }] },
  { name: '减速机油封漏油', description: '点检时发现地面有油迹，需更换油封&李伟', type: 'REPAIR', asset: 'A-1005', by: 'tech', status: 'DRAFT', tasks: [{ status: 'DRAFT', at: 'WC-ME', day: 1 }] },

  { name: '装配机器人二轴报警', type: 'REPAIR', asset: 'A-1004', priority: 1, sla: 'START', tasks: [{ status: 'APPROVED', at: 'WC-ME', from: '10:00', to: '15:00' }] },
  { name: '喷漆室滤网更换', type: 'MAINT', asset: 'A-1006', tasks: [{ status: 'APPROVED', at: 'WC-ME', day: 1 }] },
  { name: '液压机主油泵振动偏大', type: 'REPAIR', asset: 'A-1002', priority: 2, needShut: true, tasks: [{ status: 'INPRG', at: 'WC-ME', who: 'E0008', with: ['tech'], from: '08:00', to: '18:00' }] },

  { name: '二号厂房行车检查', type: 'INSPECT', asset: 'A-4001', tasks: [{ status: 'INPRG', at: 'WC-P2', who: 'both', from: '08:00', to: '10:00' }] },
  { name: '数控车床导轨润滑', type: 'MAINT', asset: 'A-4002', tasks: [{ status: 'PAUSE', at: 'WC-P2', who: 'both', from: '10:00', to: '11:30' }] },
  { name: '加工中心刀库卡刀', type: 'REPAIR', asset: 'A-4001', priority: 1, sla: 'START', needShut: true, tasks: [{ status: 'INPRG', at: 'WC-P2', who: 'both', from: '11:00', to: '14:00' }] },
  { name: '回火炉炉门密封', type: 'REPAIR', asset: 'A-4003', tasks: [{ status: 'PAUSE', at: 'WC-P2', who: 'both', from: '14:00', to: '16:00' }] },
  { name: 'Coolant level of lathe', type: 'INSPECT', asset: 'A-4002', priority: 4, tasks: [{ status: 'DEPART', at: 'WC-P2', who: 'both', from: '16:00', to: '16:30' }] },
  { name: '真空吸吊机安装', type: 'INSTALL', asset: 'A-4001', assembly: true, tasks: [{ status: 'INPRG', at: 'WC-P2', who: 'both', from: '16:30', to: '18:00' }] },

  { name: '配电室红外测温', type: 'INSPECT', asset: 'A-2006', tasks: [{ status: 'APPROVED', at: 'WC-EL', give: 'MANUAL', day: 1 }] },
  { name: '不间断电源更换电池', type: 'MAINT', asset: 'A-2007', priority: 2, scheduling: 'RELEASED', tasks: [{ status: 'APPROVED', at: 'WC-EL', give: 'MANUAL', day: 2 }] },
  { name: '主电机绝缘测试', type: 'MAINT', asset: 'A-1003', tasks: [{ status: 'APPROVED', at: 'WC-EL', give: 'MANUAL' }] },
  { name: '客梯门机故障', type: 'REPAIR', asset: 'A-3002', priority: 1, sla: 'FAIL', tasks: [{ status: 'WRD', at: 'WC-ME', who: 'E0007', day: -1 }] },
  { name: '开关柜信号灯不亮', type: 'REPAIR', asset: 'A-2006', priority: 3, tasks: [{ status: 'WRD', at: 'WC-EL', who: 'E0009' }] },
  { name: '二号循环水泵对中', type: 'MAINT', asset: 'A-2004', status: 'PRECLOSED', sla: 'SUCCESS', tasks: [{ status: 'COMPLETED', at: 'WC-ME', who: 'E0007', day: -1 }] },
  { name: '空压站管路改造', type: 'INSTALL', asset: 'A-2001', status: 'COMPLETED', project: 1, tasks: [{ name: '拆除旧管路', status: 'COMPLETED', at: 'WC-ME', who: 'E0007', day: -4 }, { name: '安装新管路', status: 'COMPLETED', at: 'WC-ME', who: 'E0008', day: -3 }] },
  { name: '冲压线年度大修', type: 'MAINT', asset: 'A-1001', priority: 2, scheduling: 'RELEASED', by: 'manager', project: 2, tasks: [{ name: '更换油滤', status: 'WSCH', at: 'WC-ME', give: 'MANUAL', day: 5 }, { name: '检查电气柜', status: 'WSCH', at: 'WC-EL', give: 'MANUAL', day: 6 }, { name: '精度测试', status: 'WSCH', at: 'WC-ME', give: 'MANUAL', day: 7 }] },
  { name: '办公楼照明改造', type: 'INSTALL', asset: 'A-3002', by: 'manager', status: 'SUBMITTED', tasks: [{ status: 'SUBMITTED', at: 'WC-EL', day: 4 }] },

  { name: '大厅空调不制冷', type: 'REPAIR', asset: 'A-3001', by: 'guest', appraisal: true, status: 'COMPLETED', sla: 'SUCCESS', tasks: [{ status: 'COMPLETED', at: 'WC-EL', who: 'E0010', day: -1 }] },
  { name: '收货区卷帘门卡滞', type: 'REPAIR', asset: 'A-5001', by: 'clerk', appraisal: true, status: 'COMPLETED', tasks: [{ status: 'COMPLETED', at: 'WC-ME', who: 'E0007', day: -2 }] },
  { name: '旧水泵拆除', type: 'INSTALL', asset: 'A-2003', by: 'clerk', status: 'PRECANCEL', tasks: [{ status: 'PRECANCEL', at: 'WC-ME', who: 'E0008', day: -3 }] },
  { name: '重复报修：客梯异响', type: 'REPAIR', asset: 'A-3002', by: 'clerk', status: 'CANCEL', tasks: [{ status: 'CANCEL', at: 'WC-ME', who: 'E0008', day: -3 }] },
  { name: '屋面风机噪声', type: 'REPAIR', asset: 'A-3001', by: 'clerk', status: 'UNABLE', tasks: [{ status: 'UNABLE', at: 'WC-ME', who: 'E0008', day: -5 }] },
  { name: '增设检修平台', type: 'INSTALL', asset: 'A-4003', by: 'both', status: 'REJECTED', tasks: [{ status: 'REJECTED', at: 'WC-P2', day: -5 }] },
  { name: '主电机轴温偏高', type: 'REPAIR', asset: 'A-1003', tasks: [{ status: 'RETAINING', at: 'WC-EL', who: 'E0009', day: -1 }] },
]

/**
 * These rows must be complete beforehand: seedWork only looks things up in them and adds none.
 */
interface Company {
  people: Person[]
  members: Member[]
  workCentres: WorkCentre[]
  workOrderTypes: WorkOrderType[]
  assets: Asset[]
}

export const seedWork = ({ people, members, workCentres, workOrderTypes, assets }: Company, at: Calendar) => {
  // Logins and numbers are both accepted, so 'tech' and 'E0008' work alike. The "!" checks nothing
  // at run time: a key that matches nobody throws here and stops the seeding.
  const person = (key: string) => people.find(({ login, number }) => key === login || key === number)!.id
  // The same person has a separate member row for each work centre, so both ids must match. With
  // the person alone, a task could go to a membership in another centre.
  const place = (who: string, workCentreId: string) =>
    members.find((member) => member.personId === person(who) && member.workCentreId === workCentreId)!.id

  const workOrders: WorkOrder[] = []
  // Filled across all orders. The length before each push gives the next row number, so ids go on
  // counting from one order to the next.
  const tasks: Task[] = []
  const commitments: Commitment[] = []

  orders.forEach((seed, n) => {
    const woId = id('workOrders', n + 1)
    const asset = assets.find(({ number }) => number === seed.asset)!
    const type = workOrderTypes.find(({ number }) => number === seed.type)!
    // The first task's work centre answers for the whole order, even where later tasks belong to
    // another.
    const head = workCentres.find(({ number }) => number === seed.tasks[0]!.at)!
    // A task without a day counts as 0. Leaving undefined in would turn the minimum and maximum
    // below into NaN.
    const days = seed.tasks.map(({ day = 0 }) => day)
    // Downtime has a beginning only if the order needs a shutdown and its first task is at INPRG.
    const running = seed.needShut && seed.tasks[0]!.status === 'INPRG'

    // Priority, activity, project task and appraisal ids are computed, not looked up, so those
    // tables must number their rows from 1 in the same way. Activities go round in fives: n = 6
    // gives row 2. For tasks on days 5, 6 and 7 the plan spans days 5 to 7, and creation falls on
    // day -1, because the 0 in the minimum keeps it before today. For days -4 and -3 creation
    // falls on day -5.
    workOrders.push({
      id: woId,
      number: `WO${at(0, '00:00').slice(2, 4)}${String(1001 + n)}`,
      name: seed.name,
      description: seed.description ?? seed.name,
      typeId: type.id,
      priorityId: id('priorities', seed.priority ?? 3),
      classId: asset.classId,
      activityId: id('activities', (n % 5) + 1),
      projectTaskId: seed.project ? id('projectTasks', seed.project) : '0',
      siteId: asset.siteId,
      locationId: asset.locationId,
      assetId: asset.id,
      status: seed.status ?? 'APPROVED',
      reporterId: person(seed.by ?? 'E0007'),
      createdAt: at(Math.min(...days, 0) - 1, '15:20'),
      workCentreId: head.id,
      memberId: place('manager', id('workCentres', head.number === 'WC-EL' ? 3 : 2)),
      plannedStart: at(Math.min(...days), seed.tasks[0]!.from ?? '09:00'),
      plannedFinish: at(Math.max(...days), seed.tasks.at(-1)!.to ?? '17:00'),
      scheduling: seed.scheduling ?? 'ASAP',
      needShut: seed.needShut ?? false,
      downtimeStart: running ? at(0, '08:10') : '',
      downtimeFinish: '',
      materialStatus: seed.materialStatus ?? '',
      appraisalId: seed.appraisal ? id('appraisals', n + 1) : '0',
      assembly: seed.assembly ?? false,
    })

    // The defaults for the hours match those of the order above; change both together, or an
    // order's plan will no longer agree with its tasks.
    seed.tasks.forEach(({ day = 0, from = '09:00', to = '17:00', ...task }, k) => {
      const workCentreId = workCentres.find(({ number }) => number === task.at)!.id
      // Lists the statuses in which no work has started. One that is missing here counts as begun
      // and gets an actual start, so a new status needs a decision at this point.
      const begun = !['DRAFT', 'SUBMITTED', 'APPROVED', 'WSCH', 'DEPART', 'WRD', 'REJECTED', 'CANCEL'].includes(task.status)
      // UNABLE is left out by name, so such a task keeps its actual start but gets no finish.
      const finished = begun && endedStatuses.includes(task.status) && task.status !== 'UNABLE'
      tasks.push({
        id: id('tasks', tasks.length + 1),
        number: String((k + 1) * 10),
        woId,
        name: task.name ?? seed.name,
        status: task.status,
        workCentreId,
        memberId: task.who ? place(task.who, workCentreId) : '0',
        participants: (task.with ?? []).map((who) => place(who, workCentreId)),
        assignMethod: task.give ?? 'SELF',
        plannedStart: at(day, from),
        plannedFinish: at(day, to),
        actualStart: begun ? at(day, from) : '',
        actualFinish: finished ? at(day, to) : '',
      })
    })

    if (seed.sla) {
      // Only a SUCCESS has a finish, at 11:00, an hour before its 12:00 target.
      const ended = seed.sla === 'SUCCESS'
      // The clock runs from 08:00 on the order's earliest day, four hours before a 12:00 target
      // that day. For START the target moves to day 1, so it still lies ahead at any hour of
      // today.
      commitments.push({
        id: id('commitments', commitments.length + 1),
        originWoId: woId,
        ruleName: '四小时内恢复',
        status: seed.sla,
        startTime: at(Math.min(...days), '08:00'),
        targetFinishTime: at(seed.sla === 'START' ? 1 : Math.min(...days), '12:00'),
        actualFinishTime: ended ? at(Math.min(...days), '11:00') : '',
      })
    }
  })

  // Only repair orders have a fault. The index counts after the filter, so fault ids run without
  // gaps and do not match order numbers. The phenomenon repeats the order's name, and a cause is
  // given only once the order is CLOSED.
  const faults: Fault[] = workOrders
    .filter(({ typeId }) => typeId === workOrderTypes.find(({ number }) => number === 'REPAIR')!.id)
    .map((order, n) => ({
      id: id('faults', n + 1),
      woId: order.id,
      assetId: order.assetId,
      phenomenon: order.name,
      cause: order.status === 'CLOSED' ? '紧固件松动' : '',
    }))

  return { workOrders, tasks, commitments, faults }
}
