/*
 * Works out what still keeps a task from departing, starting, completing or closing, and whether
 * completion or another parallel start may be offered. `checksOf` builds an ordered list of checks
 * for each step, once per strictness. Each check tests the same `CheckedTask` through `missing`
 * and carries the message that goes with it. Nothing is remembered between the two, so a message
 * that names a class or field searches the form again. Orders with the closing rule AUTO meet at
 * completion file and material demands that otherwise wait for the closing.
 */
import { filesOfClass, type ServerFile } from '../capture/attachments'
import { firstEmptyField, type ConfiguredField } from '../configured-fields'
import { hasId } from '../ids'
import type { Check } from '../ordered-checks'
import type { Text } from '../texts'
import { awaitsAcceptance, takesFaults } from './task-display'
import type { AttachmentClass, TaskRecord, WoType } from './task-record'

type Quantity = number | Text

/** What the checks before a task's steps look at. Parts that the type switches off are empty. */
export interface CheckedTask {
  taskDetailData: TaskRecord
  woTypeDetail: WoType
  attachList: readonly ServerFile[]
  extendedFields: readonly ConfiguredField[]
  judgeCheckCompleted: boolean
  taskMaterialData: {
    materialsDemand: readonly { needQty?: Quantity; issueQty?: Quantity }[]
    materialsReturn: readonly unknown[]
  }
  assetLocGroupsDetail?: {
    workRouteDTOS?: readonly { routeMust?: boolean; signInDetailOneResultDTO?: { id?: Text } | null }[] | null
  }
  acceptanceData: readonly { status?: Text }[]
  taskMalfunction: readonly unknown[]
  /**
   * Passed to `takesFaults` as the object having a catalogue; while it is false, no check asks for
   * a fault.
   */
  assetMalRelation: boolean
}

type TaskCheck = Check<CheckedTask>
/**
 * Picks the classes that a file check looks at; only the truthiness of the result matters.
 */
type Counts = (kind: AttachmentClass, task: TaskRecord) => unknown

const closesItself = (task: TaskRecord) => task.woTypeClosedRules === 'AUTO'

/**
 * Returns the first class in list order that is both selected by `counts` and failing, or
 * undefined when there is none or the task has no class list. Files are matched to a class by
 * `attTypeId`.
 */
const firstClass = (form: CheckedTask, counts: Counts, fails: (kind: AttachmentClass, files: number) => unknown) =>
  form.taskDetailData.woTypeAttClassList?.find(
    (kind) => counts(kind, form.taskDetailData) && fails(kind, filesOfClass(form.attachList, kind.attTypeId).length),
  )

const filesThere = (counts: Counts): TaskCheck => {
  const empty = (form: CheckedTask) => firstClass(form, counts, ({ requiredFlag }, files) => requiredFlag && !files)
  // The title may only be built for a form on which `missing` has found a class; without one, the
  // `!` hides an undefined and reading the name throws.
  return { missing: empty, title: (form) => `请在【${empty(form)!.attTypeName}】中添加附件`, field: 'attachment' }
}

/**
 * With a quantity of 2, EQUAL_TO fails at 1 or 3 files and NO_MORE_THAN fails from 3 on. Any other
 * rule passes.
 */
const filesCounted = (counts: Counts): TaskCheck => {
  const wrong = (form: CheckedTask) =>
    firstClass(form, counts, ({ qty_ctl: rule, qty_attach: number }, files) =>
      rule === 'EQUAL_TO' ? files !== Number(number) : rule === 'NO_MORE_THAN' && files > Number(number),
    )
  return {
    missing: wrong,
    title: (form) => `附件数量限制为${wrong(form)!.qty_attach}`,
    text: (form) => `请在【${wrong(form)!.attTypeName}】中${wrong(form)!.qty_ctl === 'EQUAL_TO' ? '添加' : '删除'}附件`,
    field: 'attachment',
  }
}

/**
 * An optional class with EQUAL_TO is left out, so a user who adds no file to it is not held up.
 */
const countedAtClosing: Counts = (kind) => kind.requiredFlag || kind.qty_ctl === 'NO_MORE_THAN'

const fieldsFilled = (title: string): TaskCheck => ({
  // `firstEmptyField` gives a position, and 0 is a valid one, hence `>= 0` and not a truthiness
  // test.
  missing: ({ extendedFields }) => firstEmptyField(extendedFields) >= 0,
  title,
  // The position becomes part of the field's name: the third field being empty gives
  // `extendedFields2`.
  field: ({ extendedFields }) => `extendedFields${firstEmptyField(extendedFields)}`,
})

/** What a step says while checks that are due before it are open. */
export const openChecksText = {
  depart: 'LBL_CHECKLIST_NOT_FINISHED',
  start: '存在未检的开工前检查项',
  complete: '存在未检的完工前检查项',
}

const checksDone = (text: string): TaskCheck => ({ missing: (form) => !form.judgeCheckCompleted, text, toast: true })

/**
 * Quantities may be texts, so 5 and "5" match, and a missing one counts as 0. The test is for
 * inequality: issuing more than needed leaves the demand open as well.
 */
const hasOpenDemand = ({ taskMaterialData }: CheckedTask) =>
  taskMaterialData.materialsDemand.some(({ needQty, issueQty }) => Number(needQty ?? 0) !== Number(issueQty ?? 0))

export const lacksMaterials = (form: CheckedTask) => form.taskDetailData.materialCheck === 'Must' && hasOpenDemand(form)

const materialsIssued: TaskCheck = { missing: lacksMaterials, title: '存在未完成的物料投入', field: 'materialcheck' }

/** The user may complete with open demands, but is asked. */
export const asksAboutMaterials = (form: CheckedTask) =>
  closesItself(form.taskDetailData) && form.taskDetailData.materialCheck === 'MAUNAL' && hasOpenDemand(form)

/**
 * `takesFaults` is also false for viewers and for submitted, cancelled or closed tasks, so nobody
 * is asked for a fault that he cannot add.
 */
export const lacksFault = ({ taskDetailData: task, assetMalRelation, taskMalfunction }: CheckedTask) =>
  task.malFailureRequiredCode === '3' && takesFaults(task, assetMalRelation) && !taskMalfunction.length

export type GuardedStep = 'depart' | 'start' | 'complete' | 'close'

const atStart: Counts = ({ showNode }) => showNode === 'START'
/** An order that closes with its task needs at the completion what others need at the closing. */
const atCompletion: Counts = ({ showNode }, task) => closesItself(task) || showNode !== 'CLOSE'

interface Strictness {
  /** The number of files is held to its rule in classes that are not required, too. */
  countsAllFiles: boolean
  /** Demanded materials must have been issued. */
  needsMaterials: boolean
}

/** What each step asks for, in order. A `toast` is the page's warning strip. */
const checksOf = ({ countsAllFiles, needsMaterials }: Strictness): Record<GuardedStep, readonly TaskCheck[]> => ({
  depart: [checksDone(openChecksText.depart)],

  start: [
    filesThere(atStart),
    filesCounted((kind, task) => atStart(kind, task) && (countsAllFiles || kind.requiredFlag)),
    checksDone(openChecksText.start),
  ],

  complete: [
    filesThere(atCompletion),
    filesCounted(
      (kind, task) =>
        atCompletion(kind, task) &&
        (countsAllFiles || (closesItself(task) ? countedAtClosing(kind, task) : kind.requiredFlag)),
    ),
    fieldsFilled('请填写必填信息'),
    {
      missing: ({ taskDetailData: task }) => task.objectCheckFlag === 'REQUIRED' && !hasId(task.woopAssetId),
      title: '未绑定设备',
    },
    {
      ...materialsIssued,
      // Must follow the spread to replace its `missing`. Orders that do not close themselves are
      // asked for materials at the closing instead.
      missing: (form) => needsMaterials && closesItself(form.taskDetailData) && lacksMaterials(form),
    },
    {
      missing: (form) =>
        form.woTypeDetail.itemReturn === 'MUST_RETURN' && !form.taskMaterialData.materialsReturn.length,
      title: '请填写退料信息',
    },
    {
      // Only points with `routeMust` count, and a sign-in result without an id leaves its point
      // open.
      missing: ({ taskDetailData: task, assetLocGroupsDetail: group }) =>
        task.inspectionRoute &&
        group?.workRouteDTOS?.some((point) => point.routeMust && !point.signInDetailOneResultDTO?.id),
      title: '请在巡检路线完成必检项',
    },
    checksDone(openChecksText.complete),
  ],

  close: [
    { missing: (form) => awaitsAcceptance(form.acceptanceData), text: '还未完成验收确认，无法关闭工单！', toast: true },
    { missing: lacksFault, title: '请添加故障信息', field: 'failure' },
    filesThere(() => true),
    filesCounted((kind, task) => countsAllFiles || countedAtClosing(kind, task)),
    fieldsFilled('LBL_INPUT_GENERAL_HINT'),
    ...(needsMaterials ? [materialsIssued] : []),
  ],
})

export const taskChecks = checksOf({ countsAllFiles: false, needsMaterials: true })
/**
 * An optional class with EQUAL_TO 2 and no files passes the start in `taskChecks` but fails it
 * here, while materials are not asked for at any step.
 */
export const wideTaskChecks = checksOf({ countsAllFiles: true, needsMaterials: false })

/** Nothing seems left to enter, so that the user may be offered to complete the task. */
export const completeConfirmFlag = (form: CheckedTask) => {
  const { checkManual, malFailureRequiredCode: code } = form.taskDetailData
  // Stricter than `lacksFault`: code "2" also needs a recorded fault here, though it does not
  // block the closing.
  const faultsDone =
    code === '0' ||
    code === '1' ||
    !form.assetMalRelation ||
    ((code === '2' || code === '3') && form.taskMalfunction.length > 0)
  const materialsDone = form.woTypeDetail.itemRequired !== 'REQUIRED' || !lacksMaterials(form)
  // `checkManual` must be exactly false; null or undefined withholds the offer.
  return checkManual === false && form.judgeCheckCompleted && faultsDone && materialsDone
}

/** Whether a user with tasks in progress may begin one more: never without a limit, and never beyond it. */
export const parallelStart = (running: number, limit: Quantity | undefined) => {
  // A missing or non-numeric limit becomes 0, which leaves both `reached` and `allowed` false.
  // With a limit of "3", 2 running tasks allow one more and 3 reach it.
  const most = Number(limit) || 0
  return { most, reached: most > 0 && running >= most, allowed: running < most }
}
