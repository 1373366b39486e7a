import { reactive, ref, shallowReactive, shallowRef, type Ref } from 'vue'
import { told } from '@/core/http'
import { saves } from '@/core/saves'
import { createTurns } from '@/domain/turns'
import { onDoubt } from '@/runtime/pages'

/** "off": the record has no such part. A part that was ready stays so while it is read again. */
export type PartState = 'off' | 'loading' | 'ready' | 'failed'

/** What shows may be old, since it could not be read again; "saved": although the server has taken a save since. */
export type Unread = 'saved' | 'unread' | undefined

interface PartBase<Context, Value> {
  empty: () => Value
  /** Whether the record has this part; without it, every record has. */
  on?: (context: Context) => unknown
  /** No card shows it: it is read when `ready` or `refresh` asks for it. */
  onDemand?: boolean
}

/** A part waits for the record (`load`), or needs only its id and loads in parallel with it (`loadById`). */
export type Part<Context, Value> = PartBase<Context, Value> &
  ({ load: (context: Context, held: Value) => Promise<Value> } | { loadById: (id: string) => Promise<Value> })

export type Parts<Context, Values> = { [Key in keyof Values]: Part<Context, Values[Key]> }

/** Gives the rows of a parts table their types: `const part = partOf<Context>()`. */
export const partOf =
  <Context>() =>
  <Value>(part: Part<Context, Value>) =>
    part

interface Description<Data, Context, Values> {
  /** Undefined when there is no such record. */
  read: (id: string) => Promise<Data | undefined>
  /** What the parts are told. */
  context: (record: Data) => Context
  /** Requested in this order. A browser sends only a few requests in parallel, so what shows first stands first. */
  parts: Parts<Context, Values>
}

/**
 * One open record with its parts. The record shows as soon as it is there; the parts load side by side, and one that
 * fails holds up no other. Stale responses are dropped. After a save without an answer it is read again by itself.
 * Nothing here rejects: the user has read why a request failed,
 * and the functions answer whether all went well.
 */
export const createRecordSession = <Data, Values extends object, Context = Data>({
  read,
  context,
  parts,
}: Description<Data, Context, Values>) => {
  type Key = keyof Values
  const keys = Object.keys(parts) as Key[]
  const each = <Value>(make: (key: Key) => Value) => Object.fromEntries(keys.map((key) => [key, make(key)]))

  const id = shallowRef('')
  const record = ref() as Ref<Data | undefined>
  const state = shallowRef<Exclude<PartState, 'off'>>('loading')
  const values = reactive(each((key) => parts[key].empty())) as Values
  const states = reactive(each(() => 'loading')) as { [Name in Key]: PartState }

  const theRecord = Symbol('record')
  const unread = shallowRef<Unread>()
  const unreadParts = shallowReactive(new Map<Key, Unread>())
  /** The saves that a good answer has shown. */
  const seen = new Map<Key | typeof theRecord, number>()
  const newest = new Map<Key | typeof theRecord, Promise<boolean>>()
  /** Parts that an action must read before it relies on them. */
  const stale = new Set(keys)

  /** Runs a request in place of any earlier one of its kind; whoever waits for that one gets this one's outcome. */
  const run = <Answer>(
    kind: Key | typeof theRecord,
    asked: Promise<Answer>,
    take: (answer: Answer) => boolean,
    fail: (how: Unread) => void,
  ) => {
    const savesBefore = saves.count
    const settle = (apply: () => boolean) => (newest.get(kind) === mine ? apply() : (newest.get(kind) ?? false))
    const mine: Promise<boolean> = asked.then(
      (answer) =>
        settle(() => {
          seen.set(kind, savesBefore)
          return take(answer)
        }),
      (failure: unknown) => {
        const outcome = settle(() => {
          fail(seen.has(kind) ? (saves.count > seen.get(kind)! ? 'saved' : 'unread') : undefined)
          return false
        })
        told(failure)
        return outcome
      },
    )
    newest.set(kind, mine)
    return mine
  }

  const isOn = (key: Key) => !parts[key].on || (!!record.value && !!parts[key].on(context(record.value)))

  const readPart = async (key: Key) => {
    const part: Part<Context, Values[Key]> = parts[key]
    if ('load' in part && !record.value) return false
    stale.delete(key)
    if (!isOn(key)) {
      newest.set(key, Promise.resolve(true))
      values[key] = part.empty()
      states[key] = 'off'
      return true
    }
    if (states[key] !== 'ready') states[key] = 'loading'
    return run(
      key,
      'load' in part ? part.load(context(record.value!), values[key]) : part.loadById(id.value),
      (value) => {
        values[key] = value
        states[key] = 'ready'
        unreadParts.delete(key)
        return true
      },
      (how) => {
        stale.add(key)
        states[key] = 'failed'
        unreadParts.set(key, how)
      },
    )
  }

  /** Reads these parts again. */
  const refresh = async (...some: Key[]) => (await Promise.all(some.map(readPart))).every(Boolean)

  /** Reads the record again, and none of its parts. What was there stays when that fails. */
  const refreshRecord = () => {
    const settle = (how?: Unread) => {
      state.value = record.value ? 'ready' : 'failed'
      unread.value = how
    }
    if (!record.value) state.value = 'loading'
    return run(
      theRecord,
      read(id.value),
      (answer) => {
        if (answer) record.value = answer
        settle()
        return !!answer
      },
      settle,
    )
  }

  const shown = keys.filter((key) => !parts[key].onDemand)
  const early = shown.filter((key) => 'loadById' in parts[key])
  const late = shown.filter((key) => !early.includes(key))
  const loads = createTurns()

  /** Reads all in place. `arrived` tells of the record, `whole` of the record with all that its cards show. */
  const begin = () => {
    const isLatest = loads.begin()
    keys.forEach((key) => stale.add(key))
    const arrived = refreshRecord()
    const first = refresh(...early)
    const rest = arrived.then((there) => there && isLatest() && refresh(...late.filter((key) => stale.has(key))))
    return { arrived, whole: Promise.all([first, rest]).then((outcomes) => outcomes.every(Boolean)) }
  }

  onDoubt(() => newest.has(theRecord) && begin())

  return {
    id,
    record,
    state,
    values,
    states,
    unread,
    unreadParts,
    refresh,
    refreshRecord,
    /** Reads the record and its parts; answers when all are there. */
    load: () => begin().whole,
    /** The same, but answers as soon as the record is there. */
    reload: () => begin().arrived,

    /** Turns to a record; nothing of the former one stays or arrives any more. */
    open(next: string) {
      id.value = next
      loads.end()
      newest.clear()
      record.value = undefined
      state.value = 'loading'
      unread.value = undefined
      unreadParts.clear()
      seen.clear()
      for (const key of keys) {
        stale.add(key)
        values[key] = parts[key].empty()
        states[key] = 'loading'
      }
    },

    /**
     * For whoever tests or sends the record or its parts: waits for running requests, and retries failed ones once.
     * False when something is still missing, or another record was opened meanwhile.
     */
    async ready(...some: Key[]) {
      const asked = id.value
      await newest.get(theRecord)
      if (id.value === asked && unread.value) await refreshRecord()
      if (id.value !== asked || !record.value || unread.value) return false
      const outcomes = await Promise.all(some.map(async (key) => (stale.has(key) ? readPart(key) : newest.get(key))))
      return id.value === asked && outcomes.every(Boolean)
    },
  }
}
