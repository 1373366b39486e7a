import { expect, it } from 'vitest'
import { specialStatusFormat, type TaggedTask } from './task-tags'

const released = (planned: string, actual: string): TaggedTask => ({
  skdStatus: 'RELEASED',
  woopSchedualedFinish: planned,
  woopActualFinish: actual,
})

it.each<[TaggedTask, string[]]>([
  [{}, []],
  [{ materialUpstatusCode: 'ISAPPLIED', needShut: false, downtimeStart: '2024-03-05' }, ['Parts']],
  [{ skdStatus: 'ASAP', slaCommitmentStatus: 'SUCCESS' }, ['Fast', 'SLACompleted']],
  [{ needShut: true, skdStatus: 'PENDING', slaCommitmentStatus: 'START' }, ['NeedHalt', 'Planing', 'SLATrack']],
  [{ needShut: 'true', downtimeStart: '2024-03-05', downtimeFinish: '2024-03-06' }, ['HaltRecovery']],
  [released('2024-03-05 10:00:00', ''), ['Planned']],
  [released('2024-03-05 10:00:00', '2024/03/05 10:00:00.0'), ['OnSchedule']],
  [released('2024-03-05 10:00:00', '2024-03-05 10:00:01'), ['Overdue']],
])('tags %j as %j', (task, tags) => {
  expect(specialStatusFormat(task)).toEqual(tags)
})

it('leaves the schedule state where the lists read it', () => {
  const task: TaggedTask = {
    materialUpstatusCode: 'COMPLETED',
    needShut: 'true',
    downtimeStart: '2024-03-05 08:00:00',
    skdStatusCode: 'RELEASED',
    woopSchedualedFinish: '2024-03-05 11:00:00',
    woopActualFinish: '2024-03-05 10:00:00',
    slaCommitmentStatus: 'FAIL',
  }
  expect(specialStatusFormat(task)).toEqual(['PartsSend', 'Halting', 'OnSchedule', 'SLADelay'])
  expect(task.skdStatus).toBe('RELEASED')
})
