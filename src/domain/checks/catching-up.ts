import { hasId } from '../ids'
import { isSame } from '../own-changes'
import { photoForm } from './changes'
import {
  amend,
  answer,
  createRun,
  startRun,
  type Answer,
  type CheckItem,
  type CheckRun,
  type LoadedChecks,
} from './engine'
import { defaultOf } from './items'
import type { CheckObject } from './objects'

/** What a save has sent whose answer never came. */
export interface Try {
  answers: ReadonlyMap<CheckItem, Answer>
}

export const answersOf = ({ touched }: CheckRun): Try['answers'] =>
  new Map([...touched].map((item) => [item, item.answer]))

/**
 * Makes an item's changes in another run of its group. What the user has `tried` to save counts as changed, also where
 * he has since changed it back.
 */
const repeat = (
  run: CheckRun,
  item: CheckItem,
  { node, loaded, answer: given }: CheckItem,
  tried: readonly Answer[],
) => {
  const before = item.answer
  const own = [given, ...tried]
  given.values.forEach((value, entry) => {
    const isChanged = own.some(({ values }) => values[entry] !== loaded.values[entry])
    // A default gives way to an answer.
    const isDefault = !loaded.values[entry] && own.every(({ values }) => values[entry] === defaultOf(node))
    if (isChanged && !(isDefault && before.values[entry])) answer(run, item, value, entry)
  })
  // An answer begins a finding anew. Whether it is repaired and followed up stands as whoever has made it has left it.
  if (item.answer !== before && item.answer.normalFlag === 'false') {
    const { isRecovered, isTrack } = given.normalFlag === 'false' ? given : before
    amend(run, item, { isRecovered, isTrack })
  }
  const { values: _values, normalFlag: _flag, ...rest } = given
  const isChanged = (key: string) => own.some((one) => one[key as keyof Answer] !== loaded[key as keyof Answer])
  amend(run, item, Object.fromEntries(Object.entries(rest).filter(([key]) => isChanged(key))))
}

const nodesOf = (run: CheckRun) => run.tree.map(({ node }) => node)

/**
 * A visit to a group as it would stand had it begun with what is stored now. Where nobody else has saved meanwhile, it
 * stands as it is.
 */
export const caughtUp = (visit: CheckRun, now: LoadedChecks, taskObject?: CheckObject, tries: readonly Try[] = []) => {
  if (isSame(nodesOf(visit), now.tree)) return visit
  const run = createRun(now, { editable: true, taskObject })
  startRun(run, false)
  const items = new Map(run.items.map((item) => [item.node.woChecklistId, item]))
  for (const touched of visit.touched) {
    const item = items.get(touched.node.woChecklistId)
    const tried = tries.flatMap(({ answers }) => answers.get(touched) ?? [])
    if (item) repeat(run, item, touched, tried)
  }
  // An earlier try of the same save may have stored the answers without what they hide and show.
  for (const { node, shown } of visit.items) {
    const item = items.get(node.woChecklistId)
    if (item && shown === !!node.visable) item.shown = shown
  }
  return run
}

/** The photos that the user has taken back since he has tried to save them: they may hang on their items by now. */
export const photosTakenBack = (tries: readonly Try[], now: CheckRun) =>
  tries
    .flatMap(({ answers }) => [...answers])
    .flatMap(([{ node, answer }, { photos }]) => {
      const pkId = now.items.find((item) => item.node.woChecklistId === node.woChecklistId)?.node.checklistRecLineId
      const gone = hasId(pkId) ? photos.filter((photo) => !answer.photos.includes(photo)) : []
      return gone.map(({ uid }) => ({ formMark: photoForm, pkId: pkId!, fileUid: uid }))
    })
