/*
 * Fixes the order of the refusals: an empty field first, then fewer than six characters, then a
 * mismatch, so "short" and "other" are too short.
 */
import { expect, it } from 'vitest'
import { passwordProblem } from './new-password'

it.each([
  ['secret', '', 'LBL_LOGIN_ERR_PWD_EMPTY'],
  ['', 'secret', 'LBL_LOGIN_ERR_PWD_EMPTY'],
  ['short', 'short', 'LBL_LOGIN_ERR_PWD_TOO_SHORT'],
  ['short', 'other', 'LBL_LOGIN_ERR_PWD_TOO_SHORT'],
  ['secret', 'Secret', 'LBL_LOGIN_ERR_2PASSWORDS_NOT_MATCH'],
  ['secret', 'secret', undefined],
])('"%s", repeated "%s": %s', (password, repetition, problem) => {
  expect(passwordProblem(password, repetition)).toBe(problem)
})
