/*
 * Holds one creation form as a reactive object together with its load state, and shares it with
 * the blocks of a page through provide and inject. A tap runs a choice step and hands its promise
 * to `follow`, while `load` lets the loader go through the same steps itself. Lookups and steps
 * keep references to the one form, so a new load refills it in place. Two watchers ask for what
 * depends on the form's values, whichever way these were changed.
 */
import { inject, provide, reactive, shallowRef, watch, type InjectionKey } from 'vue'
import { told } from '@/core/http'
import { session as signedIn } from '@/core/session'
import { reading } from '@/core/writes'
import { textToLocate } from '@/domain/creation/address'
import type { Entry } from '@/domain/creation/entry'
import { freshForm, type CreationForm } from '@/domain/creation/form'
import { freshParams } from '@/domain/creation/params'
import { permittedPlanTypes } from '@/domain/creation/plan'
import { shows } from '@/domain/creation/switches'
import { getGeoProxy } from '@/services/capture/map-service'
import { loadForm } from './loader'
import { createLookups } from './lookups'
import type { CreationProfile } from './profile'
import { createChoiceSteps, type ChoiceSteps } from './steps'

/**
 * Same arguments as the steps, but no promise: a block can't await a tap and uses `settled` or
 * `isMissing` instead.
 */
type Taps = { [Name in keyof ChoiceSteps]: (...values: Parameters<ChoiceSteps[Name]>) => void }

interface Options {
  /** The site has none of the types that the opener permits. */
  onNoType?: () => void
}

/**
 * Only an explicit 'NONE' turns the map off; a user without the setting, or no user, counts as
 * having one.
 */
export const hasMap = () => signedIn.user()?.map_engine !== 'NONE'

const createSession = (profile: CreationProfile, { onNoType = () => {} }: Options) => {
  // A function, so that each load starts from newly made nested objects and lists.
  const fresh = () => freshForm(permittedPlanTypes(signedIn.user()?.workorder_plan))
  const form: CreationForm = reactive(fresh())
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  // Passed as a function because the lookups must see the state at the time they ask.
  const lookups = createLookups(form, profile, () => state.value === 'loading')
  const steps = createChoiceSteps(form, profile, lookups, onNoType)
  const { follow, settled, retry, isMissing } = lookups

  watch(
    () => form.assignment.workcenterId,
    () => follow(lookups.GetWorkCenterInfoById()),
  )
  // Vue runs this once when several of the values change in the same tick, and not at creation.
  watch(
    [
      () => form.switches.reportingKey,
      () => form.params.typeId,
      () => form.params.priorityId,
      () => form.plan.schedualedFinish,
    ],
    () => follow(lookups.refreshOvertimeReportBtn()),
  )

  const taps = Object.fromEntries(
    Object.entries(steps).map(([name, step]) => [
      name,
      (...values: unknown[]) => follow((step as (...values: unknown[]) => Promise<unknown>)(...values)),
    ]),
  ) as Taps

  /** A form that could not be loaded is not shown; another try begins anew. */
  const load = async (entry: Entry | Promise<Entry>) => {
    state.value = 'loading'
    const work = async () => {
      // The steps took `params` out of the form once, so that object must survive: it is refilled
      // and put back over the one from `fresh()`. The entry is awaited before anything is
      // assigned, so a rejected entry leaves the old form untouched.
      Object.assign(form, fresh(), { entry: await entry, params: Object.assign(form.params, freshParams()) })
      await loadForm(form, profile, steps, lookups)
    }
    const settle = async () => {
      state.value = await work().then(
        () => 'ready' as const,
        (failure) => told(failure) ?? 'failed',
      )
    }
    await reading(settle).catch(told)
  }

  /** Finds the coordinates of an address that was typed or taken from a customer. */
  const locate = async () => {
    const text = shows(form.switches.addressConfig) && textToLocate(form.addressDetail, hasMap())
    if (!text) return
    // The location is one text with the longitude first: '116.4,39.9' gives '116.4' and '39.9'.
    // Without a hit both are undefined, and the address keeps its coordinates.
    const [longitude, latitude] = (await getGeoProxy(text)).data?.geocodes?.[0]?.location?.split(',') ?? []
    if (longitude && latitude) Object.assign(form.addressDetail, { longitude, latitude })
  }

  return { form, profile, state, ...taps, load, settled, retry, isMissing, locate }
}

export type CreationSession = ReturnType<typeof createSession>

const key: InjectionKey<CreationSession> = Symbol('creation')

/** A page makes the session of its form; its blocks find it by `useCreation`. */
export const provideCreation = (profile: CreationProfile, options: Options = {}) => {
  // Must be called in the page's setup. In Vue a component can't inject what it provides itself,
  // so the page works with the returned session.
  const made = createSession(profile, options)
  provide(key, made)
  return made
}

export const useCreation = () => {
  const found = inject(key)
  if (!found) throw new Error('This block stands in no creation form')
  return found
}
