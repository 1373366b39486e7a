import { emptyTexts } from '../texts'
import { plainEntry } from './entry'
import { showsFaults, showsShutdown, type CreationForm } from './form'
import type { Params } from './params'
import { isSameShutdown, needShutOf, noShutdown } from './shutdown'

/** Values with the condition of the block that shows them. */
export type Block = readonly [isShown: (form: CreationForm) => boolean, ...members: (keyof Params)[]]

/** A stored record is a source only under its own type. */
const sourceOf = ({ entry, params }: CreationForm) => {
  const { status, typeId } = entry.params
  return status && typeId && typeId !== params.typeId ? plainEntry() : entry
}

/**
 * The form as it is saved. The values that an earlier type has left on it stay there, in case that type comes back.
 * What doesn't show is sent only as it came with the form's source.
 */
export const withoutHidden = (form: CreationForm, blocks: readonly Block[]): CreationForm => {
  const { params, shutdown, needSaveMal } = form
  const source = sourceOf(form)
  const hidden = blocks.flatMap(([isShown, ...members]) => (isShown(form) ? [] : members))
  const isOfSource = params.assetId === (source.params.assetId ?? '') && isSameShutdown(shutdown, source.shutdown)
  const isSent = showsShutdown(form) || !needShutOf(shutdown) || isOfSource
  return {
    ...form,
    params: { ...params, ...emptyTexts(hidden.filter((member) => params[member] !== source.params[member])) },
    shutdown: isSent ? shutdown : noShutdown(),
    needSaveMal: showsFaults(form) ? needSaveMal : needSaveMal.filter((fault) => source.faults.includes(fault)),
  }
}
