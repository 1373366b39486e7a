/*
 * Checks that a started clock turns to DONE at its target, and how the distance is cut to figures.
 */
import { expect, test } from 'vitest'
import { slaAt } from './sla-clocks'

const units: Record<string, string> = { DAYS: 'd', HOUR: 'h', MINITE: 'm', SECOND: 's' }

test.each([
  [77 * 3600, 'START 3d'],
  [24.5 * 3600, 'START 1d'],
  [25 * 3600 + 600, 'START 1d1h'],
  [2 * 3600 + 9, 'START 2h'],
  [307, 'START 5m07s'],
  [0, 'DONE '],
  [-45, 'DONE 45s'],
])('%i seconds before its target a clock reads %s', (left, text) => {
  // With now at 0, the instant of the target is itself the time left.
  const { status, distance } = slaAt({ ruleName: '', status: 'START' }, 0, () => left * 1000)
  expect(`${status} ${distance.map(([figure, unit]) => figure + units[unit.split('_')[2]!]!).join('')}`).toBe(text)
})
