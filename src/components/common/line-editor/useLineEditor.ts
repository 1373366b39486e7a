import { shallowRef, type Ref } from 'vue'
import { useUnsentFiles } from '@/components/capture/unsent'
import { deepClone } from '@/core/utils'
import { numbersCheck, type Check } from '@/domain/ordered-checks'
import { useGaps } from '../forms/useGaps'

interface Description<Line> {
  fresh: () => Line
  checks: readonly Check<Line>[]
  /** What is handed back, where that is more than the line as it was edited. */
  finish?: (line: Line) => Line
}

/**
 * Edits a copy of one line, checks it and hands back a copy. `LineFields` draws its form; a page saves what `take`
 * gives, and a `LineSheet` emits it.
 */
export const useLineEditor = <Line extends object>({ fresh, checks, finish = (line) => line }: Description<Line>) => {
  const line = shallowRef(fresh()) as Ref<Line>
  let touched = false
  const { marked, passes } = useGaps()
  const maySend = useUnsentFiles()

  return {
    get line() {
      return line.value
    },
    set line(next: Line) {
      line.value = next
      touched = true
    },
    get marked() {
      return marked.value
    },
    /** Its form has changed the line, which the user must not lose unasked. */
    hasEntries: () => touched,
    /** Begins anew, with a fresh line or with a copy of the one given. */
    edit(given?: Line) {
      line.value = given ? deepClone(given) : fresh()
      touched = false
      marked.value = ''
    },
    change(changes: Partial<Line>) {
      line.value = { ...line.value, ...changes }
    },
    /** Nothing, once the user has read why, while the line lacks something. */
    async take() {
      const complete = (await passes(line.value, [...checks, numbersCheck])) && (await maySend())
      return complete ? finish(deepClone(line.value)) : undefined
    },
  }
}

export type LineEditor<Line extends object> = ReturnType<typeof useLineEditor<Line>>
