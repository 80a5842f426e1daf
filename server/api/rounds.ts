import type {Background, Records, World} from './contract.ts'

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

/** Deals with each in a step of its own: one that fails has changed nothing, and stops no other. */
export function dealWithEach<Item>(records: Records, items: Iterable<Item>, deal: (item: Item) => void) {
  for (const item of items) {
    try {
      records.inOneStep(() => deal(item))
    } catch (error) {
      report(error)
    }
  }
}

export const everySecond =
  (job: (world: World) => void): Background =>
  world => {
    const timer = setInterval(() => {
      try {
        job(world)
      } catch (error) {
        report(error)
      }
    }, 1000)
    return {stop: () => clearInterval(timer)}
  }
