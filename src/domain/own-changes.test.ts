/*
 * Runs `withOwnChanges` over one shared record, `seen`, with a user's version and a version that
 * others have stored meanwhile. Where the others have changed nothing, the function takes its
 * short way and only fills up list rows; in the other cases it merges member by member and pairs
 * list rows first. The cases therefore cover both the merging of values and the question of which
 * rows are the same.
 */
import { expect, test } from 'vitest'
import { withOwnChanges } from './own-changes'

/**
 * Contacts pair by id first, and by name and phone where one side has no id. The sites below carry
 * no id at all, so they pair by content, then likeness, then place. `title`, `amount` and `place`
 * have no rule and are not treated as lists.
 */
const lists = {
  contacts: { id: ['id'], like: ['name', 'phone'], only: 'main' },
  sites: { id: ['id'], like: ['cityId', 'street'] },
}
const [ann, bob] = [
  { id: '1', name: 'Ann', phone: '1', main: true },
  { id: '2', name: 'Bob', phone: '2', main: false },
]
/**
 * Without an id this is a new row. When `theirs` holds the same row with id "3", an earlier try
 * has stored it, and the result must have it once, with that id.
 */
const added = { name: 'Cy', phone: '3', main: false }
/** The server gives these no ids, and one of them may come twice. */
const [day, night] = [
  { cityId: '1', street: 'Quay', note: 'By day' },
  { cityId: '1', street: 'Quay', note: 'At night' },
]
/**
 * `amount` is a number here, while some cases hand in "5" as a form would. `isSame` compares the
 * two as strings, so that is no change and a stored 6 wins.
 */
const seen = { title: 'Old', amount: 5, place: { city: 'A', street: 'B' }, contacts: [ann, bob], sites: [day, night] }
/**
 * Looser than `seen` itself, because rows from forms and pickers may lack an id or phone, or carry
 * an extra `picked`.
 */
type Seen = Omit<typeof seen, 'contacts' | 'sites'> & {
  contacts: { id?: string; name: string; phone?: string; main: boolean; picked?: boolean }[]
  sites: { cityId: string | null; street: string; note: string }[]
}

// Each case gives the user's members, those of the others, and the outcome. In the inner record
// the user changes only the street and the others only the city, so "New" and "Mine" both stay.
// Where the user keeps only Ann and the others only Bob, both rows drop out of the merge, and Ann
// returns because a list left with a main row must not end up empty.
test.each<[string, Partial<Seen>, Partial<Seen>, Partial<Seen>]>([
  ['nothing of his own', {}, { title: 'New', contacts: [ann] }, { title: 'New', contacts: [ann] }],
  ['a record that nobody has crossed', { amount: '5' as never }, {}, { amount: '5' as never }],
  [
    'a list by a picker, which knows less of its entries',
    { contacts: [{ id: '2', name: 'Bob', main: true }, added] },
    {},
    { contacts: [{ ...bob, main: true }, added] },
  ],
  ['what only looks different', { amount: '5' as never }, { amount: 6 }, { amount: 6 }],
  ['a member beside theirs', { title: 'Mine' }, { amount: 6 }, { title: 'Mine', amount: 6 }],
  [
    'a part of an inner record',
    { place: { city: 'A', street: 'Mine' } },
    { place: { city: 'New', street: 'B' } },
    { place: { city: 'New', street: 'Mine' } },
  ],
  [
    'an entry beside a new one',
    { contacts: [{ ...ann, phone: '9' }, bob] },
    { contacts: [ann, { ...bob, name: 'Rob' }, { ...added, id: '3' }] },
    {
      contacts: [
        { ...ann, phone: '9' },
        { ...bob, name: 'Rob' },
        { ...added, id: '3' },
      ],
    },
  ],
  [
    'an entry that he removes',
    { contacts: [ann] },
    { contacts: [ann, bob, { ...added, id: '3' }] },
    { contacts: [ann, { ...added, id: '3' }] },
  ],
  [
    'an entry that is gone, and he has not touched',
    { contacts: [ann, { ...bob, picked: true }, added] },
    { contacts: [ann] },
    { contacts: [ann, added] },
  ],
  [
    'a new entry that an earlier try has stored',
    { contacts: [ann, bob, { ...added, phone: '3' }] },
    { contacts: [ann, bob, { ...added, id: '3' }] },
    { contacts: [ann, bob, { ...added, id: '3' }] },
  ],
  [
    'a new entry that is like one of others',
    { contacts: [ann, bob, { ...bob, id: undefined }] },
    { contacts: [ann, bob] },
    { contacts: [ann, bob, { ...bob, id: undefined }] },
  ],
  [
    'the main entry, by which the flag of one that is gone goes',
    {
      contacts: [
        { ...ann, main: false },
        { ...bob, main: true },
      ],
    },
    { contacts: [bob] },
    { contacts: [{ ...bob, main: true }] },
  ],
  [
    'the one main entry',
    {
      contacts: [
        { ...ann, main: false },
        { ...bob, main: true },
      ],
    },
    { contacts: [{ ...ann, main: false }, bob, { ...added, id: '3', main: true }] },
    {
      contacts: [
        { ...ann, main: false },
        { ...bob, main: true },
        { ...added, id: '3', main: false },
      ],
    },
  ],
  [
    'the main entry, which others have removed',
    {
      contacts: [
        { ...ann, main: false },
        { ...bob, main: true },
      ],
    },
    { contacts: [ann] },
    {
      contacts: [
        { ...ann, main: false },
        { ...bob, main: true },
      ],
    },
  ],
  [
    'the list to its main entry, of which others have left only the rest',
    { contacts: [ann] },
    { contacts: [bob] },
    { contacts: [ann] },
  ],
  [
    'a main entry that is gone, and another is main by now',
    { contacts: [{ ...ann, phone: '9' }, bob] },
    { contacts: [{ ...bob, main: true }] },
    {
      contacts: [
        { ...ann, phone: '9', main: false },
        { ...bob, main: true },
      ],
    },
  ],
  ['the first of two that are alike, which he removes', { sites: [night] }, { title: 'New' }, { sites: [night] }],
  [
    'an entry that others have corrected',
    { sites: [{ ...day, note: 'Ring twice' }, night] },
    { sites: [{ ...day, street: 'Quay 2' }, night] },
    { sites: [{ ...day, street: 'Quay 2', note: 'Ring twice' }, night] },
  ],
  [
    'a new entry that refers to nothing, which an earlier try has stored',
    { sites: [day, night, { cityId: null, street: 'Pier', note: '' }] },
    { sites: [day, night, { cityId: '0', street: 'Pier', note: '' }] },
    {},
  ],
])('A user changes %s', (_, mine, theirs, result) => {
  const now = { ...seen, ...theirs }
  // The expectation starts from `now`, so a case names just the members that must differ from it.
  // An empty result, as in the last case, means that the user's row was recognised in the stored
  // one and not added again.
  expect(withOwnChanges<Seen>(seen, { ...seen, ...mine }, now, lists)).toEqual({ ...now, ...result })
})
