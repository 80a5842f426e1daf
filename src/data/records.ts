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
import type {Listener, LiveSubscription} from '#/core/listening'
import {NoResponseError} from '#/core/outcomes'
import {traceRead} from '#/core/readTrace'
import {changesBetween, threeWayMergeLists} from '#/core/threeWayMerge'
import {database} from './backend'
import {expectResponse, trackResponse} from './connection'
import {write, writeAndAskIfLate} from './writing'

type OnError = (error: Error) => void

/**
 * Reads a value once. The client combines identical reads that are pending at the same time, and gives each caller a
 * copy.
 */
const readOnce = <Value>(from: Query) =>
  trackResponse(
    new Promise<Value | null>((resolve, reject) => {
      onValue(from, node => resolve(node.val()), reject, {onlyOnce: true})
    }),
  )

// These functions are `async` so that they reject where the client throws, as on an invalid path or value. `traceRead`
// records which paths a screen reads, so that `prefetch` can load them when the screen opens again.

/**
 * Reads a value once. Waits while the device is offline. Rejects if the read was refused, so null always means that
 * nothing is stored there.
 */
export const read = async <Value>(path: string) => {
  traceRead(path)
  return readOnce<Value>(ref(database, path))
}

/** Two queries that together return a record without one of its fields: the keys before it, and those after it. */
const queriesWithout = (path: string, field: string) =>
  [endBefore(field), startAfter(field)].map(limit => query(ref(database, path), orderByKey(), limit))

/** Reads a record without one of its fields, which isn't loaded. */
export async function readWithout(path: string, field: string): Promise<object> {
  traceRead(`${path}/#${field}`)
  const [before, after] = await Promise.all(queriesWithout(path, field).map(part => readOnce<object>(part)))
  return {...before, ...after}
}

/** Keeps the result of `readWithout` in the client's cache until the returned function is called. */
export function keepSyncedWithout(path: string, field: string) {
  const unsubscribeAll = queriesWithout(path, field).map(part =>
    onValue(
      part,
      () => {},
      () => {},
    ),
  )
  return () => {
    for (const unsubscribe of unsubscribeAll) unsubscribe()
  }
}

/** Query for the children whose `field` has this value. */
export const childrenWith = (path: string, field: string, value: string) =>
  query(ref(database, path), orderByChild(field), equalTo(value))

/** Reads the children whose `field` has this value. */
export const readChildrenWith = async <Child>(path: string, field: string, value: string) =>
  readOnce<Record<string, Child>>(childrenWith(path, field, value))

const queryLast = (path: string, count: number) => query(ref(database, path), orderByKey(), limitToLast(count))

/**
 * Queries for a path that `traceRead` has recorded:
 * - "path" is the whole value.
 * - "path/#3" are its last three children.
 * - "path/#field" is the record without that field.
 */
function queriesOf(entry: string) {
  const [path = '', part = ''] = entry.replace(/\/$/, '').split('#')
  const count = Number.parseInt(part, 10)
  if (count) return [queryLast(path, count)]
  return part ? queriesWithout(path, part) : [ref(database, path)]
}

async function prefetchOne(path: string) {
  for (const part of queriesOf(path)) {
    const unsubscribe = onValue(
      part,
      () => setTimeout(() => unsubscribe(), 5000),
      () => {},
    )
  }
}

/** Loads these paths into the client's cache for some seconds, so that reading them takes no time. Ignores errors. */
export const prefetch = (paths: string[]) => {
  for (const path of paths) prefetchOne(path).catch(() => {})
}

/** Reads the last children in key order, as a map. */
export const readLast = async <Value>(path: string, count: number) => {
  traceRead(`${path}/#${count}`)
  return readOnce<Record<string, Value>>(queryLast(path, count))
}

/** The items of a stored list. A list with gaps arrives as a sparse array, or as a map if most items are missing. */
export const asList = <Item>(stored?: Item[] | null): Item[] => Object.values(stored ?? [])

const listeners = new Map<string, (() => void)[]>()

/** Registers a listener by its path, and returns the function that ends it. */
export function registerListener(path: string, stop: () => void) {
  const unregister = () => {
    stop()
    const others = listeners.get(path)?.filter(other => other !== unregister)
    if (others?.length) listeners.set(path, others)
    else listeners.delete(path)
  }
  listeners.set(path, [...(listeners.get(path) ?? []), unregister])
  return unregister
}

/**
 * Creates a subscribe and an unsubscribe function for live data:
 * - The first calls `show` with the value when it has loaded, and after every change. It returns the function that ends
 *   this listener.
 * - The second ends the newest listener of the path.
 *
 * `shape` converts the stored value for `show`.
 */
export function live<Stored, Args extends unknown[] = [], Value = Stored | null>(
  path: (...args: Args) => string,
  shape = (stored: Stored | null) => stored as Value,
) {
  const subscribe = (...args: [...Args, show?: Listener<Value>, onError?: OnError]): LiveSubscription<Value> => {
    // The arguments of `path` come first, then the callbacks.
    const callbackIndex = args.findIndex(arg => typeof arg === 'function')
    const [show, onError = show?.refused] = (callbackIndex < 0 ? [] : args.slice(callbackIndex)) as [
      Listener<Value>?,
      OnError?,
    ]
    const fullPath = path(...((callbackIndex < 0 ? args : args.slice(0, callbackIndex)) as unknown as Args))
    traceRead(fullPath)
    const dataRef = ref(database, fullPath)
    const endMonitoring = expectResponse()
    const stop = onValue(
      dataRef,
      node => {
        endMonitoring()
        show?.(shape(node.val()))
      },
      error => {
        endMonitoring()
        onError?.(error)
      },
    )
    return registerListener(fullPath, () => {
      endMonitoring()
      stop()
    })
  }
  // Only the newest listener: the others belong to screens below this one.
  const unsubscribe = (...args: Args) => listeners.get(path(...args))?.at(-1)?.()
  return [subscribe, unsubscribe] as const
}

/** Omits fields that are undefined, since the client throws on them. */
function withoutMissing(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(item => withoutMissing(item) ?? null)
  if (value === null || typeof value !== 'object') return value
  return Object.fromEntries(
    Object.entries(value)
      .filter(([, field]) => field !== undefined)
      .map(([key, field]) => [key, withoutMissing(field)]),
  )
}

/** Creates the write functions. All of them use `store`, which writes values by their absolute paths. */
const createWriter = (store: (changes: Record<string, unknown>) => Promise<void>) => {
  /** Updates several absolute paths at once: either all of them or none. */
  const updatePaths = async (changes: Record<string, unknown>) => {
    const values = Object.entries(withoutMissing(changes) as typeof changes)
    if (values.length > 0)
      await store(Object.fromEntries(values.map(([path, value]) => [path.replace(/\/+/g, '/'), value])))
  }
  const replace = (path: string, value: unknown) => updatePaths({[path]: value ?? null})
  return {
    updatePaths,
    replace,
    remove: (path: string) => replace(path, null),
    /** Updates only the named children; null removes one. */
    merge: (path: string, fields: object) =>
      updatePaths(Object.fromEntries(Object.entries(fields).map(([key, value]) => [`${path}/${key}`, value]))),
  }
}

const userDecisions = createWriter(writeAndAskIfLate)

/**
 * For decisions of the user. If a write was pending offline for minutes, the user is asked whether it should still be
 * saved.
 */
export const {updatePaths, replace, remove} = userDecisions

/**
 * Updates only the named children; null removes one. Takes no maps or lists: they would undo what others changed in
 * them.
 */
export const merge = (path: string, fields: Record<string, string | number | boolean | null | undefined>) =>
  userDecisions.merge(path, fields)

/**
 * For writes that only add something or do no harm when they arrive late, such as a read mark. The user isn't asked.
 */
export const anytime = createWriter(write)

/** A new key below the path: unique, ordered by time, and created without a request to the server. */
export const newKey = (path: string) => push(ref(database, path)).key as string

/** Placeholder for the server's time at which the write arrives. */
export {serverTimestamp}

export const incrementAt = async (path: string) => trackResponse(set(ref(database, path), increment(1)))

type Update<Value> = (stored: Value | null) => Value | null | undefined

/**
 * Replaces the stored value in a transaction: `update` runs again if somebody else changed the value meanwhile. If
 * `update` returns undefined, the value stays.
 */
export const transaction = async <Value>(path: string, update: Update<Value>, applyLocally = false) =>
  trackResponse(runTransaction(ref(database, path), stored => withoutMissing(update(stored)), {applyLocally})).catch(
    error => {
      // The client's error for a connection that broke before the response.
      throw error.message === 'disconnect' ? new NoResponseError('retryUnsafe', error) : error
    },
  )

/**
 * A transaction that is repeated if the connection breaks before the response. `update` must give the same result when
 * it is applied twice.
 */
export async function transactionAcrossReconnects<Value>(...args: Parameters<typeof transaction<Value>>) {
  for (;;) {
    try {
      return await transaction(...args)
    } catch (error) {
      if (!(error instanceof NoResponseError)) throw error
    }
  }
}

/**
 * Replaces a text if the stored one is still what the user saw (`seen`). Otherwise the stored text stays, and `success`
 * is false.
 */
export async function replaceTextIfUnchanged(path: string, text: string, seen: string) {
  // The client first passes its cached value as `stored`, which may be outdated. It asks the server only if the
  // function returns a value. So the function returns `stored` to keep the text, not undefined.
  const {snapshot} = await transactionAcrossReconnects<string>(path, stored =>
    (stored ?? '') === seen ? text : stored,
  )
  return {success: (snapshot.val() ?? '') === text}
}

/**
 * Stores what the user changed in a record: `base` is the record before the user's changes, `mine` the record with
 * them. Changes that others made meanwhile stay.
 */
export async function storeChanges(path: string, base: unknown, mine: unknown) {
  const {values, lists} = changesBetween(path, withoutMissing(base), withoutMissing(mine))
  // Values first: if the user is asked whether to save them and says no, the lists stay unchanged, too.
  await updatePaths(values)
  await Promise.all(
    lists.map(list =>
      transactionAcrossReconnects<unknown[]>(list.path, stored =>
        threeWayMergeLists(list.base, list.mine, asList(stored)),
      ),
    ),
  )
}
