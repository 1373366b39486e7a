/*
 * Checks how mode codes become commands and how the sensor's binary frames become rounded
 * readings.
 */
import { expect, it } from 'vitest'
import { commandOf, hasReading, noReadings, quantityOf, readFrame, type Quantity } from './sensor'

/**
 * Builds a zeroed frame with little-endian floats at the given byte offsets, the byte order that
 * the reader expects.
 */
const frame = (length: number, ...singles: [at: number, value: number][]) => {
  const view = new DataView(new ArrayBuffer(length))
  singles.forEach(([at, value]) => view.setFloat32(at, value, true))
  return view
}

// Decimal figures are reused as hexadecimal ones, so 25 gives 0x25. Codes 40 and 81 have a command
// but no quantity.
it.each([
  [9, undefined, undefined],
  [10, 'temperature', 0x10],
  [25, 'vibration', 0x25],
  [39, 'vibration', 0x39],
  [40, undefined, 0x40],
  [60, 'speed', 0x60],
  [81, undefined, 0x81],
  [100, undefined, undefined],
  [NaN, undefined, undefined],
])('mode %d reads %s by the command %s', (mode, quantity, command) => {
  expect(quantityOf(mode)).toBe(quantity)
  expect(commandOf(mode)).toBe(command)
})

// Frames may be longer than needed but not shorter: speed uses 4 of 20 bytes, and vibration needs
// 2 × 21 + 13 = 55, so 54 yield nothing.
it.each<[Quantity, DataView, object]>([
  ['temperature', frame(4, [0, 23.46]), { currentTemperature: 23.5 }],
  ['temperature', frame(4, [0, -0.01]), { currentTemperature: 0 }],
  ['temperature', frame(4, [0, Infinity]), { currentTemperature: 2 ** 128 }],
  ['temperature', frame(3), {}],
  ['speed', frame(20, [0, 25]), { currentRotateSpeed: 1500 }],
  ['vibration', frame(54), {}],
])('reads a frame of %s', (quantity, notified, expected) => {
  expect(readFrame(quantity, notified)).toEqual(expected)
})

it('reads the three axes of a vibration', () => {
  // Axes start at bytes 0, 21 and 42 for Y, X and Z; within each, a byte is followed by floats at
  // 1, 5 and 9.
  const notified = frame(55, [1, 1.25], [21 + 5, 2.04], [42 + 9, -3.5])
  notified.setUint8(21, 200)
  const { currentResonanceValue: axes } = readFrame('vibration', notified)
  expect(axes).toEqual({
    Y: { electricQuantity: 0, ACC: '1.3', SPEED: '0.0', DIS: '0.0' },
    X: { electricQuantity: 200, ACC: '0.0', SPEED: '2.0', DIS: '0.0' },
    Z: { electricQuantity: 0, ACC: '0.0', SPEED: '0.0', DIS: '-3.5' },
  })
})

it('has nothing to confirm while the horizontal axis stands still', () => {
  // Offset 1 moves the Y axis alone, offset 22 the X axis, which decides.
  const readings = (at: number) => ({ ...noReadings(), ...readFrame('vibration', frame(55, [at, 2])) })
  expect(hasReading(noReadings())).toBe(false)
  expect(hasReading(readings(1))).toBe(false)
  expect(hasReading(readings(21 + 1))).toBe(true)
})
