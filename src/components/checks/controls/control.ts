import type { CheckTreeNode } from '@/domain/checks/items'

/** What every control of an answer is given: one value of an item. */
export interface ControlProps {
  node: CheckTreeNode
  value: string
  editable: boolean
}

export interface ControlEvents {
  /** The new value; empty takes the answer back. */
  answer: [value: string]
  /** Something is typed that is no answer until the field is left. */
  typing: []
  /** The value shall come from a picker or a device. */
  fetch: []
}
