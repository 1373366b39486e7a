import { quantityOf, type Axis, type AxisReading, type Readings } from '../capture/sensor'
import { entriesOf, type CheckTreeNode } from './items'

/** What a sensor's readings put into an item, by entry. An entry of which it says nothing stays as it is. */
export const sensorValues = (node: CheckTreeNode, readings: Readings): [entry: number, value: string][] => {
  const quantity = quantityOf(Math.floor(Number(node.sensorConfParam)))
  if (quantity === 'temperature') return [[0, String(readings.currentTemperature)]]
  if (quantity === 'speed') return [[0, String(readings.currentRotateSpeed)]]
  if (quantity !== 'vibration') return []
  return entriesOf(node).flatMap(({ directionCode, parameterCode }, entry): [number, string][] => {
    const value = readings.currentResonanceValue[directionCode as Axis]?.[parameterCode as keyof AxisReading]
    return value === undefined ? [] : [[entry, String(value)]]
  })
}
