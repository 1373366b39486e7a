import { computed, shallowRef, type Ref } from 'vue'
import { told } from '@/core/http'
import { reading } from '@/core/writes'
import { createTurns } from '@/domain/turns'
import { pageOf, usePagedList, type LoadState, type PageAnswer } from '../lists/usePagedList'

/** Where the rows of a hierarchy come from, and what a path needs to know of them. */
export interface DrillSource<Row> {
  /** Tells the rows of a level apart. */
  keyOf(row: Row): string
  /** What the path calls the level of a row, and the top level. */
  nameOf(row: Row): string
  rootName(): string
  iconOf?(row: Row): string | undefined
  /** A tap on the row leads to a level of its own. */
  opens(row: Row): boolean
  /**
   * A page of the rows under a row, or of the top level; `held` are those of the earlier pages. A bare list is the
   * whole level; a source with pages answers as to `usePagedList`.
   */
  load(parent: Row | undefined, page: number, held: readonly Row[]): PageAnswer<Row> | Promise<PageAnswer<Row>>
}

/** One open level: the rows under `parent`, or the top level. */
export interface Level<Row> {
  readonly parent: Row | undefined
  readonly name: string
  readonly rows: readonly Row[]
  readonly state: LoadState
  /** Asks for the next page, or again for the one that failed. */
  next(): Promise<void>
  /** Puts a row first that no page has brought so far; a later page won't repeat it. */
  pin(row: Row): void
}

const createLevel = <Row>(source: DrillSource<Row>, parent: Row | undefined): Level<Row> => {
  const pinned: Ref<readonly Row[]> = shallowRef([])
  const list: ReturnType<typeof usePagedList<Row>> = usePagedList<Row>(
    async (page) => {
      const answer = await source.load(parent, page, list.rows.value)
      return Array.isArray(answer) ? { data: answer, nextPage: -1 } : pageOf(answer)
    },
    { rowKey: null },
  )
  const rows = computed(() => {
    const first = new Set(pinned.value.map(source.keyOf))
    return [...pinned.value, ...list.rows.value.filter((row) => !first.has(source.keyOf(row)))]
  })
  return {
    parent,
    get name() {
      return parent === undefined ? source.rootName() : source.nameOf(parent)
    },
    get rows() {
      return rows.value
    },
    get state() {
      return list.state.value
    },
    next: list.next,
    pin: (row) => void (pinned.value = [row, ...pinned.value]),
  }
}

/**
 * The way down a hierarchy: the levels that are open, the top one first. The list view shows the last of them, the
 * tree view all, each under its row. What is chosen on the way is the picker's own business.
 */
export const useDrillDown = <Row>(source: DrillSource<Row>) => {
  const path: Ref<readonly Level<Row>[]> = shallowRef([createLevel(source, undefined)])
  /** Counts the moves: a level that comes after the user has gone elsewhere is dropped. */
  const moves = createTurns()

  const drill = {
    source,
    get path() {
      return path.value
    },
    /** The deepest open level. */
    get level() {
      return path.value.at(-1)!
    },
    /** 0 at the top level. */
    get depth() {
      return path.value.length - 1
    },

    /** Begins anew at the top. A failure leaves a level that offers to try again. */
    start() {
      moves.end()
      path.value = [createLevel(source, undefined)]
      return drill.level.next()
    },

    /** Opens a row of the level at `depth`, in place of whatever was open below. False when its rows can't be had. */
    async open(row: Row, depth: number = path.value.length - 1): Promise<boolean> {
      const isLatest = moves.begin()
      const level = createLevel(source, row)
      const waited = await reading(level.next).then(() => true, told)
      if (!waited || !isLatest() || level.state === 'failed') return false
      path.value = [...path.value.slice(0, depth + 1), level]
      return true
    },

    backTo(depth: number) {
      moves.end()
      path.value = path.value.slice(0, Math.max(depth, 0) + 1)
    },

    /** The row of the level at `depth` is the one whose level is open. */
    isOpen(row: Row, depth: number) {
      const opened = path.value[depth + 1]?.parent
      return opened !== undefined && source.keyOf(opened) === source.keyOf(row)
    },
  }
  return drill
}

export type DrillDown<Row> = ReturnType<typeof useDrillDown<Row>>
