/*
 * Checks that the filters and orders of the task, work order, request and alert lists really take
 * effect. Each entry in lists names an operation, the user who asks, and the filters and orders to
 * try; the suite at the end runs every entry against one shared set of seeded data. The filter
 * values are therefore tied to that data and have to change along with it.
 */
import { describe, expect, test } from 'vitest'
import { operations } from '..'
import { seed } from '../../data'
import { centres } from '../../data/centres'
import { id } from '../../data/values'
import type { Call } from '../../operation'

/**
 * The fixed moment keeps the seeded times in step with the dates written into the filters.
 */
const data = seed(centres[0]!, new Date('2025-03-12T04:00:00Z'))
/**
 * The first serves as the start of a range and the second as an end, each by itself. They are
 * written with different separators, so both forms get read.
 */
const today = ['2025-03-12 00:00:00', '2025/03/11 23:59:00'] as const

type Sent = Record<string, unknown>

interface Listed {
  operation: string
  login: string
  always?: Sent
  /** Each narrows the list by itself. */
  filters: Sent
  orders: Sent[]
}

/**
 * Two columns give four queries: the first ascending and descending, then the second likewise.
 */
const bothWays = (columns: string[], sent: (column: string, direction: string) => Sent) =>
  columns.flatMap((column) => [sent(column, 'asc'), sent(column, 'desc')])

const byField = (...columns: string[]) =>
  bothWays(columns, (orderField, orderDirection) => ({ orderField, orderDirection }))
const byOrders = (...columns: string[]) => bothWays(columns, (orderBy, sorter) => ({ orders: { orderBy, sorter } }))

/**
 * The names on the left follow the order of the tables. Members take number 1 and the other tables
 * number 2.
 */
const [site, type, priority, discipline, activity, centre, member, location] = (
  ['sites', 'workOrderTypes', 'priorities', 'classes', 'activities', 'workCentres', 'members', 'locations'] as const
).map((table) => id(table, table === 'members' ? 1 : 2))

const lists: Listed[] = [
  {
    operation: 'GET tova_maint_pf/getWoopTaskPage',
    login: 'manager',
    filters: {
      taskType: 'unassigned',
      type,
      priority,
      siteIds: site,
      number: '100',
      name: '水泵',
      locationName: '动力站',
      professionalClass: discipline,
      actType: activity,
      workCenter: centre,
      workCenterPeople: member,
      woopSchedualedStartStartTime: today[0],
      woopSchedualedStartEndTime: today[1],
    },
    orders: byField('priority', 'number', 'type', 'plan_start', 'plan_end', 'actual_end'),
  },
  {
    operation: 'POST tova_maint_pf/getWoOperationList',
    login: 'tech',
    filters: {
      woopStatusList: ['INPRG'],
      skdStatus: ['ASAP'],
      woTypeIds: [type],
      woPriorityIds: [priority],
      woSiteIds: [site],
      billno: '100',
      woName: '水泵',
      locationId: location,
      professionalClassId: id('classes', 1),
      actTypeId: activity,
      workCenterId: centre,
      workCenterPeopleId: member,
      schedualedStart: today[0],
      schedualedEnd: today[1],
      calendarDate: '2025-03-12',
    },
    orders: bothWays(
      [
        'PRIORITY_VALUE',
        'WORKORDER_NUMBER',
        'WORKORDER_TYPE',
        'SCHEDUALED_START_TIME',
        'SCHEDUALED_FINISH_TIME',
        'ACTUAL_FINISH_TIME',
      ],
      (column, direction) => ({ orderList: [`WOOP_${column} ${direction.toUpperCase()}`] }),
    ),
  },
  {
    operation: 'POST tova_maint_pf/getWoList',
    login: 'manager',
    filters: { workcenterIds: centre, typeIds: type, schedualedStart: today[0], locationId: id('locations', 1) },
    orders: byOrders('wo_schedualed_start', 'wo_schedualed_finish', 'wo_actual_finish', 'sla_finish_time'),
  },
  {
    operation: 'GET tova_maint_pf/getSrTaskPage',
    login: 'clerk',
    always: { orderField: 'report_date' },
    filters: {
      srType: 'unCompletedSr',
      type: id('requestTypes', 2),
      priority,
      siteIds: site,
      professionalClass: discipline,
      workCenterPeople: id('members', 5),
      srNumber: '501',
      createtimeStartTime: today[0],
      createtimeEndTime: today[1],
    },
    orders: byField('priority', 'number', 'type', 'report_date'),
  },
  {
    operation: 'GET tova_maint_pf/getSrPendingStatusList',
    login: 'clerk',
    filters: { srPriorityId: priority },
    orders: byOrders('create_time', 'maintenance_time'),
  },
  {
    operation: 'POST tova_iot_platform/getAssetAlertListPage',
    login: 'manager',
    always: { status: ['WO', 'PENDING', 'SR'] },
    filters: { alertTypeIds: [id('alertTypes', 2)], status: ['SR'] },
    orders: byOrders('tova_event_time', 'tova_latest_time'),
  },
]

describe.each(lists)('$operation', ({ operation, login, always, filters, orders }) => {
  const user = data.people.find((person) => person.login === login)!
  const ask = (sent: Sent) => {
    // Only data, user and sent are filled in, so an operation under test must not need more of the
    // call. The size of 1000 keeps the default page of 20 from hiding rows. The query's own
    // members come last and replace those of always, as the alert list does with status.
    const call = { data, user, sent: { size: 1000, ...always, ...sent } } as unknown as Call
    return (operations.get(operation)!.run(call) as { data: object[] }).data.map((row) => JSON.stringify(row))
  }

  test('each filter leaves some rows, and not all', () => {
    const all = ask({}).length
    // A filter is idle if it leaves nothing or everything. A misspelt or ignored key leaves
    // everything, so it is caught here too, and the failure shows its name.
    const idle = Object.entries(filters).filter(([key, value]) => [0, all].includes(ask({ [key]: value }).length))
    expect(idle).toEqual([])
  })

  test('each order gives another sequence', () => {
    // Rows are compared as JSON text, joined in sequence. Two columns that sort alike, or a
    // direction without effect, give equal texts and make the set smaller than the number of
    // orders.
    expect(new Set(orders.map((order) => ask(order).join())).size).toBe(orders.length)
  })
})
