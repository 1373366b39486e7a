import type { Component } from 'vue'
import type { TaskLineProps } from '@/components/common/lines/TovaTaskLine.vue'
import type { ConditionName, Conditions } from '@/domain/lists/conditions'
import type { PageAnswer } from '../usePagedList'

/** An order of the rows. What else it holds is for the list's own `load` to read. */
export interface ListOrder {
  name: string
}

export interface ListStatus<Order = ListOrder> {
  name: string
  /** The heading that it stands under, with its neighbours of the same group. */
  group?: string
  /** The order that comes with it. */
  order?: Order
}

export interface Chip {
  id: string
  name: string
  /** A priority's colour code. */
  bgColor?: string | null
}

/** Chips of which any number may be marked. They count once the panel is confirmed. */
export interface ChipSection {
  /** The condition that takes the ids. */
  key: ConditionName
  title: string
  load(): Promise<readonly Chip[] | null | undefined>
  /** Its chips also stand under the bar, where a tap counts at once. */
  quick?: boolean
  /** Its title stands without chips, too. */
  alwaysTitled?: boolean
  /** Shows all chips, however many; others show eight until the user asks for the rest. */
  unfolded?: boolean
  /** The list is about these alone: no others are offered, all are marked at first, and the panel keeps one marked. */
  preset?: { ids: readonly string[]; lastOneText: string }
}

/** A line that opens a picker. What is picked is a condition at once, and outlasts Cancel. */
export interface PickLine {
  label: string
  /** The conditions that hold the id and the name of what is picked. */
  key: ConditionName
  nameKey: ConditionName
  /** Opens when it is mounted, and hands over the conditions that it sets by the event `pick`. */
  picker: Component
  /** What the picker is told of the conditions as they stand. */
  props?(conditions: Conditions): object
}

/** A line to type into. Its text is a condition at once, and outlasts Cancel. */
export interface TextLine {
  label: string
  key: ConditionName
}

/** The panel "more", from top to bottom. */
export interface FilterDescription {
  chips?: readonly ChipSection[]
  /** The heading of the quick picks for a range of dates; without it the panel has none. */
  dates?: string
  picks?: readonly PickLine[]
  texts?: readonly TextLine[]
  /** "Remove all" only empties the panel: the rows follow when that is confirmed. */
  resetWaits?: boolean
}

/** A switch under the bar, where a tap counts at once. While it is not shown it keeps its mark, and does not count. */
export interface ListTag<Status = ListStatus> {
  code: string
  name: string
  shown?(status: Status): boolean
}

export interface ListQuery<Status, Order> {
  status: Status
  order: Order
  conditions: Conditions
  /** The codes of the tags that count, in their order. */
  tags?: string[]
}

/**
 * All that tells one list from another. Its texts are ready to show, so a page makes its description when it opens.
 * Without statuses, orders or a filter, the bar lacks that head.
 */
export interface ListDescription<
  Row extends object = object,
  Status extends ListStatus = ListStatus,
  Order extends ListOrder = ListOrder,
> {
  statuses?: readonly Status[]
  /** Where the list begins, if not with the first one. The first rows wait for a status that has to be asked for. */
  firstStatus?: Status | (() => Promise<Status | undefined>)
  orders?: readonly Order[]
  firstOrder?: Order
  /** After how many orders each line of their panel ends; without it they fill the lines. */
  orderLines?: readonly number[]
  filter?: FilterDescription
  tags?: readonly ListTag<Status>[]
  /** An answer with a total ends the list by that; bare rows end it by a short page. */
  load(page: number, size: number, query: ListQuery<Status, Order>): Promise<PageAnswer<Row>>
  /** The member that tells rows apart; "id" without it. */
  rowKey?: string
  /** How a row reads on a task line. A list of other lines fills the slot `row` in its place. */
  line?(row: Row): TaskLineProps
  open?(row: Row): unknown
  /** A return begins with the first page again; other lists read all that they show once more, and stay in place. */
  returnsToStart?: boolean
  /** A return also reads the chips of the filter anew. */
  rereadsChips?: boolean
  /** Neither a return nor a pull reads it again: whoever shows it sees to that, as a tab does. */
  readByOwner?: boolean
  /** Choosing the status or order that holds already starts the list anew, too. */
  reloadsOnSameChoice?: boolean
}
