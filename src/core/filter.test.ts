/*
 * Checks that typed text stays one value of its condition and that conditions are joined without
 * empty parts.
 */
import { expect, it } from 'vitest'
import { all, contains, containsAny, equals, oneOf, queryFilter } from './filter'

// Each row holds the typed text, then its written form in equals and contains, then the form
// between percent signs in containsAny. Connectors, ASCII parentheses, double blanks and line
// breaks force quotes, and a quote inside is doubled; full-width signs stay bare.
it.each([
  ['kg', 'kg', '%kg%'],
  ['气泵 A-1', '气泵 A-1', '%气泵 A-1%'],
  ["' or 1 eq 1", "''' or 1 eq 1'", "'%'' or 1 eq 1%'"],
  ['a and b', "'a and b'", "'%a and b%'"],
  ['OR', "'OR'", "'%OR%'"],
  ['50%', '50%', '%50%%'],
  ['晨湖（长沙）', '晨湖（长沙）', '%晨湖（长沙）%'],
  ['5—10℃ “A”・№7™', '5—10℃ “A”・№7™', '%5—10℃ “A”・№7™%'],
  ['（or）', "'（or）'", "'%（or）%'"],
  ['(x)', "'(x)'", "'%(x)%'"],
  ['a  b', "'a  b'", "'%a  b%'"],
  ['a\nor b', "'a\nor b'", "'%a\nor b%'"],
])('keeps "%s" one value of its condition', (typed, bare, between) => {
  expect(equals('status', typed)).toBe(`status EQ ${bare}`)
  expect(contains('name', typed)).toBe(`name CS ${bare}`)
  expect(containsAny(['name', 'number'], typed)).toBe(`name CS ${between} or number CS ${between}`)
  // Between the outer quotes the pattern admits a quote only in pairs, so typed text cannot end
  // its value early.
  expect(queryFilter('F', ['name', 'number'], typed)).toMatch(
    /^F AND \(name like '%([^']|'')*%' or number like '%([^']|'')*%'\)$/,
  )
})

it('writes searches behind the fixed filter, and none without a keyword', () => {
  const fixed = 'structure.isfreeze eq 0'
  expect(all(fixed, oneOf(contains('name', 'pump'), contains('number', 'pump')))).toBe(
    'structure.isfreeze eq 0 AND name CS pump or number CS pump',
  )
  // A keyword of blanks is trimmed away and gives no condition, so only the fixed one is left.
  expect(all(fixed, contains('name', ' '), containsAny(['name'], ''))).toBe(fixed)
  expect(queryFilter('', ['name', 'number'], 'kg')).toBe("name like '%kg%' or number like '%kg%'")
  expect(queryFilter('F', ['name'], '')).toBe('F')
  expect(equals('parent.id', '')).toBe("parent.id EQ ''")
})
