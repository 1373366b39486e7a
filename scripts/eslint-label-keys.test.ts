/*
 * Lints small Vue components, given as text, with the label rule and looks at its messages. The
 * rule reads the real catalogues below the working directory, so the tests have to run from the
 * project's root.
 */
import { Linter } from 'eslint'
import { expect, test } from 'vitest'
import vueParser from 'vue-eslint-parser'
import labelKeys from './eslint-label-keys.js'

const complaints = (code: string) =>
  new Linter()
    .verify(
      code,
      [
        {
          files: ['**/*.vue'],
          languageOptions: { parser: vueParser },
          plugins: { own: { rules: { keys: labelKeys } } },
          rules: { 'own/keys': 'error' },
        },
      ],
      'a.vue',
    )
    .map(({ message }) => message)

// LBL_CONFRIM is found wherever it stands, by its prefix; taskDetail.warrenty only because it is
// the first argument of t.
test.each([
  ['a call', `<script setup>t('LBL_CONFRIM')</script>`],
  ['a call with another kind of key', `<script setup>t('taskDetail.warrenty')</script>`],
  ['a table', `<script setup>const rows = [{ label: 'LBL_CONFRIM' }]</script>`],
  ['a template', `<template><p>{{ t('LBL_CONFRIM') }}</p></template>`],
  ['an attribute', `<template><Row label="LBL_CONFRIM" /></template>`],
])('A misspelt label key is found in %s', (_, code) =>
  expect(complaints(code)).toEqual([expect.stringContaining('no label')]),
)

test('Keys of the catalogue, their beginnings and texts that are put together pass', () => {
  // Template strings and row.label are no literals, and 'LBL' lacks the underscore that marks a
  // key.
  const code = "t('LBL_CONFIRM') + t(`LBL_${name}`) + t(row.label) + bothWays('LBL_WO_ORD_PLAN_SD') + 'LBL'"
  expect(complaints(`<script setup>${code}</script>`)).toEqual([])
})
