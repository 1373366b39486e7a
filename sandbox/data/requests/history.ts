/*
 * Adds to the seeded company what its requests hold beyond their own rows. The steps of
 * seedRequestHistory depend on their order: named requests are first changed in place, and only
 * then are the lines of acceptance and the log derived from their fields. The log replays for each
 * request the road that leads to its status. The links to alerts and work orders are found by
 * name, so those must already be seeded. The lines, the log and the links are returned, while the
 * changed requests and one new commitment stay in the company that was passed in.
 */
import type { Company } from '..'
import type { RequestStatus } from '../statuses'
import { text } from '../texts'
import { id, type Calendar } from '../values'
import type { ServiceRequest } from './requests'

/** Who answers for one professional class of a request. "0" stands for no class and for no person. */
export interface AcceptLine {
  id: string
  srId: string
  classId: string
  workCentreId: string
  memberId: string
  status: 'APPROVED' | 'ACCEPTED'
}

export interface RequestLog {
  id: string
  srId: string
  time: string
  personId: string
  /** Label keys stand between "&" signs. */
  text: string
  /**
   * Free words beside the entry, empty unless something was said, as with the reason for a
   * rejection.
   */
  description: string
  /**
   * Equal to the status after it where an entry records something other than a change of status.
   */
  from: RequestStatus
  to: RequestStatus
  /** The approval in the host that it began. */
  processId: string
}

/** A work order or a request that an alert has led to. */
export interface AlertLink {
  alertId: string
  kind: 'WO' | 'SR'
  /**
   * The id of a work order under "WO" and of a request under "SR", so it can't be looked up
   * without the kind.
   */
  recordId: string
}

/**
 * Builds the text from two label keys, each between its own pair of signs: APPROVED gives
 * "&LBL_WORKLOG_CHANGED_STATUS_TO&&LBL_SR_APPROVED&". The doubled sign in the middle closes one
 * key and opens the next.
 */
export const requestStatusText = (status: RequestStatus) => `&LBL_WORKLOG_CHANGED_STATUS_TO&&LBL_SR_${status}&`

/**
 * The statuses that a request has passed through after DRAFT, in order, the last being its present
 * one. DRAFT itself has an empty road and so gets no log entries. The lines of acceptance also
 * read these roads, to learn whether ACCEPTED was ever reached.
 */
const roads: Record<RequestStatus, RequestStatus[]> = {
  DRAFT: [],
  SUBMITTED: ['SUBMITTED'],
  APPROVED: ['APPROVED'],
  ACCEPTED: ['APPROVED', 'ACCEPTED'],
  REJECTED: ['APPROVED', 'REJECTED'],
  CANCELED: ['APPROVED', 'CANCELED'],
  COMPLETED: ['APPROVED', 'ACCEPTED', 'COMPLETED'],
  CLOSED: ['APPROVED', 'ACCEPTED', 'CLOSED'],
}

/** What the requests hold beyond their rows: who answers for them, what has happened to them, what came of alerts. */
export const seedRequestHistory = (company: Company, { at }: Calendar) => {
  const { requests, workOrders, alerts, members, customers, commitments } = company
  // Finds a row by its exact Chinese name, the first one if several share it. The result is
  // asserted to exist, so renaming a seeded row without changing the name here makes the seeding
  // throw.
  const named = <Row extends { name: string }>(rows: Row[], name: string) => rows.find((row) => row.name === name)!
  // Writes the facts onto the request in the company itself and returns that same object. The
  // `more` member is replaced as a whole, not merged.
  const describe = (name: string, facts: Partial<ServiceRequest>) => Object.assign(named(requests, name), facts)
  const contact = { contacts: text('周敏', 'Min Zhou'), contactMobile: '13800010003' }
  const mechanics = { workCentreId: id('workCentres', 2), memberId: id('members', 1) }

  // The times must tell one story: failure at 15:30, standstill from 15:40, and a report for which
  // the request's row asks 16:15 on the same day.
  const leak = describe('水泵房漏水', {
    description: text(
      '一号循环水泵泵体下方积水，运行时伴有异响。',
      'Water stands below circulation pump 1, and it is noisy.',
    ),
    customerId: customers[0]!.id,
    needShut: true,
    downtimeStart: at(-3, '15:40'),
    more: {
      ...contact,
      warranty: 'yes',
      failureTime: at(-3, '15:30'),
      tova_ext_shift: text('中班', 'Late shift'),
      contrPriceList: true,
    },
  })
  // The request is only APPROVED, so its row gave it no member. The one set here shows up in its
  // line of acceptance and as the person in its later log entries.
  const curtain = describe('冲压线安全光幕误动作', {
    ...mechanics,
    description: text(
      '无人进入时光幕也会触发急停，每班三到四次。',
      'It stops the line with nobody near, three or four times a shift.',
    ),
    more: {
      ...contact,
      warranty: 'no',
      failureTime: at(-1, '07:50'),
      tova_ext_effect: text('节拍下降约一成', 'About a tenth fewer parts'),
    },
  })
  // The finish closes a window that the row has opened: with n = 15 and day -1 the appointed time
  // is 09:00 on day -1 + 2 + 15 = 16, and this ends it at 12:00 that day.
  const meter = describe('二号空压机加装流量计', {
    ...mechanics,
    description: text(
      '在出口总管加装流量计，并把信号接入能源看板。',
      'In the main outlet pipe, with its signal on the energy dashboard.',
    ),
    more: { ...contact, appointmentCode: 'section', finishTime: at(16, '12:00') },
  })
  describe('海外展厅样机无法启动', {
    more: {
      contacts: 'Anna Weber',
      contactMobile: '13900020001',
      failureTime: at(-4, '09:20'),
      mapLocation: {
        country: text('德国', 'Deutschland'),
        province: '',
        city: '',
        addressName: 'Werkstraße 12',
        addressDesc: 'Halle 3',
        mapLat: '48.7758',
        mapLng: '9.1829',
      },
    },
  })

  // One line for each request, under the first class. COMPLETED and CLOSED count as ACCEPTED here
  // because their roads lead through it; a request that is still a draft or just submitted gets
  // APPROVED, the other value that a line can have.
  const acceptLines = requests.map((request, n): AcceptLine => ({
    id: id('acceptLines', n + 1),
    srId: request.id,
    classId: id('classes', 1),
    workCentreId: request.workCentreId,
    memberId: request.memberId ?? '0',
    status: roads[request.status].includes('ACCEPTED') ? 'ACCEPTED' : 'APPROVED',
  }))
  // This request has a second class that nobody has accepted yet, so it has two lines. The id
  // continues after the 17 lines made above.
  acceptLines.push({
    id: id('acceptLines', acceptLines.length + 1),
    srId: meter.id,
    classId: id('classes', 2),
    workCentreId: id('workCentres', 3),
    memberId: '0',
    status: 'APPROVED',
  })

  const requestLogs: RequestLog[] = []
  // Appends an entry whose id follows from the present length, so the order of calls fixes the
  // ids. Whatever the entry states wins over the defaults. The default time moves the report's
  // minutes from 15 to 40, as from 08:15:00 to 08:40:00, and the default person is the member who
  // answers for the request, or else person 2.
  const log = (request: ServiceRequest, entry: Partial<RequestLog>) =>
    requestLogs.push({
      id: id('requestLogs', requestLogs.length + 1),
      srId: request.id,
      time: request.reportTime.replace(':15:', ':40:'),
      personId: members.find((member) => member.id === request.memberId)?.personId ?? id('people', 2),
      text: '',
      description: '',
      from: request.status,
      to: request.status,
      processId: '',
      ...entry,
    })
  for (const request of requests) {
    // Each step starts from the one before it, the first from DRAFT. COMPLETED thus gives DRAFT to
    // APPROVED, APPROVED to ACCEPTED and ACCEPTED to COMPLETED. The first step carries the
    // reporter and the time of the report; for later steps the spread of `false` adds nothing and
    // the defaults of `log` stand.
    roads[request.status].forEach((to, n, road) =>
      log(request, {
        text: requestStatusText(to),
        description:
          to === 'REJECTED' ? text('请补充现场情况后重新提交', 'Please describe the place and send it again') : '',
        from: road[n - 1] ?? 'DRAFT',
        to,
        processId: to === 'SUBMITTED' ? request.id : '',
        ...(!n && { time: request.reportTime, personId: request.reporterId }),
      }),
    )
  }
  const pump = named(workOrders, '一号循环水泵轴承异响')
  // Both statuses keep the default, the present one, since creating a work order does not move the
  // request.
  log(leak, { text: text(`创建工作单 ${pump.number}`, `Created work order ${pump.number}`), time: pump.createdAt })

  // Goes into the company's own list, next to what is already there. Here the member originWoId
  // holds the id of a request.
  commitments.push({
    id: id('requestCommitments', 1),
    originWoId: curtain.id,
    ruleName: text('受理时限', 'Time to take on a request'),
    status: 'START',
    startTime: curtain.reportTime,
    targetFinishTime: at(1, '12:00'),
    actualFinishTime: '',
  })

  // An alert may have several links: the pump's vibration has led to both a work order and a
  // request, so alertId is not a unique key.
  const alertLinks: AlertLink[] = [
    { alertId: named(alerts, '回火炉超温').id, kind: 'WO', recordId: named(workOrders, '回火炉热电偶校准').id },
    { alertId: named(alerts, '冷却塔风机振动').id, kind: 'SR', recordId: named(requests, '办公楼一层空调异味').id },
    { alertId: named(alerts, '一号循环水泵振动 9.8 mm/s').id, kind: 'WO', recordId: pump.id },
    { alertId: named(alerts, '一号循环水泵振动 9.8 mm/s').id, kind: 'SR', recordId: leak.id },
  ]

  return { acceptLines, requestLogs, alertLinks }
}
