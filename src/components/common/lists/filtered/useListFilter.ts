import { computed, reactive, shallowReactive, shallowRef } from 'vue'
import { told } from '@/core/http'
import { zonedNow } from '@/core/times'
import { packToast } from '@/core/toast'
import { idsIn, joinedIds, markedFirst, toggled, type Conditions } from '@/domain/lists/conditions'
import { customPick, rangeOf, type DatePick } from '@/domain/lists/date-ranges'
import type { Chip, ChipSection, FilterDescription } from './description'

/** A section with its chips, and the marks that the user has set in the panel and may still take back. */
export interface Section extends ChipSection {
  chips: readonly Chip[]
  marked: readonly string[]
  loaded: boolean
}

/** The conditions of a list, and the panel that sets them. `changed` is called when the rows have to follow. */
export const useListFilter = (description: FilterDescription, changed: () => void) => {
  const { picks = [], texts = [] } = description
  const sections = (description.chips ?? []).map((section) =>
    shallowReactive<Section>({ ...section, chips: [], marked: section.preset?.ids ?? [], loaded: false }),
  )
  const lineKeys = [...picks, ...texts].map(({ key }) => key)
  const blank = (): Conditions => ({
    ...Object.fromEntries(
      [...lineKeys, ...picks.map(({ nameKey }) => nameKey), ...sections.map(({ key }) => key)].map((key) => [key, '']),
    ),
    start: undefined,
    end: undefined,
  })

  const conditions = reactive(blank())
  for (const { key, marked } of sections) conditions[key] = marked.join(',')

  const datePick = shallowRef<DatePick>()
  const quick = sections.find((section) => section.quick)
  const quickChips = shallowRef<readonly Chip[]>([])

  const loadSection = async (section: Section) => {
    section.loaded = true
    const chips = await section.load().catch((failure: unknown) => {
      section.loaded = false
      return told(failure)
    })
    if (!chips) return
    const { preset, key } = section
    section.chips = preset ? chips.filter(({ id }) => preset.ids.includes(id)) : chips
    if (section === quick) quickChips.value = section.chips
    // A preset that the server does not know is dropped.
    if (preset) section.marked = idsIn((conditions[key] = joinedIds(section.chips, section.marked)))
  }

  const loads = sections.map(loadSection)

  /** Takes back the marks that were not confirmed. */
  const restore = () => sections.forEach((section) => (section.marked = idsIn(conditions[section.key])))

  /** The only chip of a preset is no choice. */
  const isFixed = ({ preset, chips }: Section) => !!preset && chips.length <= 1

  return {
    description,
    sections,
    conditions,
    datePick,
    quick,
    quickChips,
    restore: description.keepsMarks ? () => undefined : restore,
    isFixed,

    /** The conditions that the list begins with are known. */
    ready: Promise.all(loads.filter((_, at) => sections[at]!.preset)),

    /** Reads all chips anew; those that stand stay until then. */
    loadAll: () => sections.forEach(loadSection),

    /** Asks again for the chips that did not come. */
    loadMissing: () => sections.filter(({ loaded }) => !loaded).forEach(loadSection),

    /** What the panel shows as set, confirmed or not. */
    count: computed(
      () =>
        sections.reduce((sum, section) => sum + (isFixed(section) ? 0 : section.marked.length), 0) +
        [datePick.value, ...lineKeys.map((key) => conditions[key])].filter(Boolean).length,
    ),

    incomplete: computed(() => datePick.value === customPick && !(conditions.start && conditions.end)),

    toggle(section: Section, id: string) {
      const marked = toggled(section.marked, id)
      if (section.preset && !marked.length) packToast({ title: section.preset.lastOneText })
      else section.marked = marked
    },

    toggleQuick(id: string) {
      if (!quick) return
      conditions[quick.key] = joinedIds(quickChips.value, toggled(idsIn(conditions[quick.key]), id))
      restore()
      changed()
    },

    toggleDate(pick: DatePick) {
      datePick.value = datePick.value === pick ? undefined : pick
      if (datePick.value === customPick) conditions.start = conditions.end = undefined
    },

    confirm() {
      for (const { key, chips, marked } of sections) {
        if (chips.length) conditions[key] = joinedIds(chips, marked)
      }
      const pick = datePick.value
      if (!pick) conditions.start = conditions.end = undefined
      else if (pick !== customPick) Object.assign(conditions, rangeOf(pick, zonedNow()))
      if (quick) quickChips.value = markedFirst(quickChips.value, quick.marked)
      changed()
    },

    /** Unmarks all chips; the rows are left to the caller. */
    clearChips() {
      for (const { key } of sections) conditions[key] = ''
      restore()
    },

    reset() {
      if (description.resetWaits) {
        for (const key of [...lineKeys, ...picks.map(({ nameKey }) => nameKey)]) conditions[key] = ''
        return sections.forEach((section) => (section.marked = []))
      }
      Object.assign(conditions, blank())
      datePick.value = undefined
      restore()
      if (!description.resetsQuietly) changed()
    },
  }
}

export type ListFilter = ReturnType<typeof useListFilter>
