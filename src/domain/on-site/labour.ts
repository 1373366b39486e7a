import { hasId } from '../ids'
import { serverTime } from '../server-time'
import type { Text } from '../texts'

/** One stay of one person on site. */
export interface LaborTrans {
  woLaborId: string
  woopId?: string
  workCenterId?: Text
  workCenterName?: Text
  workCenterPeopleId: string
  workCenterPeopleName?: Text
  workCenterPeopleNumber?: Text
  /** The person's craft. */
  workCenterResourceName?: Text
  userImg?: Text
  startTime: string
  /** Empty while the person is on site. */
  endTime?: Text
}

/** Somebody on the task's labour list, who may not have entered yet. */
export interface LabourLine {
  id: string
  workCenterId?: Text
  workCenterName?: Text
  workCenterPeopleId: string
  workCenterPeopleName?: Text
  workCenterResourceName?: Text
  userPicture?: Text
}

/** The stays of one person on one task. */
export interface LabourSummary {
  presentFlag: boolean
  workCenterId?: Text
  workCenterName?: Text
  workCenterPeopleId: string
  workCenterPeopleName: string
  /** The address of the person's picture; empty for none. */
  userPicture: string
  /** In milliseconds: the running stay of who is on site, the sum of all stays of who has left. */
  timeSummay: number
  recentEnterDateTime: string
  /** Empty while on site. */
  recentExitDateTime: string
  transList: LaborTrans[]
}

/** The present, and how a server time becomes comparable with it. */
export interface Clock {
  now: number
  instant: (text: string) => number
}

export const nameless = '无姓名人员'

export const pictureOf = (address: Text | undefined) => (address?.includes('http') ? address : '')

export const lengthOfStay = ({ startTime, endTime }: LaborTrans, { now, instant }: Clock) =>
  (endTime ? instant(endTime) : now) - instant(startTime)

export const lengthOfStays = (stays: readonly LaborTrans[], clock: Clock) =>
  stays.reduce((sum, stay) => sum + lengthOfStay(stay, clock), 0)

const laterFirst = (one: string, other: string) => serverTime(other).diff(serverTime(one))
const latest = (times: string[]) => times.sort(laterFirst)[0] ?? ''

export const newestFirst = (stays: readonly LaborTrans[]) =>
  [...stays].sort((one, other) => laterFirst(one.startTime, other.startTime))

/** One summary for each person, in the order in which the stays first name them. */
export const summariseLabour = (stays: readonly LaborTrans[], clock: Clock): LabourSummary[] =>
  [...new Set(stays.map((stay) => stay.workCenterPeopleId))].map((workCenterPeopleId) => {
    const transList = stays.filter((stay) => stay.workCenterPeopleId === workCenterPeopleId)
    const first = transList[0]!
    const running = newestFirst(transList).find(({ endTime }) => !endTime)
    return {
      presentFlag: !!running,
      workCenterId: first.workCenterId,
      workCenterName: first.workCenterName,
      workCenterPeopleId,
      workCenterPeopleName: first.workCenterPeopleName || nameless,
      userPicture: pictureOf(first.userImg),
      timeSummay: lengthOfStays(running ? [running] : transList, clock),
      recentEnterDateTime: latest(transList.map(({ startTime }) => startTime)),
      recentExitDateTime: running ? '' : latest(transList.map(({ endTime }) => endTime ?? '')),
      transList,
    }
  })

/** A person as the labour panel lists him. */
export interface LabourRow {
  workCenterPeopleId: string
  name: string
  picture: string
  workCenterName: string
  craft: string
  /** None for who has not entered yet. */
  record?: LabourSummary
}

const rowOf = (person: LabourLine | LabourSummary, record: LabourSummary | undefined): LabourRow => ({
  workCenterPeopleId: person.workCenterPeopleId,
  name: person.workCenterPeopleName || nameless,
  picture: pictureOf(person.userPicture),
  workCenterName: person.workCenterName ?? '',
  craft: (record?.transList[0] ?? (person as LabourLine)).workCenterResourceName ?? '',
  record,
})

/** The task's own person once he has entered, and everybody else. Without a labour list those count who have stays. */
export const labourRows = (
  ownerId: Text | undefined,
  summaries: readonly LabourSummary[],
  lines: readonly (LabourLine | LabourSummary)[] = summaries,
) => {
  const recordOf = (id: string) => summaries.find(({ workCenterPeopleId }) => workCenterPeopleId === id)
  return {
    owners: summaries.filter((one) => one.workCenterPeopleId === ownerId).map((one) => rowOf(one, one)),
    others: lines
      .filter((line) => line.workCenterPeopleId !== ownerId)
      .map((line) => rowOf(line, recordOf(line.workCenterPeopleId))),
  }
}

interface OrderPeople {
  woTypeCustomerConfig?: Text
  woContacts?: Text
  woWorkcenterPeopleId?: Text
  woopWorkcenterPeopleId?: Text
}

/** Who of the work order stands above the task's people. */
export const orderPeopleShown = (task: OrderPeople) => ({
  requester: task.woTypeCustomerConfig === 'INVISIBLE' && !!task.woContacts,
  orderOwner: hasId(task.woWorkcenterPeopleId) && task.woWorkcenterPeopleId !== task.woopWorkcenterPeopleId,
})

export const takesPeople = (status: Text | undefined) =>
  !['DRAFT', 'REJECTED', 'CANCEL', 'SUBMITTED', 'CLOSED', 'APPROVED', 'UNABLE'].includes(status ?? '')

/** Under this rule the task's person records everybody's times; under the others helpers report their own. */
export const ownerKeepsTimes = (assistWhRule: Text | undefined) => !assistWhRule || assistWhRule === 'PRINCIPAL'

export const mayDeleteStay = (status: Text | undefined, person: LabourSummary | undefined) =>
  ['DEPART', 'INPRG', 'PAUSE', 'COMPLETED', 'PRECLOSED'].includes(status ?? '') && !!person && !person.presentFlag

/** Entry and exit as a dialog or a picker gives them; the exit is empty for who stays. */
export interface LabourTimes {
  startTime: string
  endTime: string
}
