/*
 * Holds a solution while it is being written and works out what its form shows. `load` runs at
 * once and again whenever it is called: it reads the source, the choices and the template side by
 * side, then sets the state. Template defaults go straight into `held`, while entries go through
 * the setter of `form`, which notes them in `touched`; that is how `hasEntries` tells the user's
 * values from the defaults.
 */
import { computed, reactive, shallowRef } from 'vue'
import { commonApi, type DropDownOption } from '@/core/base-data'
import { told } from '@/core/http'
import {
  defaultsOf,
  fieldsOf,
  newSolution,
  orderSource,
  requestSource,
  type Offers,
  type SolutionForm,
  type SolutionSource,
  type TemplateRow,
} from '@/domain/solutions/solution-form'
import type { Query } from '@/runtime/pages'
import { createService } from '@/services/creation/create-service'
import { srDetailService } from '@/services/requests/sr-detail'
import { taskDetailService } from '@/services/tasks/task-detail'

const everything = { fault: true, step: true, material: true, expense: true }

/** Undefined where the query names a source that the server doesn't know. Only a work order has steps. */
const readSource = async ({
  sourceType,
  sourceId,
}: Query): Promise<{ source?: SolutionSource; tabs: Offers } | undefined> => {
  if (sourceType === 'WOOP' && sourceId) {
    const task = (await taskDetailService.getTaskDetail(sourceId)).data?.[0]
    if (!task) return undefined
    const types = task.woTypeId ? (await createService.getWoTypeDetail(task.woTypeId)).data : []
    const type = types?.find(({ id }) => id === task.woTypeId) as { tabConfig?: Offers } | undefined
    // A type that is found but has no `tabConfig` offers nothing; a type that isn't found offers
    // everything, steps included.
    return { source: orderSource(task), tabs: type ? (type.tabConfig ?? {}) : everything }
  }
  const tabs = { ...everything, step: false }
  // Without a source the form still becomes ready, just with `source` undefined. A 'WOOP' without
  // an id ends up here too and gets no steps.
  if (sourceType !== 'SR' || !sourceId) return { tabs }
  const request = (await srDetailService.getSrDetail(sourceId)).data?.[0]
  return request && { source: requestSource(request), tabs }
}

/** A solution while it is written, with what shapes its form. */
export const useSolutionForm = (query: Query) => {
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  const source = shallowRef<SolutionSource>()
  const outsourceRequire = shallowRef<DropDownOption[]>([])
  const template = shallowRef<TemplateRow[]>([])
  const offers = reactive<Offers>({})

  const held = shallowRef(newSolution())
  const touched = new Set<string>()
  const form = computed({
    get: () => held.value,
    set(next) {
      for (const [member, value] of Object.entries(next)) {
        // Nothing takes a member out again: 'a' changed to 'b' and back to 'a' stays touched, also
        // for the defaults of a later `load`.
        if (value !== held.value[member as keyof SolutionForm]) touched.add(member)
      }
      held.value = next
    },
  })

  /** Without the company's template the built-in one holds. */
  const readTemplate = async () => {
    // A failure is caught here, so it doesn't fail the `Promise.all` in `load`.
    template.value = (await createService.getInterfaceTemplate().catch(told))?.data?.fieldRowDTOList ?? []
    held.value = { ...held.value, ...defaultsOf(template.value, touched) }
  }

  const load = async () => {
    state.value = 'loading'
    const choices = commonApi.getDownListDefault('tova_wo_solution', '', 'tova_outsource_req')
    const [read] =
      (await Promise.all([
        readSource(query),
        choices.then((list) => (outsourceRequire.value = list)),
        readTemplate(),
      ]).catch(told)) ?? []
    source.value = read?.source
    Object.assign(offers, read?.tabs)
    state.value = read ? 'ready' : 'failed'
  }
  void load()

  return {
    state,
    load,
    source,
    outsourceRequire,
    offers,
    form,
    fields: computed(() => fieldsOf(template.value, offers, held.value)),
    /** The user has filled something in himself. */
    hasEntries: () => touched.size > 0,
    change: (changes: Partial<SolutionForm>) => void (form.value = { ...held.value, ...changes }),
  }
}
