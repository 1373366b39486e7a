/*
 * Checks the conversions with a point in Beijing, whose shifted position is given, and with
 * Berlin, which must come back unchanged.
 */
import { expect, it } from 'vitest'
import { toGcj02, toWgs84 } from './coordinates'

const beijing = { longitude: 116.404, latitude: 39.915 }

it('shifts a position in China by the known way, and leaves the rest of the world alone', () => {
  const { longitude, latitude } = toGcj02(beijing)
  expect(longitude).toBeCloseTo(116.410244, 6)
  expect(latitude).toBeCloseTo(39.916404, 6)
  const berlin = { longitude: 13.405, latitude: 52.52 }
  expect(toGcj02(berlin)).toEqual(berlin)
})

it('finds the way back to some centimetres', () => {
  const { longitude, latitude } = toWgs84(toGcj02(beijing))
  // Six digits allow less than 0.0000005 degrees, some 5 cm.
  expect(longitude).toBeCloseTo(beijing.longitude, 6)
  expect(latitude).toBeCloseTo(beijing.latitude, 6)
})
