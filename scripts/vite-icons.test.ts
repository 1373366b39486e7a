/*
 * Runs the style sheet of the installed font through iconStyles and checks the glyph codes, the
 * borrowed names and the error for a lost glyph.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { iconStyles } from './vite-icons'

const sheet = readFileSync('node_modules/@mdi/font/css/materialdesignicons.css', 'utf8')
/**
 * Gives the code with its backslash, or undefined when no rule has that class.
 */
const codeOf = (name: string) => new RegExp(`\\.${name}::before\\{content:"(\\\\\\w+)"\\}`).exec(iconStyles(sheet))?.[1]

test('glyphs stand under the names that the app and its server use', () => {
  expect(codeOf('icon-home')).toBe('\\F02DC')
  expect(codeOf('icon-alert-circle-outline')).toBe('\\F05D6')
  expect(codeOf('icon-person')).toBe(codeOf('icon-account'))
  expect(codeOf('icon-list_alt')).toBeDefined()
})

test('a font that lost a borrowed glyph stops the build', () => {
  expect(() => iconStyles(sheet.replace('.mdi-account::', '.mdi-human-being::'))).toThrow('person')
})
