import type {StoredBlock} from '#/core/blocks'

const marks = ['key', 'justCreated', 'dataSourceID']

/** The database orders fields by name and keeps nothing that is empty: so blocks that say the same become the same text. */
function plain(value: unknown): unknown {
  if (value === null || typeof value !== 'object') return value ?? undefined
  if (Array.isArray(value)) return value.length > 0 ? value.map(plain) : undefined
  const fields = Object.entries(value)
    .map(([name, field]) => [name, plain(field)] as const)
    .filter(([name, field]) => field !== undefined && !marks.includes(name))
  return fields.length > 0 ? Object.fromEntries(fields.sort(([a], [b]) => (a < b ? -1 : 1))) : undefined
}

type Line = {block: StoredBlock; text: string}

const linesOf = (blocks: StoredBlock[]): Line[] => blocks.map(block => ({block, text: JSON.stringify(plain(block))}))

/** Where the lines of the first list stand in the second: as many as can be found in one order. */
function findAll(lines: Line[], among: Line[]) {
  const longest = Array.from({length: lines.length + 1}, () => new Uint16Array(among.length + 1))
  const at = (n: number, m: number) => longest[n]?.[m] ?? 0
  for (let n = lines.length - 1; n >= 0; n--) {
    for (let m = among.length - 1; m >= 0; m--) {
      const row = longest[n] as Uint16Array
      row[m] = lines[n]?.text === among[m]?.text ? at(n + 1, m + 1) + 1 : Math.max(at(n + 1, m), at(n, m + 1))
    }
  }
  const places = new Map<number, number>()
  for (let n = 0, m = 0; n < lines.length && m < among.length; ) {
    if (lines[n]?.text === among[m]?.text) places.set(n++, m++)
    else if (at(n + 1, m) >= at(n, m + 1)) n++
    else m++
  }
  return places
}

/** What became of each line, null where it is gone, and what was added before each and at the end. */
function editsOf(before: Line[], after: Line[]) {
  const places = findAll(before, after)
  const now: (Line | null)[] = []
  const added: Line[][] = []
  let next = 0
  for (let n = 0; n <= before.length; n++) {
    const place = n === before.length ? after.length : places.get(n)
    if (place === undefined) continue
    // New lines between two unchanged ones count as edits of the old lines there; further ones were added.
    const between = after.slice(next, place)
    while (now.length < n) now.push(between.shift() ?? null)
    added[n] = between
    now.push(after[place] ?? null)
    next = place + 1
  }
  return {now, added}
}

/**
 * What two people have made of the blocks of one screen. Where both changed the same block, it stays as it was written
 * last: as mine.
 */
export function mergeBlocks(before: StoredBlock[], mine: StoredBlock[], theirs: StoredBlock[]): StoredBlock[] {
  const lines = linesOf(before)
  const [own, others] = [editsOf(lines, linesOf(mine)), editsOf(lines, linesOf(theirs))]
  const merged: (Line | null | undefined)[] = []
  for (let n = 0; n <= lines.length; n++) {
    const added = others.added[n] ?? []
    merged.push(...added, ...(own.added[n] ?? []).filter(({text}) => added.every(line => line.text !== text)))
    const [ownLine, otherLine] = [own.now[n], others.now[n]]
    const isTheirs = otherLine?.text !== lines[n]?.text && (!ownLine || ownLine.text === lines[n]?.text)
    merged.push(isTheirs ? otherLine : ownLine)
  }
  return merged.flatMap(line => line?.block ?? [])
}
