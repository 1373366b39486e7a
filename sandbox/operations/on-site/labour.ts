/*
 * Keeps track of who works on a task and when. Two things are stored: the task's participants, and
 * stays, which count as open as long as their end is empty. Entering adds the person to the
 * participants and opens a stay, leaving fills in the end, and a whole stay can be recorded at
 * once. The operations that write check through openTask that the task has not ended, while enter
 * and leave themselves make no such check.
 */
import { byId, type Data } from '../../data'
import type { Task } from '../../data/tasks/work'
import { clock, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, ofTask, paged, post, type Call } from '../../operation'
import { pageOf } from '../lists'
import { slashed } from '../times'
import { area, openTask } from './task'

/**
 * Without a memberId this gives the open stays of everybody on the task.
 */
const openStays = (data: Data, task: Task, memberId?: string) =>
  data.stays.filter((stay) => stay.taskId === task.id && !stay.end && (!memberId || stay.memberId === memberId))

const join = (task: Task, memberId: string) => {
  // The task's own member is kept in task.memberId and is not repeated among the participants;
  // nobody is added twice.
  if (memberId !== task.memberId && !task.participants.includes(memberId)) task.participants.push(memberId)
}

/** Begins a stay on site, or records a whole one; who is there already stays. */
export const enter = (data: Data, task: Task, memberId: string, start: string, end = '') => {
  join(task, memberId)
  // Only a stay without an end is skipped here. A whole stay is recorded even when the person also
  // has an open one, and the person has joined the task in either case.
  if (!end && openStays(data, task, memberId).length) return
  data.stays.push({ id: nextId('stays', data.stays), taskId: task.id, memberId, start, end })
}

/** Ends the stay of one person, or of all who are on site. */
export const leave = (data: Data, task: Task, end: string, memberId?: string) =>
  openStays(data, task, memberId).forEach((stay) => (stay.end = end < stay.start ? stay.start : end))

const personRow = ({ data, user, origin, centre }: Call<object>, memberId: string) => {
  const member = byId(data.members, memberId)
  const person = byId(data.people, member.personId)
  // A person without a picture keeps the empty value instead of getting an address that leads
  // nowhere.
  return {
    picture: person.picture && `${origin}${centre.path}/attachment/${person.picture}`,
    workCenterId: member.workCentreId,
    workCenterName: byId(data.workCentres, member.workCentreId).name[user.language],
    workCenterPeopleId: member.id,
    workCenterPeopleName: person.name[user.language],
    workCenterPeopleNumber: person.number,
    workCenterResourceName: person.position[user.language],
  }
}

interface Entry {
  woopId: string
  workCenterPeopleId: string
  startTime: string | null
  endTime: string
  actualInvest: string
}

/**
 * The checks shared by entering and leaving. Without a usable start time the current time of the
 * call's world is used.
 */
const entering = ({ data, sent, world }: Call<Entry>) => {
  const task = openTask(data, sent.woopId)
  const member = data.members.find(({ id }) => id === sent.workCenterPeopleId)
  if (!member) throw new Refusal('工作中心人员不存在', 'This person is not in the work centre')
  return { task, memberId: member.id, start: slashed(sent.startTime) || clock(world.now()) }
}

/** Who works on a task, and when. */
export const operations = [
  get(area, 'getWoLaborList', ofTask, (call) => {
    const task = call.data.tasks.find(({ id }) => id === call.sent.woopId)
    // An unknown task gives an empty list here and no stays below, so the answer is empty rather
    // than a refusal.
    const listed = task ? [task.memberId, ...task.participants] : []
    const entered = call.data.stays.filter(({ taskId }) => taskId === task?.id).map(({ memberId }) => memberId)
    // The set drops repeats and keeps the first position. With member 7, participant 9 and stays
    // of 9 and 12, the answer is 7, 9, 12. An id of "0" stands for nobody and is left out.
    return [...new Set([...listed, ...entered])]
      .filter((memberId) => memberId !== '0')
      .map((memberId) => {
        const { picture, ...person } = personRow(call, memberId)
        return { id: memberId, ...person, userPicture: picture }
      })
  }),

  get(area, 'getLaborTransList', ['workCenterPeopleId', ...ofTask, ...paged], (call) => {
    const { woopId, workCenterPeopleId } = call.sent
    const rows = call.data.stays
      .filter(({ taskId, memberId }) => taskId === woopId && (!workCenterPeopleId || memberId === workCenterPeopleId))
      .map(({ id, memberId, start, end }) => {
        const { picture, ...person } = personRow(call, memberId)
        return { woLaborId: id, woopId, ...person, userImg: picture, startTime: start, endTime: end }
      })
    return pageOf(rows, call.sent)
  }),

  post<Entry>(area, 'postWoLaborEnter', (call) => {
    const { task, memberId, start } = entering(call)
    // enter would quietly ignore a second entry, so the refusal has to come from here.
    if (openStays(call.data, task, memberId).length) throw new Refusal('该人员已在场', 'This person is on site already')
    // "N" adds the person to the task without starting a stay, so no time is recorded.
    if (call.sent.actualInvest === 'N') join(task, memberId)
    else enter(call.data, task, memberId, start)
  }),

  post<Entry>(area, 'postWoLaborEnterAndExit', (call) => {
    const { task, memberId, start } = entering(call)
    const end = slashed(call.sent.endTime)
    // Times are compared as text, which needs both in the same format. An empty end sorts before
    // any start and is refused too, so no open stay is created by this operation.
    if (end < start) throw new Refusal('离场时间不能早于入场时间', 'Nobody can leave before he has come')
    enter(call.data, task, memberId, start, end)
  }),

  post<Entry>(area, 'postWoLaborExit', (call) => {
    // An exit takes its time from the same field as an entry, startTime, or else from the clock.
    const { task, memberId, start: now } = entering(call)
    if (!openStays(call.data, task, memberId).length) throw new Refusal('该人员不在场', 'This person is not on site')
    // leave moves an end that lies before the start up to the start: a stay begun at 10:00 and
    // ended at 09:00 is stored as ending at 10:00.
    leave(call.data, task, now, memberId)
  }),

  post<{ woLaborId: string }>(area, 'deleteWoLaborDetail', ({ data, sent }) => {
    const stay = data.stays.find(({ id }) => id === sent.woLaborId)
    if (!stay) throw new Refusal('工时记录不存在', 'The labour record does not exist')
    // Called only for its refusal: the stays of an ended task can no longer be deleted.
    openTask(data, stay.taskId)
    data.stays.splice(data.stays.indexOf(stay), 1)
  }),
]
