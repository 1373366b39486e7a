/*
 * Checks where a stamp's parts stand, whose photos get one, and where a long text breaks.
 */
import { expect, it } from 'vitest'
import { brokenLine, isStamped, stampPlaces } from './photo-stamp'

/**
 * Drawn 400 wide, this photo is 300 high, which leaves 160 beside the box and 220 above it.
 */
const photo = { width: 4000, height: 3000 }

// An empty position counts as LEFT_DOWN; an unknown one such as "TOP" gets the fixed places.
it.each([
  ['LEFT_UP', [5, 5, 35, 50, 70, 30, 15, 37, 57, 17]],
  ['RIGHT_UP', [155, 5, 185, 50, 70, 30, 165, 37, 57, 17]],
  ['LEFT_DOWN', [5, 215, 35, 260, 280, 240, 15, 248, 268, 228]],
  ['RIGHT_DOWN', [155, 215, 185, 260, 280, 240, 165, 248, 268, 228]],
  ['MIDDLE', [80, 110, 110, 155, 175, 135, 90, 143, 163, 123]],
  ['', [5, 215, 35, 260, 280, 240, 15, 248, 268, 228]],
  ['TOP', [5, 80, 40, 40, 20, 60, 20, 52, 32, 72]],
])('The stamp at "%s"', (position, places) => {
  const { imgw, imgh, ...found } = stampPlaces(photo, position)
  expect([imgw, imgh]).toEqual([400, 300])
  // Compares by property order, so reordering the returned fields breaks this test.
  expect(Object.values(found)).toEqual(places)
})

it.each([
  [{ watermark_flag: true, watermark_time: true }, true],
  [{ watermark_flag: true, watermark_title: 'Plant 3' }, true],
  [{ watermark_flag: true, watermark_title: '' }, false],
  [{ watermark_time: true }, false],
  [undefined, false],
])('Photos of a user with %j are stamped: %s', (user, stamped) => expect(isStamped(user)).toBe(stamped))

it.each([
  ['上海市张江路2号', '上海市张江', '路2号'],
  ['12 Canal Street', '12 ', 'Canal Street'],
  ['Short', 'Short', ''],
  ['Unbreakable', 'Unbreakable', ''],
])('"%s" breaks after "%s"', (text, line, rest) => {
  // At most five characters fit, yet a single unbreakable piece stays whole.
  expect(brokenLine(text, ({ length }) => length <= 5)).toEqual([line, rest])
})
