import type { Dayjs } from 'dayjs'
import { serverTime, slashed } from '../server-time'
import { typedNumber } from '../typed-numbers'

/** The ways to plan work, in the order in which they are offered. The last records work that is done already. */
export const planTypes = {
  immediate: { label: 'LBL_ASAP_FULL', skdStatus: 'ASAP' },
  arrange: { label: 'LBL_WORKPLAN_SPECIFIED', skdStatus: 'RELEASED' },
  undetermined: { label: 'LBL_WORKPLAN_PENDING', skdStatus: 'PENDING' },
  supplement: { label: 'LBL_WORKPLAN_COMPLETED', skdStatus: 'ASAP' },
} as const

export type PlanType = keyof typeof planTypes

export const durationUnits = {
  DAY: { label: 'LBL_TIME_DAY_SHORT', ms: 86_400_000 },
  HOUR: { label: 'LBL_TIME_HOUR_SHORT', ms: 3_600_000 },
  MINUTE: { label: 'LBL_TIME_MINITE_SHORT', ms: 60_000 },
} as const

export type DurationUnit = keyof typeof durationUnits

/** What a tap chooses; each counts in hours, whatever it shows. */
export const quickDurations = [
  { figure: 30, label: 'LBL_TIME_MINITE_SHORT', hours: 0.5 },
  ...[1, 2, 3, 5, 8, 16].map((hours) => ({ figure: hours, label: 'LBL_TIME_HOUR_SHORT', hours })),
  { figure: 1, label: 'LBL_TIME_DAY_SHORT', hours: 24 },
  { figure: 2, label: 'LBL_TIME_DAYS_SHORT', hours: 48 },
]

const longest = 36_500 * durationUnits.DAY.ms

type PlanEnds = Pick<Plan, 'schedualedStart' | 'schedualedFinish'>

/** When the work is done. Its ends are minutes of the user's clock, "YYYY/MM/DD HH:mm", and empty while not set. */
export interface Plan {
  workPlanType: PlanType | ''
  skdStatus: string
  durationSchedualed: number | null
  durationUom: DurationUnit
  schedualedStart: string
  schedualedFinish: string
  /** The ends that somebody has picked: every duration counts from them. Those of a stored plan count as picked. */
  picked?: PlanEnds
}

export type PlanEvent =
  | { kind: 'type'; type: PlanType }
  | { kind: 'duration'; value: number | null; unit: DurationUnit }
  | { kind: 'start' | 'finish'; value: string }
  | { kind: 'unpublished'; on: boolean }

/** What the user has to be told about an event. */
export type PlanNotice = 'tooLong' | 'startAfterFinish' | 'finishBeforeStart' | 'beforeFailure'

export interface PlanSetting {
  now: Dayjs
  /** Finished work can't have begun before the failure that it mended. */
  failureTime?: string
}

interface PlanStep {
  plan: Plan
  notice?: PlanNotice
}

export const freshPlan = (): Plan => ({
  workPlanType: 'immediate',
  skdStatus: 'ASAP',
  durationSchedualed: null,
  durationUom: 'HOUR',
  schedualedStart: '',
  schedualedFinish: '',
})

const written = (time: Dayjs | string | null | undefined, pattern: string) => {
  const moment = typeof time === 'object' && time ? time : serverTime(time)
  return moment.isValid() ? moment.format(pattern) : ''
}

/** A time as the forms hold it; empty for what is no time. */
export const minuteText = (time: Dayjs | string | null | undefined) => written(time, slashed.minute)

/** A time as the server takes it from the forms. */
export const sentTime = (time: string, pattern = slashed.second) => written(time, pattern) || null

export const unitOf = (code: unknown, otherwise: DurationUnit = 'HOUR') =>
  typeof code === 'string' && Object.hasOwn(durationUnits, code) ? (code as DurationUnit) : otherwise

/** Null for what is no length of time. */
export const durationOf = (value: unknown) => {
  const figure = typedNumber(value) ?? NaN
  return figure >= 0 ? figure : null
}

export const isBackEntry = ({ workPlanType }: Plan) => workPlanType === 'supplement'

/** The user picks the start and the finish. */
export const showStartEndTime = (plan: Plan) => plan.workPlanType === 'arrange' || isBackEntry(plan)

/** The plan types that the user's record names; all of them when it names none. */
export const permittedPlanTypes = (workorderPlan: string | readonly string[] | null | undefined) =>
  (Object.keys(planTypes) as PlanType[]).filter(
    (type) => !workorderPlan?.length || workorderPlan.includes(type.toUpperCase()),
  )

const ruledOut: Record<string, readonly PlanType[]> = {
  ASAP_ONLY: ['arrange', 'undetermined'],
  APPT_REQUIRED: ['immediate', 'arrange', 'undetermined', 'supplement'],
  SKD_REQUIRED: ['immediate'],
}

/** What the scheduling mode of a work-order type leaves of them. */
export const offeredPlanTypes = (permitted: readonly PlanType[], skdMode = '') =>
  permitted.filter((type) => !ruledOut[skdMode]?.includes(type))

/** The first of some plan types that a stored schedule state stands for. */
export const planTypeOf = (skdStatus: string, among: readonly PlanType[]) =>
  among.find((type) => planTypes[type].skdStatus === (skdStatus === 'FIXED' ? 'RELEASED' : skdStatus))

/** The earliest and the latest time that both pickers offer. */
export const planLimits = (plan: Plan, { now, failureTime }: PlanSetting) => ({
  start:
    (plan.workPlanType === 'arrange' ? minuteText(now) : isBackEntry(plan) && minuteText(failureTime)) ||
    '1900/01/01 00:00',
  end: isBackEntry(plan) ? minuteText(now) : '2100/01/01 00:00',
})

const lengthOf = ({ durationSchedualed, durationUom }: Plan) =>
  Math.round((durationSchedualed ?? 0) * durationUnits[durationUom].ms)

const moved = (time: string, ms: number) => minuteText(serverTime(time).add(ms, 'millisecond'))
const withFinish = (plan: Plan): Plan => ({ ...plan, schedualedFinish: moved(plan.schedualedStart, lengthOf(plan)) })
const withStart = (plan: Plan): Plan => ({ ...plan, schedualedStart: moved(plan.schedualedFinish, -lengthOf(plan)) })
const noEnds: PlanEnds = { schedualedStart: '', schedualedFinish: '' }
const pickedEnds = ({ schedualedStart, schedualedFinish, picked }: Plan) =>
  picked ?? { schedualedStart, schedualedFinish }
const fromNow = (plan: Plan, now: Dayjs) => withFinish({ ...plan, schedualedStart: minuteText(now) })
const spanOf = (plan: Plan) => serverTime(plan.schedualedFinish).diff(serverTime(plan.schedualedStart))

/** The duration between the two ends, rounded down to a tenth of its unit. */
const measured = (plan: Plan): Plan => ({
  ...plan,
  durationSchedualed: Math.floor((spanOf(plan) * 10) / durationUnits[plan.durationUom].ms) / 10,
})

const chooseType = (before: Plan, type: PlanType, now: Dayjs): Plan => {
  const plan = { ...before, workPlanType: type, skdStatus: planTypes[type].skdStatus, picked: undefined }
  return type === 'immediate'
    ? fromNow({ ...plan, durationSchedualed: plan.durationSchedualed ?? 0 }, now)
    : { ...plan, ...noEnds, durationSchedualed: 0 }
}

/** A picked start stays, else the finish. Finished work never ends after now. */
const fitEnds = (plan: Plan, { schedualedStart, schedualedFinish }: PlanEnds, now: string): Plan => {
  if (!schedualedStart && !schedualedFinish) return plan
  const fitted = schedualedStart ? withFinish({ ...plan, schedualedStart }) : withStart({ ...plan, schedualedFinish })
  if (!isBackEntry(plan) || fitted.schedualedFinish <= now) return fitted
  return withStart({ ...plan, schedualedFinish: schedualedFinish && schedualedFinish < now ? schedualedFinish : now })
}

const changeDuration = (asked: Plan, { now, failureTime }: PlanSetting): PlanStep => {
  const picked = pickedEnds(asked)
  const changed = { ...asked, picked }
  if (lengthOf(changed) > longest)
    return { plan: { ...changed, ...noEnds, durationSchedualed: null }, notice: 'tooLong' }
  if (!changed.durationSchedualed) return { plan: { ...changed, ...noEnds } }
  if (changed.workPlanType === 'immediate') return { plan: fromNow(changed, now) }
  if (!showStartEndTime(changed)) return { plan: changed }

  const plan = fitEnds(changed, picked, minuteText(now))
  return isBackEntry(plan) &&
    !picked.schedualedStart &&
    serverTime(plan.schedualedStart).isBefore(serverTime(minuteText(failureTime)))
    ? { plan: { ...plan, durationSchedualed: null, schedualedStart: '' }, notice: 'beforeFailure' }
    : { plan }
}

const pickEnd = (before: Plan, end: 'start' | 'finish', value: string): PlanStep => {
  const pick = { [end === 'start' ? 'schedualedStart' : 'schedualedFinish']: value }
  const plan: Plan = { ...before, ...pick, picked: { ...noEnds, ...pick } }
  if (!value) return { plan: { ...plan, picked: undefined, durationSchedualed: null } }
  const hasBoth = !!plan.schedualedStart && !!plan.schedualedFinish
  const isMeasured = hasBoth && (isBackEntry(plan) || !plan.durationSchedualed)
  if (hasBoth && (isMeasured || end === 'finish') && spanOf(plan) < 0) {
    return { plan: before, notice: end === 'start' ? 'startAfterFinish' : 'finishBeforeStart' }
  }

  if (isMeasured) return { plan: measured({ ...plan, picked: { ...pickedEnds(before), ...pick } }) }
  if (!plan.durationSchedualed) return { plan }
  return { plan: end === 'start' ? withFinish(plan) : withStart(plan) }
}

/** The plan after something that the user did; duration, start and finish stay in step. */
export const nextPlan = (plan: Plan, event: PlanEvent, setting: PlanSetting): PlanStep => {
  switch (event.kind) {
    case 'type':
      return { plan: chooseType(plan, event.type, setting.now) }
    case 'duration':
      return changeDuration({ ...plan, durationSchedualed: event.value, durationUom: event.unit }, setting)
    case 'unpublished':
      return { plan: { ...plan, skdStatus: event.on ? 'FIXED' : 'RELEASED' } }
    default:
      return pickEnd(plan, event.kind, minuteText(event.value))
  }
}
