import { computed, shallowRef, type Ref } from 'vue'
import { holdsRefusedNumber } from '@/domain/typed-numbers'

interface Choosing {
  /** False: a new choice takes the place of the old one. */
  multiple?: () => boolean
}

/**
 * What the user has chosen, in the order of choosing. Rows are known by `keyOf`, so one that a search or another page
 * brings again is still the chosen one. It holds copies: what is edited here never shows in a list, nor the reverse.
 */
export const useChosenRows = <Row extends object>(
  keyOf: (row: Row) => string,
  { multiple = () => true }: Choosing = {},
) => {
  const rows: Ref<readonly Row[]> = shallowRef([])
  const byKey = computed(() => new Map(rows.value.map((row) => [keyOf(row), row])))

  const chosen = {
    keyOf,
    get rows() {
      return rows.value
    },
    get count() {
      return rows.value.length
    },
    /** A number that was typed for a row is none, or too great: the choice can't be taken. */
    get refused() {
      return rows.value.some(holdsRefusedNumber)
    },
    has: (row: Row) => byKey.value.has(keyOf(row)),
    /** The chosen copy of a row, with what has been edited. */
    find: (row: Row) => byKey.value.get(keyOf(row)),

    add(row: Row) {
      if (!chosen.has(row)) rows.value = [...(multiple() ? rows.value : []), { ...row }]
    },
    remove(row: Row) {
      rows.value = rows.value.filter((each) => keyOf(each) !== keyOf(row))
    },
    toggle: (row: Row): void => (chosen.has(row) ? chosen.remove(row) : chosen.add(row)),
    update(row: Row, changes: Partial<Row>) {
      rows.value = rows.value.map((each) => (keyOf(each) === keyOf(row) ? { ...each, ...changes } : each))
    },
    /** Begins anew, with nothing or with what a caller brings. */
    reset(start: readonly Row[] = []) {
      rows.value = start.map((row) => ({ ...row }))
    },
    /** What a picker hands to its caller. */
    copies: () => rows.value.map((row) => ({ ...row })),
  }
  return chosen
}

export type ChosenRows<Row extends object> = ReturnType<typeof useChosenRows<Row>>
