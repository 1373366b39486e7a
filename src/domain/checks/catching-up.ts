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

/** Makes an item's changes in another run of its group. */
const repeat = (run: CheckRun, item: CheckItem, { node, loaded, answer: given }: CheckItem) => {
  given.values.forEach((value, entry) => {
    // A default gives way to an answer.
    const isDefault = !loaded.values[entry] && value === defaultOf(node)
    if (value !== loaded.values[entry] && !(isDefault && item.answer.values[entry])) answer(run, item, value, entry)
  })
  const { values: _values, normalFlag: _flag, ...rest } = given
  const changes = Object.entries(rest).filter(([key, value]) => value !== loaded[key as keyof Answer])
  amend(run, item, Object.fromEntries(changes))
}

/** A visit to a group as it would stand had it begun with what is stored now: others may have saved meanwhile. */
export const caughtUp = (visit: CheckRun, now: LoadedChecks, taskObject?: CheckObject) => {
  const run = createRun(now, { editable: true, taskObject })
  startRun(run, false)
  const items = new Map(run.items.map((item) => [item.node.woChecklistId, item]))
  for (const touched of visit.touched) {
    const item = items.get(touched.node.woChecklistId)
    if (item) repeat(run, item, touched)
  }
  // An earlier try of the same save may have stored the answers without what they hide and show.
  for (const { node, shown } of visit.items) {
    const item = items.get(node.woChecklistId)
    if (item && shown === !!node.visable) item.shown = shown
  }
  return run
}
