import { firstScreen } from './first-screen'
import { listOpening } from './list-opening'
import { longChecklist } from './long-checklist'
import { longList } from './long-list'
import { offlineWork } from './offline-work'
import { signIn } from './sign-in'
import { onStage } from './stage'
import { taskOpening } from './task-opening'

/** In the order in which they run. */
const measures = [firstScreen, signIn, listOpening, taskOpening, longList, longChecklist, offlineWork]

/** Answers whether every target was met. */
export const run = async () => {
  let allMet = true
  await onStage(async (stage) => {
    for (const measure of measures) {
      for (const { what, value, target, met } of await measure(stage)) {
        allMet &&= met !== false
        const verdict = target ? `${met ? 'met' : 'MISSED'} (${target})` : ''
        console.log(`${what.padEnd(44)}${value.padStart(9)}   ${verdict}`.trimEnd())
      }
    }
  })
  return allMet
}
