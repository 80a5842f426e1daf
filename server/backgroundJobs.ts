import type {Records} from './records.ts'

const minute = 60_000
/** When each error last occurred, by its text. The oldest come first. */
const lastTimes = new Map<string, number>()

/**
 * Logs an error of a background job. An error that keeps occurring, for other records or in each run, is logged only
 * once. It is logged again only if it hasn't occurred for a minute.
 */
export function logError(error: unknown) {
  const text = error instanceof Error ? (error.stack ?? error.message) : String(error)
  const now = performance.now()
  for (const [previousText, time] of lastTimes) {
    if (time > now - minute) break
    lastTimes.delete(previousText)
  }
  if (!lastTimes.has(text)) console.error(error)
  lastTimes.delete(text)
  lastTimes.set(text, now)
}

/**
 * Processes each item in a transaction of its own: a failing one changes nothing and doesn't stop the others. Stops at
 * the time `until` (by `performance.now()`), so that the server can handle requests. The next run of the job has to
 * find the remaining items itself.
 */
export function processEach<Item>(
  records: Records,
  items: Iterable<Item>,
  processItem: (item: Item) => void,
  until = Number.POSITIVE_INFINITY,
) {
  for (const item of items) {
    if (performance.now() > until) return
    try {
      records.transaction(() => processItem(item))
    } catch (error) {
      logError(error)
    }
  }
}

/** Sorts items so that all senders take turns. One sender's backlog then doesn't delay the others. */
export function roundRobin<Item>(items: Item[], senderOf: (item: Item) => string): Item[] {
  const lists = [...Map.groupBy(items, senderOf).values()]
  const numbered = lists.flatMap(list => list.map((item, turn) => ({item, turn})))
  return numbered.sort((a, b) => a.turn - b.turn).map(({item}) => item)
}

/** How long one run of a background job may last, in ms. All requests wait meanwhile. */
const maxDuration = 100

export const everySecond = (job: (until: number) => void) =>
  setInterval(() => {
    try {
      job(performance.now() + maxDuration)
    } catch (error) {
      logError(error)
    }
  }, 1000)
