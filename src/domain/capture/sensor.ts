/** What a measuring device can be told to read. */
export type Quantity = 'temperature' | 'vibration' | 'speed'

/** The code that ends a measurement; also the one of an item that names none. */
export const stopCode = 81

/** Mode codes have two figures. */
const modes: readonly { from: number; to: number; quantity: Quantity }[] = [
  { from: 10, to: 19, quantity: 'temperature' },
  { from: 20, to: 39, quantity: 'vibration' },
  { from: 60, to: 79, quantity: 'speed' },
]

export const quantityOf = (mode: number): Quantity | undefined =>
  modes.find(({ from, to }) => mode >= from && mode <= to)?.quantity

/** One byte whose two hexadecimal figures are the decimal ones of the code; undefined for what is no mode code. */
export const commandOf = (mode: number): number | undefined =>
  Number.isInteger(mode) && mode >= 10 && mode <= 99 ? parseInt(String(mode), 16) : undefined

/** Acceleration in m/s², velocity in mm/s and displacement in μm, each with one decimal once it has been read. */
export interface AxisReading {
  electricQuantity: number
  ACC: string | number
  SPEED: string | number
  DIS: string | number
}

export type Axis = 'Y' | 'X' | 'Z'

export interface Readings {
  /** In °C. */
  currentTemperature: number
  /** Revolutions per minute. */
  currentRotateSpeed: number
  currentResonanceValue: Record<Axis, AxisReading>
}

const stillAxis = (): AxisReading => ({ electricQuantity: 0, ACC: 0, SPEED: 0, DIS: 0 })

export const noReadings = (): Readings => ({
  currentTemperature: 0,
  currentRotateSpeed: 0,
  currentResonanceValue: { Y: stillAxis(), X: stillAxis(), Z: stillAxis() },
})

/** Whether there is something to confirm. Of the axes the horizontal one decides. */
export const hasReading = ({ currentTemperature, currentRotateSpeed, currentResonanceValue: { X } }: Readings) =>
  [currentTemperature, currentRotateSpeed, X.ACC, X.SPEED, X.DIS].some((value) => Number(value) !== 0)

/** The sensor's numbers have no infinity: full exponent bits are one more power of two. */
const single = (frame: DataView, at: number) => {
  const value = frame.getFloat32(at, true)
  if (Number.isFinite(value)) return value
  const bits = frame.getUint32(at, true)
  return (bits >>> 31 ? -1 : 1) * (1 + (bits & 0x7fffff) / 2 ** 23) * 2 ** 128
}

/** Adding 0 leaves no "-0". */
const oneDecimal = (value: number) => Math.round(value * 10) / 10 + 0

const axisLength = 21
const axisUsed = 13

const axisAt = (frame: DataView, at: number): AxisReading => {
  const text = (offset: number) => oneDecimal(single(frame, at + offset)).toFixed(1)
  return { electricQuantity: frame.getUint8(at), ACC: text(1), SPEED: text(5), DIS: text(9) }
}

const layouts: Record<Quantity, { length: number; read: (frame: DataView) => Partial<Readings> }> = {
  temperature: { length: 4, read: (frame) => ({ currentTemperature: oneDecimal(single(frame, 0)) }) },
  speed: { length: 4, read: (frame) => ({ currentRotateSpeed: oneDecimal(single(frame, 0) * 60) }) },
  vibration: {
    length: 2 * axisLength + axisUsed,
    read: (frame) => ({
      currentResonanceValue: {
        Y: axisAt(frame, 0),
        X: axisAt(frame, axisLength),
        Z: axisAt(frame, 2 * axisLength),
      },
    }),
  },
}

/** What a notification of the sensor says; nothing when it is too short. */
export const readFrame = (quantity: Quantity, frame: DataView): Partial<Readings> => {
  const { length, read } = layouts[quantity]
  return frame.byteLength < length ? {} : read(frame)
}
