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

/** The marks of the dates: a quick pick, and the two ends where that leaves them to the user. */
interface DateMarks {
  pick?: DatePick
  start?: string
  end?: string
}

const noDates = { pick: undefined, start: undefined, end: undefined }

/** The conditions of a list, and the panel that sets them. `changed` is called when the rows have to follow. */
export const useListFilter = (description: FilterDescription, changed: () => void) => {
  const { picks = [], texts = [] } = description
  const sections = (description.chips ?? []).map((section) =>
    shallowReactive<Section>({ ...section, chips: [], marked: section.preset?.ids ?? [], loaded: false }),
  )
  const lineKeys = [...picks, ...texts].map(({ key }) => key)
  /** All that the lines set. */
  const lineNames = [...lineKeys, ...picks.map(({ nameKey }) => nameKey)]
  const clearedLines: Conditions = Object.fromEntries(lineNames.map((key) => [key, '']))
  const clearedChips: Conditions = Object.fromEntries(sections.map(({ key }) => [key, '']))

  const conditions = reactive<Conditions>({ ...clearedLines })
  for (const { key, marked } of sections) conditions[key] = marked.join(',')

  const dates = shallowReactive<DateMarks>({ ...noDates })
  let confirmedDates: DateMarks = noDates
  /** The conditions that the rows go by. */
  let inForce: Conditions = {}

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

  /**
   * Takes back the marks that were not confirmed. What was picked or typed stays, unless a line was emptied that the rows
   * still go by: then all lines are as they were, for some belong together.
   */
  const restore = () => {
    for (const section of sections) section.marked = idsIn(conditions[section.key])
    Object.assign(dates, confirmedDates)
    if (lineKeys.some((key) => inForce[key] && !conditions[key])) {
      for (const key of lineNames) conditions[key] = inForce[key]
    }
  }

  /** The rows are asked for by the conditions as they stand. */
  const putInForce = () => {
    inForce = { ...conditions }
  }

  const apply = () => {
    putInForce()
    restore()
    changed()
  }

  /** The only chip of a preset is no choice. */
  const isFixed = ({ preset, chips }: Section) => !!preset && chips.length <= 1

  return {
    description,
    sections,
    conditions,
    dates,
    quick,
    quickChips,
    restore,
    putInForce,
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
        [dates.pick, ...lineKeys.map((key) => conditions[key])].filter(Boolean).length,
    ),

    incomplete: computed(() => dates.pick === customPick && !(dates.start && dates.end)),

    toggle(section: Section, id: string) {
      const marked = toggled(section.marked, id)
      if (section.preset && !marked.length) packToast({ title: section.preset.lastOneText })
      else section.marked = marked
    },

    toggleQuick(id: string) {
      if (!quick) return
      conditions[quick.key] = joinedIds(quickChips.value, toggled(idsIn(conditions[quick.key]), id))
      apply()
    },

    toggleDate(pick: DatePick) {
      Object.assign(dates, noDates, dates.pick !== pick && { pick })
    },

    confirm() {
      for (const { key, chips, marked } of sections) {
        if (chips.length) conditions[key] = joinedIds(chips, marked)
      }
      const { pick, start, end } = (confirmedDates = { ...dates })
      Object.assign(conditions, pick && pick !== customPick ? rangeOf(pick, zonedNow()) : { start, end })
      if (quick) quickChips.value = markedFirst(quickChips.value, quick.marked)
      apply()
    },

    /** Unmarks all chips; the rows are left to the caller. */
    clearChips() {
      Object.assign(conditions, clearedChips)
      restore()
    },

    reset() {
      Object.assign(conditions, clearedLines)
      Object.assign(dates, noDates)
      if (description.resetWaits) return sections.forEach((section) => (section.marked = []))
      Object.assign(conditions, clearedChips, { start: undefined, end: undefined })
      confirmedDates = noDates
      apply()
    },
  }
}

export type ListFilter = ReturnType<typeof useListFilter>
