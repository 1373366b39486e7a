/**
 * Imitates the Web Bluetooth objects of a sensor: a device whose `gatt` leads to one service with
 * two characteristics. A command written to `commands` starts or stops a timer, and each tick puts
 * a frame into `notes` and fires the event that a listener waits for. `measuring` holds the one
 * timer that writing and disconnecting share.
 */
const shortId = (id: string) => `0000${id}-0000-1000-8000-00805f9b34fb`
const stop = 0x81
const every = 300

/** A Bluetooth sensor as a browser shows it to the app, for machines without one. It measures `reading`. */
export const createSensor = (reading: () => number) => {
  let measuring: ReturnType<typeof setInterval> | undefined

  const frameFor = (command: number) => {
    // The range decides the shape of the frame: 0x20 gives 55 bytes with nine numbers, 0x40 gives
    // 20 bytes with one at the start.
    const isVibration = command >= 0x20 && command < 0x40
    const frame = new DataView(new ArrayBuffer(isVibration ? 55 : 20))
    // Byte offsets of 32-bit floats, written in little-endian order. The last one fills bytes 51
    // to 54, the end of the longer frame.
    const places = isVibration ? [1, 5, 9, 22, 26, 30, 43, 47, 51] : [0]
    places.forEach((at) => frame.setFloat32(at, reading(), true))
    return frame
  }

  const service = { uuid: shortId('fff0'), device: { id: 'trial' } }
  const notes = Object.assign(new EventTarget(), {
    uuid: shortId('fff1'),
    service,
    properties: { notify: true },
    value: undefined as DataView | undefined,
    getDescriptors: async () => [],
    startNotifications: async () => {},
  })
  const tell = (command: number) => {
    // The value must be in place before the event, because listeners read it from the
    // characteristic.
    notes.value = frameFor(command)
    notes.dispatchEvent(new Event('characteristicvaluechanged'))
  }
  const commands = {
    uuid: shortId('fff2'),
    service,
    properties: { write: true },
    getDescriptors: async () => [],
    async writeValueWithResponse(bytes: DataView) {
      const command = bytes.getUint8(0)
      // Each command ends the measuring before it; otherwise two timers would send frames in turn.
      clearInterval(measuring)
      if (command === stop) tell(command)
      else measuring = setInterval(() => tell(command), every)
    },
  }

  // Extends the same `service` object that both characteristics already refer to, so that they
  // lead back to the full service.
  const known = Object.assign(service, {
    getCharacteristics: async () => [notes, commands],
    getCharacteristic: async (id: string) => (id === notes.uuid ? notes : commands),
  })
  const device = new EventTarget()
  const disconnect = () => {
    clearInterval(measuring)
    device.dispatchEvent(new Event('gattserverdisconnected'))
  }
  const gatt = {
    connect: async () => {},
    disconnect,
    getPrimaryServices: async () => [known],
    getPrimaryService: async () => known,
  }
  Object.assign(device, { id: 'trial', name: 'Trial sensor', gatt })

  return {
    /** Simulates that the battery is taken out. */
    disconnect,
    bluetooth: { getAvailability: async () => true, requestDevice: async () => device },
  }
}
