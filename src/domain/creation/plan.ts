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
  /** The plan for which an end was picked that has changed more than itself. An end that corrects it starts from there. */
  basis?: Plan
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

/** Work to come, as it was stored: nobody has picked an end of it. */
const isStored = (plan: Plan) => !plan.picked && !!plan.schedualedStart && !!plan.schedualedFinish && !isBackEntry(plan)

/** The duration between the two ends, rounded down to a tenth of its unit. Less than that of a day counts in hours. */
const measured = (plan: Plan): Plan => {
  const tenths = spanOf(plan) * 10
  const durationUom =
    tenths && tenths < durationUnits[plan.durationUom].ms && plan.durationUom === 'DAY' ? 'HOUR' : plan.durationUom
  return { ...plan, durationUom, durationSchedualed: Math.floor(tenths / durationUnits[durationUom].ms) / 10 }
}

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

  const plan = fitEnds({ ...changed, picked: isStored(asked) ? undefined : picked }, picked, minuteText(now))
  return isBackEntry(plan) &&
    !picked.schedualedStart &&
    serverTime(plan.schedualedStart).isBefore(serverTime(minuteText(failureTime)))
    ? { plan: { ...plan, durationSchedualed: null, schedualedStart: '' }, notice: 'beforeFailure' }
    : { plan }
}

/** A duration stays as it was entered for as long as it needs not change. */
const between = (plan: Plan, ends: PlanEnds): Plan => {
  const next = { ...plan, ...ends }
  return plan.durationSchedualed && spanOf(next) === spanOf(plan) ? next : measured(next)
}

/** A start takes the finish along. In finished work a picked finish stays, and any other is at the latest now. */
const pickStart = (before: Plan, basis: Plan | undefined, schedualedStart: string, now: string): Plan | PlanNotice => {
  const { schedualedStart: start, schedualedFinish, durationSchedualed } = before
  const picked = { ...noEnds, schedualedStart }
  if (start && schedualedFinish && !isBackEntry(before)) {
    const by = serverTime(schedualedStart).diff(serverTime(start))
    return between({ ...before, picked }, { schedualedStart, schedualedFinish: moved(schedualedFinish, by) })
  }

  const isPicked = !!schedualedFinish && schedualedFinish === pickedEnds(before).schedualedFinish
  if (isPicked && (isBackEntry(before) || !durationSchedualed)) {
    const ends = { schedualedStart, schedualedFinish }
    return schedualedStart > schedualedFinish ? 'startAfterFinish' : between({ ...before, picked: ends }, ends)
  }

  const plan = { ...(basis ?? before), schedualedStart, picked }
  if (!plan.durationSchedualed) return plan
  const fitted = withFinish(plan)
  if (!isBackEntry(plan) || fitted.schedualedFinish <= now) return fitted
  return { ...measured({ ...plan, schedualedFinish: now }), basis: plan }
}

const dayOf = (time: string) => time.slice(0, 10)

/**
 * The start of stored work with another finish. It stays, but what takes a day at most moves to a later one as a whole:
 * at its own hour, where it stands there already or its length allows it.
 */
const startOfStored = (before: Plan, stored: Plan, finish: string) => {
  const { schedualedStart, schedualedFinish } = stored
  const later = serverTime(dayOf(finish)).diff(serverTime(dayOf(schedualedFinish)))
  if (later <= 0 || spanOf(stored) > durationUnits.DAY.ms) return schedualedStart
  const asLongAs = (plan: Plan) => moved(finish, -spanOf(plan))
  const usual = moved(schedualedStart, later)
  return usual <= finish && [before.schedualedStart, asLongAs(before)].includes(usual) ? usual : asLongAs(stored)
}

/** A finish leaves the start alone, unless that was only worked out. */
const pickFinish = (before: Plan, basis: Plan | undefined, schedualedFinish: string): Plan | PlanNotice => {
  const stored = !isBackEntry(before) && (basis ?? (isStored(before) && before))
  const schedualedStart = stored ? startOfStored(before, stored, schedualedFinish) : before.schedualedStart
  const picked = { ...noEnds, schedualedFinish }
  if (stored || (schedualedStart && schedualedStart === pickedEnds(before).schedualedStart)) {
    if (schedualedFinish < schedualedStart) return 'finishBeforeStart'
    const ends = { schedualedStart, schedualedFinish }
    if (!stored) return between({ ...before, picked: ends }, ends)
    const isMoved = schedualedStart !== stored.schedualedStart
    const plan = { ...stored, skdStatus: before.skdStatus, picked: isMoved ? picked : undefined, basis: stored }
    return between(plan, ends)
  }

  const plan = { ...before, schedualedFinish, picked }
  return plan.durationSchedualed ? withStart(plan) : plan
}

/** The plan after something that the user did; duration, start and finish stay in step. */
export const nextPlan = (before: Plan, event: PlanEvent, setting: PlanSetting): PlanStep => {
  const { basis, ...plan } = before
  switch (event.kind) {
    case 'type':
      return { plan: chooseType(plan, event.type, setting.now) }
    case 'duration':
      return changeDuration({ ...plan, durationSchedualed: event.value, durationUom: event.unit }, setting)
    case 'unpublished':
      return { plan: { ...before, skdStatus: event.on ? 'FIXED' : 'RELEASED' } }
  }

  const time = minuteText(event.value)
  const isStart = event.kind === 'start'
  if (!time) {
    const end = isStart ? 'schedualedStart' : 'schedualedFinish'
    return { plan: { ...plan, [end]: '', picked: undefined, durationSchedualed: null } }
  }
  const next = isStart ? pickStart(plan, basis, time, minuteText(setting.now)) : pickFinish(plan, basis, time)
  return typeof next === 'string' ? { plan: before, notice: next } : { plan: next }
}
