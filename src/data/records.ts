import {
  endBefore,
  equalTo,
  increment,
  limitToLast,
  onValue,
  orderByChild,
  orderByKey,
  push,
  type Query,
  query,
  ref,
  runTransaction,
  serverTimestamp,
  set,
  startAfter,
} from 'firebase/database'
import {changesBetween, joinLists} from '#/core/changes'
import type {Ending, Listener} from '#/core/listening'
import {noteRead} from '#/core/notedReads'
import {NoAnswer} from '#/core/outcomes'
import {database} from './backend'
import {awaited, expectAnswer} from './connection'
import {write, writeInTime} from './writing'

type Fail = (error: Error) => void

/** The client asks once for all who read the same at the same time, and hands each a copy. */
const once = <Value>(from: Query) =>
  awaited(
    new Promise<Value | null>((resolve, reject) => {
      onValue(from, node => resolve(node.val()), reject, {onlyOnce: true})
    }),
  )

// All of these are `async` so that a path or value which the client won't take rejects like a refusal.

/** Waits while the network is away; rejects when the read is refused. Null always means: nothing is there. */
export const read = async <Value>(path: string) => {
  noteRead(path)
  return once<Value>(ref(database, path))
}

/** A record in two parts, without this one of its fields. */
const around = (path: string, field: string) =>
  [endBefore(field), startAfter(field)].map(limit => query(ref(database, path), orderByKey(), limit))

/** A record without this one of its fields, which isn't loaded. */
export async function readWithout(path: string, field: string): Promise<object> {
  noteRead(`${path}/#${field}`)
  const [before, after] = await Promise.all(around(path, field).map(part => once<object>(part)))
  return {...before, ...after}
}

/** Keeps what `readWithout` gives at hand, until the returned function is called. */
export function keepWithout(path: string, field: string) {
  const ends = around(path, field).map(part =>
    onValue(
      part,
      () => {},
      () => {},
    ),
  )
  return () => {
    for (const end of ends) end()
  }
}

/** The children that have this value in one of their fields, as a query. */
export const childrenWith = (path: string, field: string, value: string) =>
  query(ref(database, path), orderByChild(field), equalTo(value))

/** The same, read once. */
export const readChildrenWith = async <Child>(path: string, field: string, value: string) =>
  once<Record<string, Child>>(childrenWith(path, field, value))

const lastOf = (path: string, count: number) => query(ref(database, path), orderByKey(), limitToLast(count))

/** What a place stands for: "path", "path#3" for its last three children, "path#field" for all but that field. */
function queriesOf(place: string) {
  const [path = '', part = ''] = place.replace(/\/$/, '').split('#')
  const count = Number.parseInt(part, 10)
  if (count) return [lastOf(path, count)]
  return part ? around(path, part) : [ref(database, path)]
}

async function readOneAhead(place: string) {
  for (const asked of queriesOf(place)) {
    const end = onValue(
      asked,
      () => setTimeout(() => end(), 5000),
      () => {},
    )
  }
}

/** Loads these places and keeps them for some seconds: reading them takes no time then. Nobody hears of a refusal. */
export const readAhead = (places: string[]) => {
  for (const place of places) readOneAhead(place).catch(() => {})
}

/** The last children in key order, as a map. */
export const readLast = async <Value>(path: string, count: number) => {
  noteRead(`${path}/#${count}`)
  return once<Record<string, Value>>(lastOf(path, count))
}

/** A list as it was stored: one with gaps comes back as a map. */
export const asList = <Item>(stored?: Item[] | null): Item[] => Object.values(stored ?? [])

const listening = new Map<string, (() => void)[]>()

/** Remembers a listener by its path, and gives what ends it. */
export function listenAt(path: string, stop: () => void) {
  const end = () => {
    stop()
    const others = listening.get(path)?.filter(other => other !== end)
    if (others?.length) listening.set(path, others)
    else listening.delete(path)
  }
  listening.set(path, [...(listening.get(path) ?? []), end])
  return end
}

/**
 * A pair for live data: the first tells the value at once and after every change, and returns what ends this one
 * listener; the second ends the newest one of the path. `shape` makes what is told of what is stored.
 */
export function live<Stored, Args extends unknown[] = [], Told = Stored | null>(
  path: (...args: Args) => string,
  shape = (stored: Stored | null) => stored as Told,
) {
  const subscribe = (...args: [...Args, show?: Listener<Told>, fail?: Fail]): Ending<Told> => {
    const at = args.findIndex(arg => typeof arg === 'function')
    const [show, fail = show?.refused] = (at < 0 ? [] : args.slice(at)) as [Listener<Told>?, Fail?]
    const place = path(...((at < 0 ? args : args.slice(0, at)) as unknown as Args))
    noteRead(place)
    const stored = ref(database, place)
    const answered = expectAnswer()
    const stop = onValue(
      stored,
      node => {
        answered()
        show?.(shape(node.val()))
      },
      error => {
        answered()
        fail?.(error)
      },
    )
    return listenAt(place, () => {
      answered()
      stop()
    })
  }
  // Only the newest: the others are those of the screens below.
  const unsubscribe = (...args: Args) => listening.get(path(...args))?.at(-1)?.()
  return [subscribe, unsubscribe] as const
}

/** The client throws on a field without a value; such a field is left out instead. */
function withoutMissing(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(item => withoutMissing(item) ?? null)
  // Server values and other special objects pass as they are.
  if (value === null || typeof value !== 'object' || Object.getPrototypeOf(value) !== Object.prototype) return value
  return Object.fromEntries(
    Object.entries(value)
      .filter(([, field]) => field !== undefined)
      .map(([key, field]) => [key, withoutMissing(field)]),
  )
}

/** The ways to write, made of one that takes values by their absolute paths. */
const writingBy = (store: (changes: Record<string, unknown>) => Promise<void>) => {
  /** Several absolute paths at once: all of it happens or nothing. */
  const together = async (changes: Record<string, unknown>) => {
    const values = Object.entries(withoutMissing(changes) as typeof changes)
    if (values.length > 0)
      await store(Object.fromEntries(values.map(([at, value]) => [at.replace(/\/+/g, '/'), value])))
  }
  const replace = (path: string, value: unknown) => together({[path]: value ?? null})
  return {
    together,
    replace,
    remove: (path: string) => replace(path, null),
    /** Changes the named children only; null removes one. */
    merge: (path: string, fields: object) =>
      together(Object.fromEntries(Object.entries(fields).map(([key, value]) => [`${path}/${key}`, value]))),
  }
}

const inTime = writingBy(writeInTime)

/** For what somebody decides. If it had to wait minutes for a connection, they are asked whether it still holds. */
export const {together, replace, remove} = inTime

/** Changes the named children only; null removes one. A map or list would undo what others have changed in it. */
export const merge = (path: string, fields: Record<string, string | number | boolean | null | undefined>) =>
  inTime.merge(path, fields)

/** For what only adds something, or does no harm however late it comes, such as a mark as read: nobody is asked. */
export const anytime = writingBy(write)

/** A new key below the path: unique and ordered by time, made without asking the server. */
export const newKey = (path: string) => push(ref(database, path)).key as string

/** Stands for the server's time of the write it is in. */
export const timeOfWriting = serverTimestamp

export const countUp = async (path: string) => awaited(set(ref(database, path), increment(1)))

type Next<Value> = (stored: Value | null) => Value | null | undefined

/** Makes a new value of the stored one, again if somebody else changed it meanwhile. `undefined` leaves it as it is. */
export const change = async <Value>(path: string, next: Next<Value>, applyLocally = false) =>
  awaited(runTransaction(ref(database, path), stored => withoutMissing(next(stored)), {applyLocally})).catch(error => {
    // This is how the client says that the line broke before the answer.
    throw error.message === 'disconnect' ? new NoAnswer('unsure', error) : error
  })

/** The same for what comes out alike however often it is done: when the line breaks before the answer, it is done again. */
export async function changeSurely<Value>(...asked: Parameters<typeof change<Value>>) {
  for (;;) {
    try {
      return await change(...asked)
    } catch (error) {
      if (!(error instanceof NoAnswer)) throw error
    }
  }
}

/** Puts a text in the place of the one that was seen. Where another stands there by now, it stays: `success` is false. */
export async function replaceText(path: string, text: string, seen: string) {
  // Also what stays is compared with the server: at first the client may only guess what is there.
  const {snapshot} = await changeSurely<string>(path, stored => ((stored ?? '') === seen ? text : stored))
  return {success: (snapshot.val() ?? '') === text}
}

/** Stores what somebody changed of the record that they saw. What others have changed in it meanwhile stays. */
export async function storeChanges(path: string, shown: unknown, made: unknown) {
  const {values, lists} = changesBetween(path, withoutMissing(shown), withoutMissing(made))
  // These first: who is asked whether they still hold, and says no, keeps the lists as they are, too.
  await together(values)
  await Promise.all(
    lists.map(list => change<unknown[]>(list.path, stored => joinLists(list.shown, list.made, asList(stored)))),
  )
}
