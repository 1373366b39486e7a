/*
 * Drives useSensor with fake timers and a fake Bluetooth client. The client keeps the callbacks
 * that useSensor gives it, so a test can report a device, send a frame or lose the connection by
 * hand. An effect scope stands in for the component, and stopping it is what closing the page
 * does.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useSensor } from './useSensor'

// Vitest moves this above the imports. That works because client is read only when openBluetooth
// is called, after the constant has its value.
vi.mock('@/runtime/device/bluetooth', () => ({
  loadBluetooth: async () => {},
  openBluetooth: async () => ({ client, hasChooser: false }),
}))

const characteristics = [
  { uuid: 'notes', properties: { notify: true } },
  { uuid: 'commands', properties: { write: true } },
]
/** A phone's Bluetooth with one sensor. */
const client = {
  // These three do nothing until a scan, a connection or a subscription puts the callback of
  // useSensor in their place.
  report: (_found: { device: object }) => {},
  lose: (_id: string) => {},
  tell: (_frame: DataView) => {},
  requestLEScan: vi.fn(async (_options: object, found: typeof client.report) => void (client.report = found)),
  stopLEScan: vi.fn(async () => {}),
  connect: vi.fn(async (_id: string, lost: typeof client.lose) => void (client.lose = lost)),
  disconnect: vi.fn(async () => {}),
  getServices: vi.fn(async () => [
    { uuid: 'battery', characteristics: [] },
    { uuid: 'sensor', characteristics },
  ]),
  startNotifications: vi.fn(async (...given: unknown[]) => void (client.tell = given[3] as typeof client.tell)),
  write: vi.fn(async (..._given: unknown[]) => {}),
}
/**
 * The first byte of each write in hexadecimal, so '81' stands for the byte 0x81.
 */
const written = () => client.write.mock.calls.map(([, , , bytes]) => (bytes as DataView).getUint8(0).toString(16))

let scope = effectScope()
let sensor: ReturnType<typeof useSensor>

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const connect = async () => {
  await sensor.search()
  // Not awaited: connect waits on a timer that moves only with the next line, so awaiting it would
  // hang.
  void sensor.connect('1')
  await pass(1000)
}

beforeEach(() => {
  vi.useFakeTimers()
  // Forgets the recorded calls but keeps what the fakes do.
  vi.clearAllMocks()
  scope = effectScope()
  sensor = scope.run(useSensor)!
})

afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it('lists the named devices that it finds in ten seconds, each once', async () => {
  await sensor.search()
  const found = [
    { deviceId: '1' },
    { deviceId: '1', name: 'S1' },
    { deviceId: '2', name: 'S2' },
    { deviceId: '1', name: 'S1' },
  ]
  found.forEach((device) => client.report({ device }))
  expect(sensor.deviceList.value.map(({ name }) => name)).toEqual(['S1', 'S2'])
  expect(sensor.searchingBluetooth.value).toBe(true)
  await pass(10_000)
  expect(sensor.searchingBluetooth.value).toBe(false)
  expect(client.stopLEScan).toHaveBeenCalledOnce()
})

it.each([
  ['does not connect', () => client.connect.mockRejectedValueOnce('')],
  ['hides its services', () => client.getServices.mockRejectedValueOnce('')],
  ['does not notify', () => client.startNotifications.mockRejectedValueOnce('')],
])('lets the user choose again when a sensor %s', async (_what, fail) => {
  // The failure holds for one call, so the second connect below succeeds.
  fail()
  await connect()
  expect(sensor.deviceId.value).toBe('')
  expect(client.disconnect).toHaveBeenCalledOnce()
  await connect()
  expect(sensor.notifyFlag.value).toBe(true)
})

it('repeats a failed command until a newer one takes its place', async () => {
  await connect()
  client.write.mockRejectedValue('busy')
  sensor.write(60)
  // Tries fall at 0, 100 and 200 ms. The fourth, due at 300, is cancelled by the newer command at
  // 250.
  await pass(250)
  expect(sensor.startCollect.value).toBe(false)
  client.write.mockResolvedValue()
  sensor.write(81, true)
  await pass(1000)
  expect(written()).toEqual(['60', '60', '60', '81'])
  expect(sensor.startCollect.value).toBe(true)
})

it('forgets the readings of a sensor that is lost', async () => {
  await connect()
  sensor.write(11)
  const frame = new DataView(new ArrayBuffer(4))
  // A 32-bit float holds 36.6 only as about 36.599998, so the exact match below needs a rounded
  // reading.
  frame.setFloat32(0, 36.6, true)
  client.tell(frame)
  expect(sensor.readings.value.currentTemperature).toBe(36.6)
  client.lose('1')
  expect(sensor.readings.value.currentTemperature).toBe(0)
  expect(sensor.connectedStatus.value).toBe(false)
})

it('ends a connection that comes about after its page has closed', async () => {
  await sensor.search()
  void sensor.connect('1')
  // The connection is still pending here. Stopping disconnects '1' and empties deviceId, by which
  // connect sees that it must not go on.
  scope.stop()
  await pass(2000)
  expect(client.disconnect).toHaveBeenCalledWith('1')
  expect(client.getServices).not.toHaveBeenCalled()
})
