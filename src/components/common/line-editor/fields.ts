import type { PickerRow } from '../pickers/sources'
import type TovaListPicker from '../pickers/TovaListPicker.vue'

/** Given as it is, or worked out from the line as it stands. */
type Of<Line, Value> = Value | ((line: Line) => Value)

interface Field<Line> {
  /** The member that it shows and sets; also what a check marks, and the slot of a field of the kind "slot". */
  name: keyof Line & string
  /** Texts are label keys or the words themselves. */
  label: string
  placeholder?: string
  /** Only the mark: what is missing the checks tell. */
  required?: Of<Line, boolean>
  shown?: Of<Line, boolean>
  locked?: Of<Line, boolean>
  /** What it reads, where that is not the member's value. */
  text?: (line: Line) => string | number | null | undefined
}

interface Sets<Line, Value> {
  /** The line after a change, where more follows from it than the member's new value. */
  set?: (line: Line, value: Value) => Line
}

export interface FieldOption {
  name: string
  value: string
}

/** One field of a line's form. */
export type LineField<Line> = Field<Line> &
  (
    | { kind: 'shown' | 'slot' }
    /** One line to type, a text that grows, and a number as it is typed. */
    | ({ kind: 'text' | 'note' | 'figure'; maxlength?: number } & Sets<Line, string>)
    | ({ kind: 'date' | 'datetime'; start?: Of<Line, string>; end?: Of<Line, string> } & Sets<Line, string>)
    /** An amount, typed on the keypad. */
    | ({ kind: 'price' } & Sets<Line, number>)
    | ({ kind: 'quantity'; min?: number; max?: Of<Line, number>; step?: Of<Line, number> } & Sets<Line, number>)
    | ({
        /** One of a few, as tags under the label or as radios beside it. */
        kind: 'tags' | 'radios'
        options: () => readonly FieldOption[]
        /** Stands where there are no options. */
        none?: () => string
        /** Options that could not be read are asked for again. */
        source?: () => { failing: boolean; next: () => unknown }
      } & Sets<Line, string>)
    /** A row of a form or of a list operation. */
    | {
        kind: 'lookup'
        picker: Of<Line, InstanceType<typeof TovaListPicker>['$props']>
        set: (line: Line, row: PickerRow) => Line
      }
    /** Opens a picker of the form's own. */
    | { kind: 'opens'; open: (line: Line) => void }
  )

export const valueOf = <Line, Value>(given: Of<Line, Value>, line: Line) =>
  typeof given === 'function' ? (given as (line: Line) => Value)(line) : given
