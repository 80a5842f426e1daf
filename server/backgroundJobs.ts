import type {Records} from './records.ts'

const minute = 60_000
const lastSeen = new Map<string, number>()

/**
 * Logs an error of a background job. Such errors repeat for each record and in each run, so the same one is logged
 * again only if it hasn't occurred for a minute.
 */
export function report(error: unknown) {
  const text = error instanceof Error ? (error.stack ?? error.message) : String(error)
  const now = performance.now()
  for (const [other, time] of lastSeen) {
    if (time > now - minute) break
    lastSeen.delete(other)
  }
  if (!lastSeen.has(text)) console.error(error)
  lastSeen.delete(text)
  lastSeen.set(text, now)
}

/**
 * Processes each item in a transaction of its own: a failing one changes nothing and doesn't stop the others. Stops at
 * the time `until` (by `performance.now()`), so that the server can handle other requests. The next run has to find the
 * remaining items.
 */
export function processEach<Item>(
  records: Records,
  items: Iterable<Item>,
  process: (item: Item) => void,
  until = Number.POSITIVE_INFINITY,
) {
  for (const item of items) {
    if (performance.now() > until) return
    try {
      records.transaction(() => process(item))
    } catch (error) {
      report(error)
    }
  }
}

/** Round-robin by `whose`, so that one sender's backlog doesn't delay the others. */
export function roundRobin<Item>(items: Item[], whose: (item: Item) => string): Item[] {
  const lists = [...Map.groupBy(items, whose).values()]
  const numbered = lists.flatMap(list => list.map((item, turn) => ({item, turn})))
  return numbered.sort((a, b) => a.turn - b.turn).map(({item}) => item)
}

/** How long a background job may keep all other requests waiting, in ms. */
const maxRound = 100

export const everySecond = (job: (until: number) => void) =>
  setInterval(() => {
    try {
      job(performance.now() + maxRound)
    } catch (error) {
      report(error)
    }
  }, 1000)
