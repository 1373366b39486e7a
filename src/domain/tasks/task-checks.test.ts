/*
 * Checks which gap stops the start, completion or closing of a task, judged by the first one
 * found, and where the wide page and the phone differ. Each case lays its changes over a form that
 * has no gap by itself.
 */
import { expect, test } from 'vitest'
import { firstGap } from '../ordered-checks'
import { taskChecks, wideTaskChecks, type CheckedTask, type GuardedStep } from './task-checks'
import type { AttachmentClass, TaskRecord } from './task-record'

/**
 * One of two demanded pieces is issued, which is told only once a case sets materialCheck.
 */
const form = (task: Partial<TaskRecord>, more: Partial<CheckedTask>): CheckedTask => ({
  taskDetailData: { woId: '1', woopId: '2', woopStatusCode: 'INPRG', ...task },
  woTypeDetail: {},
  attachList: [],
  extendedFields: [],
  judgeCheckCompleted: true,
  taskMaterialData: { materialsDemand: [{ needQty: 2, issueQty: 1 }], materialsReturn: [] },
  acceptanceData: [],
  taskMalfunction: [],
  assetMalRelation: true,
  ...more,
})

/**
 * The class has the id that both files below carry, so they count for it.
 */
const photos = (kind: Partial<AttachmentClass>) => ({
  woTypeAttClassList: [{ attTypeId: '5', attTypeName: '照片', ...kind }],
})
const two = { attachList: ['a', 'b'].map((uid) => ({ uid, name: uid, url: uid, type: 'image', attTypeId: '5' })) }
/**
 * With AUTO, what is otherwise asked at closing already stops the completion.
 */
const auto = { woTypeClosedRules: 'AUTO' }
const atClosing = photos({ requiredFlag: true, showNode: 'CLOSE' })
const atMostOne = photos({ qty_ctl: 'NO_MORE_THAN', qty_attach: 1 })

// Two files against exactly 3 ask for another, and against at most 1 for a deletion. Where the
// return of materials and judgeCheckCompleted are both open, the return is told, so the order of
// the checks matters.
test.each<[GuardedStep, Partial<TaskRecord>, Partial<CheckedTask>, string | undefined]>([
  ['start', atClosing, {}, undefined],
  [
    'start',
    photos({ requiredFlag: true, showNode: 'START', qty_ctl: 'EQUAL_TO', qty_attach: '3' }),
    two,
    '请在【照片】中添加附件',
  ],
  ['complete', atClosing, {}, undefined],
  ['complete', { ...atClosing, ...auto }, {}, '请在【照片】中添加附件'],
  ['complete', atMostOne, two, undefined],
  ['complete', { ...atMostOne, ...auto }, two, '请在【照片】中删除附件'],
  ['complete', { objectCheckFlag: 'REQUIRED', woopAssetId: '0' }, {}, '未绑定设备'],
  ['complete', { materialCheck: 'Must' }, {}, undefined],
  ['complete', { materialCheck: 'Must', ...auto }, {}, '存在未完成的物料投入'],
  ['complete', {}, { woTypeDetail: { itemReturn: 'MUST_RETURN' }, judgeCheckCompleted: false }, '请填写退料信息'],
  [
    'complete',
    { inspectionRoute: true },
    { assetLocGroupsDetail: { workRouteDTOS: [{ routeMust: true }] } },
    '请在巡检路线完成必检项',
  ],
  ['close', atClosing, { acceptanceData: [{ status: 'DRAFT' }] }, '还未完成验收确认，无法关闭工单！'],
  ['close', { malFailureRequiredCode: '3', isFailureType: true }, {}, '请添加故障信息'],
  ['close', { malFailureRequiredCode: '3', isFailureType: true }, { assetMalRelation: false }, undefined],
  ['close', { materialCheck: 'Must' }, {}, '存在未完成的物料投入'],
])('%s with %j and %j: %s', (step, task, more, told) => {
  const gap = firstGap(form(task, more), taskChecks[step])
  // The title stands in where a gap has no text.
  expect(gap?.text ?? gap?.title).toBe(told)
})

// True means that only the wide page stops the step, false that only the phone does.
test.each<[GuardedStep, Partial<TaskRecord>, boolean]>([
  ['start', photos({ showNode: 'START', qty_ctl: 'EQUAL_TO', qty_attach: 3 }), true],
  ['complete', atMostOne, true],
  ['close', photos({ qty_ctl: 'EQUAL_TO', qty_attach: 3 }), true],
  ['complete', { materialCheck: 'Must', ...auto }, false],
  ['close', { materialCheck: 'Must' }, false],
])('Unlike the phone, the wide page stops %s of %j: %s', (step, task, stops) => {
  // Both tables get the same form with two files, so only their checks can make the difference.
  const stopped = [wideTaskChecks, taskChecks].map((checks) => !!firstGap(form(task, two), checks[step]))
  expect(stopped).toEqual([stops, !stops])
})
