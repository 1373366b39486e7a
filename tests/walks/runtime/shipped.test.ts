/*
 * Searches the built html, js and css of `dist-trial` and `dist`, both of which must have been
 * built before.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { accounts } from '../../../sandbox/accounts'

const textOf = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(html|js|css)$/.test(file))
    .map((file) => readFileSync(join(folder, file), 'utf8'))
    .join('\n')

test('the shipped build has neither the trial page nor the sandbox', () => {
  const trialPage = 'pages/trial/trial'
  // Finding the marker here first shows that the search can see it; otherwise its absence from
  // `dist` would prove nothing.
  expect(textOf('dist-trial')).toContain(trialPage)

  const shipped = textOf('dist')
  expect(shipped).toContain('pages/tova-login')
  for (const foreign of [trialPage, '/sandbox/', accounts[0]!.password]) expect(shipped).not.toContain(foreign)
})
