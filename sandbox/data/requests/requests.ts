/*
 * Turns two compact tables into the company's requests and alerts. Each row names its asset by
 * number, and a request its reporter by login; the seeding functions look these up and take the
 * site and location from the asset. Days are counted from today, so the data keeps its age
 * whenever it is seeded. Ids and numbers come from the place of a row in its table.
 */
import type { Asset } from '../objects/places'
import type { Person } from '../people/people'
import type { AlertStatus, RequestStatus } from '../statuses'
import { text } from '../texts'
import { id, type Calendar } from '../values'

export interface ServiceRequest {
  id: string
  number: string
  name: string
  description: string
  typeId: string
  priorityId: string
  status: RequestStatus
  siteId: string
  locationId: string
  assetId: string
  reporterId: string
  reportTime: string
  workCentreId: string
  /** Who has accepted it. */
  memberId?: string
  /** When the reporter wants the work done, if not as soon as possible. */
  appointedTime?: string
  customerId?: string
  /**
   * These members are not in the rows below; they are filled in later, for single requests, by
   * seedRequestHistory.
   */
  needShut?: boolean
  downtimeStart?: string
  downtimeFinish?: string
  /** Further members of its record, under the names in which the app reads them. */
  more?: Record<string, unknown>
}

export interface Alert {
  id: string
  number: string
  name: string
  typeId: string
  status: AlertStatus
  assetId: string
  siteId: string
  locationId: string
  eventTime: string
  /** When it last changed, if it has. */
  latestTime?: string
}

/**
 * The asset is its number, `by` the login of the reporter, and the day an offset from today, where
 * -3 means three days ago. A row without a priority gets 3.
 */
type RequestRow = [
  zh: string,
  en: string,
  type: 1 | 2 | 3,
  status: RequestStatus,
  by: string,
  asset: string,
  day: number,
  priority?: 1 | 2 | 3 | 4,
]

/**
 * New rows belong at the end: one put in between would shift the ids, numbers, hours and appointed
 * days of all that follow. The Chinese names serve as keys in the request history, so they must
 * stay unique and unchanged.
 */
const requests: RequestRow[] = [
  ['装配线照明闪烁', 'Flickering lights on the assembly line', 1, 'SUBMITTED', 'tech', 'A-1004', 0],
  ['办公楼一层空调异味', 'Bad smell from the office air conditioning', 1, 'SUBMITTED', 'guest', 'A-3001', 0, 2],
  ['客梯停在二层不动', 'Passenger lift stands still on level 2', 1, 'SUBMITTED', 'clerk', 'A-3002', 0, 1],
  ['申请移动加工中心地脚', 'Move the footings of the machining centre', 3, 'SUBMITTED', 'clerk', 'A-4001', -1],
  ['冲压线附近增设插座', 'Extra socket near the press', 2, 'SUBMITTED', 'sales', 'A-1001', -1, 4],
  ['收货区地磅校准', 'Calibration of the floor scale at goods-in', 2, 'SUBMITTED', 'clerk', 'A-5001', -2],
  ['喷漆室风量不足', 'Too little air in the paint booth', 1, 'APPROVED', 'clerk', 'A-1006', -2, 2],
  ['空压机房噪声投诉', 'Complaint about noise from the compressor room', 1, 'ACCEPTED', 'guest', 'A-2001', -3],
  ['水泵房漏水', 'Water leak in the pump room', 1, 'ACCEPTED', 'clerk', 'A-2003', -3, 1],
  ['回火炉温度记录缺失', 'Temperature records of the furnace are missing', 2, 'COMPLETED', 'clerk', 'A-4003', -6],
  ['开关柜门锁损坏', 'Broken door lock on the switchgear', 1, 'CLOSED', 'tech', 'A-2006', -12],
  ['重复申请', 'Duplicate request', 2, 'CANCELED', 'clerk', 'A-3002', -9],
  ['更换办公座椅', 'New office chairs', 2, 'REJECTED', 'clerk', 'A-3002', -10, 4],
  ['新增消防栓标识', 'More signs for the hydrants', 2, 'DRAFT', 'clerk', 'A-2005', -1],
  [
    '冲压线安全光幕误动作',
    'Light curtain of the press line trips for no reason',
    1,
    'APPROVED',
    'clerk',
    'A-1001',
    -1,
    2,
  ],
  ['二号空压机加装流量计', 'Flow meter for screw compressor 2', 2, 'APPROVED', 'clerk', 'A-2002', -1],
  ['海外展厅样机无法启动', 'Showroom machine abroad does not start', 1, 'REJECTED', 'clerk', 'A-4001', -4],
]

/**
 * Makes one request of each row, in the same order. Only requests that were accepted at some time
 * get a member; for others it stays undefined, which later reads as nobody.
 */
export const seedRequests = (people: Person[], assets: Asset[], { at, past }: Calendar): ServiceRequest[] =>
  requests.map(([zh, en, type, status, by, number, day, priority = 3], n) => {
    const name = text(zh, en)
    // A number that no asset has gives undefined, and reading its site just below then throws.
    const asset = assets.find((each) => each.number === number)!
    // The number joins the two-digit year and a count from 501, so the first request of 2026 is
    // SR26501. The hours run from 8 to 16 and start over: row 10, counted from 0, is reported at
    // 09:15. Faults have no appointed time. For the others it is day + 2 + n, so the row at place
    // 3 with day -1 is due in 4 days.
    return {
      id: id('requests', n + 1),
      number: `SR${at(0, '00:00').slice(2, 4)}${String(501 + n)}`,
      name,
      description: name,
      typeId: id('requestTypes', type),
      priorityId: id('priorities', priority),
      status,
      siteId: asset.siteId,
      locationId: asset.locationId,
      assetId: asset.id,
      reporterId: people.find(({ login }) => login === by)!.id,
      reportTime: past(day, `${String(8 + (n % 9)).padStart(2, '0')}:15`),
      workCentreId: id('workCentres', 5),
      memberId: ['ACCEPTED', 'COMPLETED', 'CLOSED'].includes(status) ? id('members', 5) : undefined,
      appointedTime: type === 1 ? undefined : at(day + 2 + n, '09:00'),
    }
  })

/**
 * Unlike a request, an alert states its own time of day. The day is again an offset from today.
 */
type AlertRow = [zh: string, en: string, type: 1 | 2 | 3, status: AlertStatus, asset: string, day: number, time: string]

const alerts: AlertRow[] = [
  ['主电机轴承温度 92 ℃', 'Main motor bearing at 92 ℃', 1, 'PENDING', 'A-1003', 0, '07:42'],
  ['一号循环水泵振动 9.8 mm/s', 'Circulation pump 1 vibrates at 9.8 mm/s', 2, 'PENDING', 'A-2003', 0, '06:05'],
  ['空压机出口压力低', 'Low outlet pressure of the compressor', 3, 'PENDING', 'A-2001', -1, '22:31'],
  ['回火炉超温', 'Tempering furnace too hot', 1, 'WO', 'A-4003', -2, '14:10'],
  ['冷却塔风机振动', 'Cooling tower fan vibrates', 2, 'SR', 'A-3001', -3, '09:55'],
  ['液压站压力波动', 'Hydraulic pressure goes up and down', 3, 'CLOSED', 'A-1002', -7, '16:20'],
]

/**
 * An alert that is still PENDING has never changed. The others changed yesterday at 23:10 plus
 * their place, as 23:13 for place 3, so their rows must lie further back than yesterday or they
 * would change before they happened.
 */
export const seedAlerts = (assets: Asset[], { at, past }: Calendar): Alert[] =>
  alerts.map(([zh, en, type, status, number, day, time], n) => {
    const asset = assets.find((each) => each.number === number)!
    return {
      id: id('alerts', n + 1),
      number: `AL${String(n + 1).padStart(5, '0')}`,
      name: text(zh, en),
      typeId: id('alertTypes', type),
      status,
      assetId: asset.id,
      siteId: asset.siteId,
      locationId: asset.locationId,
      eventTime: past(day, time),
      latestTime: status === 'PENDING' ? undefined : at(-1, `23:${10 + n}`),
    }
  })
