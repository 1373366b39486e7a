/*
 * Runs filter texts against a few fixed rows and compares the numbers of the rows that pass, then
 * checks that malformed texts are refused.
 */
import { describe, expect, it } from 'vitest'
import { FilterError, parseFilter } from './filter'

/**
 * The rates tell size from spelling: as text, "9" would come after "10". One name holds a quote
 * and words of the grammar, another brackets and a percent sign.
 */
const rows = [
  { name: '循环水泵', number: 'P-100', status: 'C', rate: '9' },
  { name: 'Pump house', number: 'H-2', status: 'C', rate: '10' },
  { name: "Lee's ' or 1 eq 1 valve", number: 'V-1', status: 'C', rate: '100' },
  { name: 'Old pump', number: 'P-101', status: 'A', rate: '20' },
  { name: 'Nuts and bolts (M8), 50% off', number: 'N-8', status: 'B', rate: '' },
]

/**
 * Keeps the order of the rows, so expected lists must follow it too. A field that no row has reads
 * as empty text.
 */
const found = (filter: string) =>
  rows
    .filter((row) => parseFilter(filter)((field) => [row[field as keyof typeof row] ?? '']))
    .map(({ number }) => number)

const all = rows.map(({ number }) => number)

describe('filter texts', () => {
  // In '%50%%' one "%" is taken off each end, which leaves "50%" to be found in the name.
  it.each([
    ['', all],
    ['status EQ C', ['P-100', 'H-2', 'V-1']],
    ['status eq c', ['P-100', 'H-2', 'V-1']],
    ['status NEQ C', ['P-101', 'N-8']],
    ['name CS pump', ['H-2', 'P-101']],
    ['name CS %PUMP%', ['H-2', 'P-101']],
    ['name CS %%', all],
    ["name like 'pump%'", ['H-2']],
    ["name like '%pump'", ['P-101']],
    ["name like '%泵%'", ['P-100']],
    ['number IN (H-2, V-1)', ['H-2', 'V-1']],
    ["number in ('H-2','N-8')", ['H-2', 'N-8']],
    ['rate GT 10', ['V-1', 'P-101']],
    ['rate LE 10 and rate GE 9', ['P-100', 'H-2']],
    // A search appended to a fixed filter stays inside it.
    ['status EQ C AND name CS pump or number CS pump', ['H-2']],
    ['name CS pump or number CS P-1 and status EQ C', ['P-100', 'H-2']],
    ["status EQ C AND (name like '%pump%' or number like '%P-1%')", ['P-100', 'H-2']],
    ['(status EQ A) or (status EQ B)', ['P-101', 'N-8']],
    // Whatever was typed stays one value.
    ["name CS '%'' or 1 eq 1%' or number CS '%'' or 1 eq 1%'", ['V-1']],
    ["name CS 'nuts and bolts (M8)'", ['N-8']],
    ["name CS '%50%%'", ['N-8']],
    ["status EQ 'C' AND name CS 'x'' or status EQ ''C'", []],
  ])('%s', (filter, numbers) => expect(found(filter)).toEqual(numbers))

  // The class is checked so that an accidental TypeError does not pass as a refusal. In the
  // unquoted "nuts and bolts", "and" ends the value, and "bolts" is then a field without an
  // operator.
  it.each([
    "name CS 'open",
    'name CS nuts and bolts',
    'status',
    'status IS C',
    '(status EQ C',
    'status EQ C)',
    "name CS 'a' b",
  ])('refuses %s', (filter) => expect(() => parseFilter(filter)).toThrow(FilterError))
})
