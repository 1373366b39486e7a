import { computed, shallowReactive } from 'vue'
import { told } from '@/core/http'
import { zonedNow } from '@/core/times'
import { dropFoundWarranty, takeActivityName, takeContact, takeCustomerAddresses } from '@/domain/creation/choices'
import { setFields, setReferences, withEntered } from '@/domain/creation/fields'
import { isCopyLocked, type CreationForm } from '@/domain/creation/form'
import { overrunLimit } from '@/domain/creation/overrun'
import { requires, shows } from '@/domain/creation/switches'
import { warrantyOf } from '@/domain/creation/warranty'
import { hasId } from '@/domain/ids'
import { createService } from '@/services/creation/create-service'
import { getCustomerInfo as readCustomer } from '@/services/customers/customers'
import { taskDetailService } from '@/services/tasks/task-detail'
import type { CreationProfile } from './profile'

/** The form can be filled in without their answers. */
const helpful = new Set(['siteLocation', 'asset', 'rules', 'activities', 'warranty', 'customer'])

/** These follow from the form's values by themselves: its load does not wait for them. */
const followed = new Set(['orderCentre', 'overrun'])

/**
 * Questions to the server of which only the newest of each name is heard. A question is in one of these states:
 * - **running**: it stands in `newest`, and whoever has asked waits for `ask`;
 * - **answered**: its answer has been taken, and `ask` was true;
 * - **outdated**: a newer one, or `forget`, has taken its place; its answer is dropped, and `ask` is false;
 * - **failed while the form loads**: `ask` rejects, and with it the load, unless the form can do without the answer
 *   (`helpful`) or the load does not wait for it (`followed`);
 * - **missing**: failed once the form stands. `ask` goes on waiting, and the form shows a retry, until `retry`, `settled`
 *   or the next question of its name sends it on.
 *
 * `settled` is for a save: it asks once more for all that is missing, and rejects when that fails again.
 */
const createQuestions = (isLoading: () => boolean) => {
  const newest = new Map<string, symbol>()
  const running = new Set<Promise<unknown>>()
  /** Asks again. */
  const missing = shallowReactive(new Map<string, () => void>())
  let tellWaiting = (_failure: unknown) => {}

  const resume = (name: string) => {
    const again = missing.get(name)
    missing.delete(name)
    again?.()
  }

  /** The answer to what has been asked so far is no longer wanted. */
  const forget = (...names: string[]) =>
    names.forEach((name) => {
      newest.delete(name)
      resume(name)
    })

  /** True when the answer was still wanted. */
  const ask = async <Answer>(name: string, question: () => Promise<Answer>, take: (answer: Answer) => void) => {
    forget(name)
    const mine = Symbol(name)
    newest.set(name, mine)
    const isWanted = () => newest.get(name) === mine
    while (isWanted()) {
      try {
        const answer = await question()
        if (isWanted()) take(answer)
        return isWanted()
      } catch (failure) {
        told(failure)
        if (helpful.has(name)) return isWanted()
        if (isLoading() && !followed.has(name)) throw failure
        tellWaiting(failure)
        if (isWanted()) await new Promise<void>((again) => missing.set(name, again))
      }
    }
    return false
  }

  /** Lets work that a tap has started run on by itself. The user has read about what fails in it. */
  const follow = (work: Promise<unknown>) => {
    const ended = work.catch(told).finally(() => running.delete(ended))
    running.add(ended)
  }

  const retry = () => [...missing.keys()].forEach(resume)

  /** Resolves when no such work is left. What is missing is asked for again, and rejects when it fails once more. */
  const settled = async () => {
    retry()
    const failure = new Promise<never>((_, reject) => (tellWaiting = reject))
    failure.catch(() => {})
    while (running.size) await Promise.race([Promise.allSettled(running), failure])
  }

  return { ask, forget, follow, settled, retry, isMissing: computed(() => missing.size > 0) }
}

/**
 * What the server says about the form's choices. An answer belongs to the choices that were asked about, and never
 * replaces what the user has set while it was on its way.
 */
export const createLookups = (form: CreationForm, profile: CreationProfile, isLoading: () => boolean) => {
  const questions = createQuestions(isLoading)
  const { ask, forget } = questions
  const { params } = form

  /** The rules replace the assignment only while it is still the one `before`. */
  const getDefaultWorkResPeople = async (before = form.assignment) => {
    forget('rules')
    form.defaultRuleCenterList = []
    if (isCopyLocked(form)) return
    const ofLines = form.managementClassArray.map(({ assignment }) => assignment)
    await ask(
      'rules',
      () => createService.getDefaultWorkResPeople(profile.ruleQuery(form)),
      ({ data }) => {
        if (!data?.length || !profile.changeWorkCenter(form)) return
        form.defaultRuleCenterList = data
        if (form.assignment === before) profile.applyRules(form, data, ofLines)
      },
    )
  }

  const getFields = () =>
    ask(
      'fields',
      () => profile.fields(form),
      (fields) => setFields(form, withEntered(fields, form.extendedFields)),
    )

  /** The site and the class whose references are offered: those of others are dropped. */
  let offeredFor = ''
  const getExtContractFeildFilter = async () => {
    forget('filters')
    const wanted = `${params.siteId},${params.managementClassId}`
    if (wanted !== offeredFor) setReferences(form)
    offeredFor = wanted
    form.extContractFilter = []
    if (!form.extContractFields.length || !params.siteId) return
    const question = () => taskDetailService.getExtContractFeildFilter(params.siteId, params.managementClassId || null)
    await ask('filters', question, (filters) => (form.extContractFilter = filters))
  }

  const getActListApi = async () => {
    forget('activities')
    const { siteId, typeId, assetId, locationId } = params
    if (!profile.createsOrder || !typeId || !(assetId || locationId)) return
    takeActivityName(form)
    await ask(
      'activities',
      () => createService.getActListApi(siteId, typeId, assetId, locationId),
      ({ data }) => {
        form.activityList = data ?? []
        form.showStandardOperation = !!data?.length
      },
    )
  }

  const getMalTheme = async () => {
    forget('faultSets')
    if (!params.assetId && (!params.locationId || profile.faultsNeedAsset)) {
      return void Object.assign(form, { assetMalRelation: false, malRelationFlag: false })
    }
    await ask(
      'faultSets',
      () => createService.getMalTheme(params.locationId, params.assetId, params.siteId),
      ({ data }) => {
        form.assetMalRelation = !!data?.length
        form.malRelationFlag = data?.length === 1 && hasId(data[0]!.failureRelationId)
      },
    )
  }

  const reworkWarranty = async (rework: NonNullable<CreationProfile['reworkWarranty']>) => {
    if (!params.assetId || !shows(form.switches.warrentySource)) return rework(form, [], zonedNow())
    await ask(
      'warranty',
      () => createService.getAssetWarrantyTermList(params.assetId),
      ({ data }) => rework(form, data ?? [], zonedNow()),
    )
  }

  /** The asset that has last said whether it is under warranty. */
  let coveredAsset = ''

  /** A warranty that the user may choose is only proposed while there is none. */
  const getWarranty = async () => {
    forget('warranty')
    if (profile.reworkWarranty) return reworkWarranty(profile.reworkWarranty)
    const { warrentySource, warrentyConfig } = form.switches
    const { assetId } = params
    const isLocked = warrentySource === 'LOCKED'
    const isOfType = !!profile.typeBringsWarranty?.(form)
    if (assetId !== coveredAsset && !isOfType) dropFoundWarranty(form)
    if (!assetId || !shows(warrentySource) || (params.warranty && isOfType)) return
    await ask(
      'warranty',
      () => createService.getAssetWarrantyTermList(assetId),
      ({ data }) => {
        // Also of a warranty that came with the form it shows whether it is the asset's.
        const found = warrantyOf(data ?? [], warrentyConfig, zonedNow())
        if (isLocked || !params.warranty) Object.assign(params, found)
        Object.assign(form, { workedOutWarranty: found.warranty, warrantyDisabled: isLocked })
        coveredAsset = assetId
      },
    )
  }

  const getCustomerInfo = async () => {
    forget('customer')
    form.customerContacts = []
    if (!params.customerId) return takeCustomerAddresses(form, {})
    await ask(
      'customer',
      () => readCustomer(params.customerId),
      ({ data }) => {
        form.customerContacts = data?.contacts ?? []
        if (profile.takesCustomerContact) takeContact(form, data ?? {})
        takeCustomerAddresses(form, data ?? {})
      },
    )
  }

  const GetWorkCenterInfoById = async () => {
    forget('orderCentre')
    Object.assign(form, { woWorkCenterId: '', woWorkCenterPeopleId: '' })
    const { workcenterId } = form.assignment
    if (!profile.createsOrder || !workcenterId) return
    await ask(
      'orderCentre',
      () => createService.GetWorkCenterInfoById(workcenterId),
      ({ data }) => {
        form.woWorkCenterId = data?.workCenterId ?? ''
        form.woWorkCenterPeopleId = data?.workCenterPeorleId ?? ''
      },
    )
  }

  const refreshOvertimeReportBtn = async () => {
    forget('overrun')
    const finish = form.plan.schedualedFinish
    const { slaRules } = profile
    if (!slaRules || !requires(form.switches.reportingKey) || !finish || !params.typeId || !params.priorityId) {
      form.overTimeReportTimeStamp = ''
      return
    }
    await ask(
      'overrun',
      () => slaRules(form),
      (rules) => {
        form.overTimeReportTimeStamp = overrunLimit(rules, finish, zonedNow())
      },
    )
  }

  return {
    ...questions,
    getDefaultWorkResPeople,
    getFields,
    getExtContractFeildFilter,
    getActListApi,
    getMalTheme,
    getWarranty,
    getCustomerInfo,
    GetWorkCenterInfoById,
    refreshOvertimeReportBtn,
  }
}

export type Lookups = ReturnType<typeof createLookups>
