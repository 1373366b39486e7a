/*
 * Runs recordIcon over a table of icon and type pairs and compares the whole returned object, so a
 * result that carried characters beside the expected glyph, or the reverse, would fail.
 */
import { expect, it } from 'vitest'
import { recordIcon, type RecordIcon } from './record-icons'

it.each<[string | null | undefined, string | undefined, RecordIcon]>([
  ['wrench', 'ICON', { glyph: 'icon-wrench' }],
  ['wrench', undefined, { glyph: 'icon-wrench' }],
  ['PM', 'CHAR', { characters: 'PM' }],
  ['保养', 'ICON', { characters: '保养' }],
  ['numeric-1-box', undefined, { characters: 'numeric-1-box' }],
  ['null', 'CHAR', { glyph: 'icon-fallback' }],
  ['empty', undefined, { glyph: 'icon-fallback' }],
  [null, undefined, { glyph: 'icon-fallback' }],
])('shows %j of type %j as %j', (icon, iconType, shown) => {
  expect(recordIcon(icon, iconType, 'icon-fallback')).toEqual(shown)
})
