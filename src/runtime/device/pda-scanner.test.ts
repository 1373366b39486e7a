/*
 * Drives the scanner module with a fake handheld: `read` plays a broadcast to every registered
 * receiver, and `codes` lists what reached the mocked sendToFront.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { sendToFront } from '../pages'
import { pdaScanner } from './pda-scanner'

vi.mock('../pages', () => ({ sendToFront: vi.fn() }))

type Receiver = (extras: Record<string, string>) => void
let receivers: Receiver[] = []
const read = (code: string) => [...receivers].forEach((receive) => receive({ SCAN_BARCODE1: code }))
const codes = () => vi.mocked(sendToFront).mock.calls.map(([, code]) => code)

beforeEach(() => {
  vi.useFakeTimers()
  receivers = []
  pdaScanner.connect({
    getMScannerInterface: () => ({ broadcastAction: 'x' }),
    startScan: () => {},
    sendBroadcast: () => {},
    onBroadcast: (_action, receive) => {
      receivers.push(receive)
      return () => (receivers = receivers.filter((one) => one !== receive))
    },
  })
})

afterEach(() => {
  // Ends a rest still running: `resting` lives in the module and would swallow the first code of
  // the next test.
  vi.runAllTimers()
  vi.useRealTimers()
  vi.mocked(sendToFront).mockClear()
})

it('hands on one code per read, however many listen, and at most one per 150 ms', () => {
  const stop = pdaScanner.listen()
  pdaScanner.listen()
  // An empty code starts no rest, so A/1 gets through right after it.
  read('')
  read('A/1')
  expect(codes()).toEqual(['A/1'])
  // B comes at 149 ms, within the rest that A/1 began; at 150 it ends, and C passes through the
  // second listener.
  vi.advanceTimersByTime(149)
  read('B')
  vi.advanceTimersByTime(1)
  stop()
  read('C')
  expect(codes()).toEqual(['A/1', 'C'])
})

it('is not there when the engine has no broadcast', () => {
  pdaScanner.connect({
    getMScannerInterface: () => ({}),
    startScan: vi.fn(),
    sendBroadcast: vi.fn(),
    onBroadcast: vi.fn(),
  })
  expect(pdaScanner.available()).toBe(false)
})
