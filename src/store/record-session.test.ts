/*
 * Checks how a record session orders, replaces and retries its requests, by settling each of them
 * by hand. `stage` opens record 'A' and starts a load; every request then waits under its name
 * until `answer` resolves or rejects it. The record is a plain text that also serves as the
 * context of its parts, so its wording decides which parts it has. A request must have been made
 * before it can be answered.
 */
import { expect, test } from 'vitest'
import { saves } from '@/core/saves'
import { createRecordSession, partOf } from './record-session'

/** A session whose requests wait until the test answers them by name. */
const stage = () => {
  const asked: string[] = []
  // A list for each name, because a reload asks for the same thing again while the former request
  // is still open.
  const waiting = new Map<string, { resolve: (text: string) => void; reject: (why: unknown) => void }[]>()
  const request = (name: string) =>
    new Promise<string>((resolve, reject) => {
      asked.push(name)
      waiting.set(name, [...(waiting.get(name) ?? []), { resolve, reject }])
    })
  const part = partOf<string>()
  const empty = () => ''
  const session = createRecordSession({
    read: (id) => request(id),
    context: (record: string) => record,
    parts: {
      log: part({ empty, loadById: (id) => request(`log ${id}`) }),
      checks: part({ empty, on: (record) => record !== 'plain', load: () => request('checks') }),
      people: part({ empty, onDemand: true, load: () => request('people') }),
    },
  })
  /** Answers the oldest request of a name, or the newest; without a text it fails. */
  const answer = async (name: string, text?: string, newest = false) => {
    const { resolve, reject } = waiting.get(name)![newest ? 'pop' : 'shift']()!
    // A missing text rejects, and so would an empty one.
    if (text) resolve(text)
    else reject('failed')
    // A timer fires after the pending promise callbacks, so the session has taken the answer in
    // when this returns.
    await new Promise((done) => setTimeout(done))
  }
  session.open('A')
  return { session, asked, answer, loaded: session.load() }
}

test('Parts set out with the record or after it; those that are off or on demand do not', async () => {
  const { session, asked, answer, loaded } = stage()
  await answer('A', 'plain')
  // 'checks' is off for a 'plain' record and 'people' is on demand, so neither is requested. 'log
  // A' needs only the id and set out before the record came.
  expect([session.state.value, session.states.checks, asked]).toEqual(['ready', 'off', ['A', 'log A']])
  await answer('log A', 'released')
  expect(await loaded).toBe(true)
  expect(await session.ready('log', 'checks')).toBe(true)
})

test('A part that failed holds up no other, and is read again for whoever relies on it', async () => {
  const { session, answer, loaded } = stage()
  await answer('A', 'task')
  await answer('checks')
  await answer('log A', 'released')
  expect([await loaded, session.states.checks, session.values.log]).toEqual([false, 'failed', 'released'])

  // The first round fails again and must leave the part marked for reading, or the second would
  // send no request to answer.
  for (const text of [undefined, 'open']) {
    const ready = session.ready('checks')
    // `ready` awaits the record before it asks for the part, so the request exists only after this
    // pause.
    await new Promise((done) => setTimeout(done))
    await answer('checks', text)
    expect(await ready).toBe(!!text)
  }
})

test('During a reload the old parts show, and whoever relies on them waits for the new', async () => {
  const { session, asked, answer } = stage()
  await answer('A', 'task')
  void session.load()
  const seen = session.ready('checks').then(() => session.values.checks)
  await answer('A', 'task')
  // The newer request is answered first; the older answer then arrives late and must not overwrite
  // it.
  await answer('checks', 'new', true)
  await answer('checks', 'old')
  expect([await seen, session.values.checks]).toEqual(['new', 'new'])
  // One request for each load: `ready` joined the one of the reload and sent no third.
  expect(asked.filter((name) => name === 'checks')).toHaveLength(2)
})

test('A record that could not be read again goes on showing, and is relied on only after a good read', async () => {
  const { session, answer } = stage()
  await answer('A', 'old')
  void session.refreshRecord()
  await answer('A')
  expect([session.state.value, session.record.value, session.unread.value]).toEqual(['ready', 'old', 'unread'])

  // A save since the last good read turns the next failure from 'unread' into 'saved'. Only a
  // higher count matters, so it need not be set back.
  saves.count++
  for (const text of [undefined, 'new']) {
    const ready = session.ready()
    await new Promise((done) => setTimeout(done))
    await answer('A', text)
    expect(await ready).toBe(!!text)
    expect(session.unread.value).toBe(text ? undefined : 'saved')
  }
})

test('Nothing of the former record stays or arrives', async () => {
  const { session, answer } = stage()
  await answer('A', 'task')
  await answer('log A', 'of A')
  const ready = session.ready('checks')
  await new Promise((done) => setTimeout(done))
  // Opened while 'checks' of A is still under way. Its answer finds no request registered under
  // that name any more and is dropped, and `ready` answers false because the id has changed.
  session.open('B')
  void session.load()
  await answer('checks', 'of A')
  expect([session.record.value, session.values, await ready]).toEqual([
    undefined,
    { log: '', checks: '', people: '' },
    false,
  ])
})
