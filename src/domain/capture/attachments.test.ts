/*
 * Checks the limits for documents and videos, the choice of files by class, and the merging of a
 * server list that arrives after the user has already added files.
 */
import { describe, expect, it } from 'vitest'
import {
  attachmentRecord,
  documentFault,
  durationText,
  filesOfClass,
  isLongVideo,
  recordsOf,
  withServerFiles,
  type ServerFile,
  type ShowFileItem,
} from './attachments'

// The limit is 30 × 1024 × 1024 = 31,457,280 bytes, and that exact size still passes. Extensions
// are compared by case and taken after the last dot, so "PDF" and "docx.txt" are refused.
it.each([
  ['report.pptx', 31_457_280, undefined],
  ['report.pptx', 31_457_281, 'LBL_ATTCHMENT_ADD_ERR_MAX_SIZE'],
  ['report.PDF', 1, 'LBL_FILE_NOT_SUPPORT'],
  ['plan.docx.txt', 1, 'LBL_FILE_NOT_SUPPORT'],
])('The document %s of %i bytes: %s', (name, size, fault) => expect(documentFault(name, size)?.[0]).toBe(fault))

// Rounding to tenths comes first: 31.04 becomes 31 and passes, 31.5 exceeds 31.
it.each([
  [31, false],
  [31.04, false],
  [31.5, true],
])('A video of %f s is too long: %s', (seconds, long) => expect(isLongVideo(seconds)).toBe(long))

it('writes whole seconds', () => expect([5.9, 30].map(durationText)).toEqual(['00:05', '00:30']))

const file = (uid: string, more: Partial<ServerFile> = {}): ServerFile => ({
  uid,
  name: `${uid}.jpg`,
  url: `http://host/${uid}`,
  type: 'image',
  ...more,
})

it('A panel shows the files of its class, whether ids come as texts or numbers', () => {
  const files = [file('a'), file('b', { attTypeId: 12 }), file('c', { attTypeId: '12' }), file('d', { type: 'sign' })]
  expect(filesOfClass(files, '12').map(({ uid }) => uid)).toEqual(['b', 'c'])
  // "d" has no class either, but its type is not a shown one.
  expect(filesOfClass(files).map(({ uid }) => uid)).toEqual(['a'])
})

describe('a list that comes late', () => {
  const own: ShowFileItem = { type: 'image', uid: 'own', sort: 0 }
  const ownRecord = attachmentRecord({ ...own, name: 'own.jpg', size: 1, url: 'http://host/own', att_type_id: null })
  const list = [file('a', { sort: 0 }), file('b', { sort: 4 })]

  it('leaves what the user has added to a form, behind its own files', () => {
    const shown = withServerFiles([own], list, [own])
    // The server's highest sort is 4, so "own" moves from 0 to 5.
    expect(shown.map(({ uid, sort }) => [uid, sort])).toEqual([
      ['a', 0],
      ['b', 4],
      ['own', 5],
    ])
    // "own" has a record and keeps its null class; "a" and "b" get new records with class "12".
    const records = recordsOf(shown, list, [ownRecord], '12')
    expect(records.map(({ uid, sort, att_type_id }) => [uid, sort, att_type_id])).toEqual([
      ['a', 0, '12'],
      ['b', 4, '12'],
      ['own', 5, null],
    ])
  })

  it('takes the place of what a saved record showed, and keeps what is known of its files', () => {
    const seen: ShowFileItem = { type: 'image', uid: 'b', sort: 4, url: 'blob:here' }
    // With no own files passed, "own" disappears although it was shown, while "b" is matched by
    // uid and keeps its local address.
    const shown = withServerFiles([own, seen], list, [])
    expect(shown.map(({ uid, url }) => [uid, url])).toEqual([
      ['a', 'http://host/a'],
      ['b', 'blob:here'],
    ])
  })
})
