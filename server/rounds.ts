import type {Records} from './records.ts'

const minute = 60_000
const lastSeen = new Map<string, number>()

/** What goes wrong in the same way at each record and in each round is told once, until a minute has passed without it. */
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
 * Deals with each in a step of its own: one that fails has changed nothing, and stops no other. `until`: when it is time to
 * answer others again, by `performance.now()`; the next round has to find what is left.
 */
export function dealWithEach<Item>(
  records: Records,
  items: Iterable<Item>,
  deal: (item: Item) => void,
  until = Number.POSITIVE_INFINITY,
) {
  for (const item of items) {
    if (performance.now() > until) return
    try {
      records.inOneStep(() => deal(item))
    } catch (error) {
      report(error)
    }
  }
}

/** Of each the first, then of each the second: whoever has left thousands keeps nobody else waiting. */
export function inTurns<Item>(items: Item[], whose: (item: Item) => string): Item[] {
  const lists = [...Map.groupBy(items, whose).values()]
  const numbered = lists.flatMap(list => list.map((item, turn) => ({item, turn})))
  return numbered.sort((a, b) => a.turn - b.turn).map(({item}) => item)
}

/** How long everybody else may wait for a round, in ms. */
const longestRound = 100

export const everySecond = (job: (until: number) => void) =>
  setInterval(() => {
    try {
      job(performance.now() + longestRound)
    } catch (error) {
      report(error)
    }
  }, 1000)
