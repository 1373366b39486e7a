import type { ShownSection } from './sections'

/** What both layouts of a creation form are given. */
export interface ShellProps {
  title: string
  sections: readonly ShownSection[]
  /** The form may be submitted; and it is being submitted. */
  ready: boolean
  busy?: boolean
  offersDraft?: boolean
  offersDelete?: boolean
  /** The phone layout has no footer; the wide one has no window bar. */
  footless?: boolean
  barless?: boolean
}

export interface ShellEvents {
  /** The user has tapped or typed something in a section. */
  touch: []
  submit: []
  draft: []
  delete: []
  /** The user wants to go back; or, on the first page of the host's frame, to close the host's page. */
  leave: []
  close: []
}
