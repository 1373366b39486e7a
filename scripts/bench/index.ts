import { firstScreen } from './first-screen'
import { listOpening } from './list-opening'
import { longChecklist } from './long-checklist'
import { longList } from './long-list'
import { offlineWork } from './offline-work'
import { signIn } from './sign-in'
import { onStage } from './stage'
import { taskOpening } from './task-opening'

/** In the order in which they run. */
const measures = { firstScreen, signIn, listOpening, taskOpening, longList, longChecklist, offlineWork }

/** "checklist" and "long-checklist" both name `longChecklist`. */
const isNamed = (name: string, word: string) => name.toLowerCase().includes(word.toLowerCase().replaceAll('-', ''))

/** Runs the measures that the words name, or all. Answers whether every target was met. */
export const run = async (words: readonly string[]) => {
  const chosen = Object.entries(measures).filter(([name]) => !words.length || words.some((word) => isNamed(name, word)))
  if (!chosen.length) {
    console.error(`No such measure. There are: ${Object.keys(measures).join(', ')}.`)
    return false
  }

  let allMet = true
  await onStage(async (stage) => {
    for (const [, measure] of chosen) {
      for (const { what, value, target, met } of await measure(stage)) {
        allMet &&= met !== false
        const verdict = target ? `${met ? 'met' : 'MISSED'} (${target})` : ''
        console.log(`${what.padEnd(44)}${value.padStart(9)}   ${verdict}`.trimEnd())
      }
    }
  })
  return allMet
}
