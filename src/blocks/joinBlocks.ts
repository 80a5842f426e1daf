import type {StoredBlock} from '#/core/blocks'
import {joinedChanges} from '#/core/changes'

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

/**
 * What became of each line, null where it is gone, and what was added before each and at the end. `near` has all new lines
 * around each.
 */
function editsOf(before: Line[], after: Line[]) {
  const places = findAll(before, after)
  const now: (Line | null)[] = []
  const added: Line[][] = []
  const near: Line[][] = []
  let next = 0
  for (let n = 0; n <= before.length; n++) {
    const place = n === before.length ? after.length : places.get(n)
    if (place === undefined) continue
    // New lines between two unchanged ones count as edits of the old lines there; further ones were added.
    const between = after.slice(next, place)
    near.push(...Array<Line[]>(n + 1 - near.length).fill([...between]))
    while (now.length < n) now.push(between.shift() ?? null)
    added[n] = between
    now.push(after[place] ?? null)
    next = place + 1
  }
  return {now, added, near}
}

type Fields = {type?: string; [name: string]: unknown}

/** Whether both have replaced the same row of a list, which has both versions then. */
function isRowDisputed(...lists: unknown[]) {
  const [before = [], mine = [], theirs = []] = lists.map(list => [list ?? []].flat().map(row => JSON.stringify(row)))
  const isNew = (row: string) => !before.includes(row) && !(mine.includes(row) && theirs.includes(row))
  return before.some(row => !mine.includes(row) && !theirs.includes(row)) && mine.some(isNew) && theirs.some(isNew)
}

/**
 * What two people have made of one block: where both wrote the same of it anew, there are two, so that no words are lost.
 * `twice` is the one that the last of them may want to look at then.
 */
function joinBlock(...blocks: [before: StoredBlock, mine: StoredBlock, theirs: StoredBlock]) {
  const [before = {}, mine = {}, theirs = {}] = blocks.map(block => plain(block) as Fields)
  const changes: Fields = joinedChanges(before, mine, theirs)
  const isDisputed = (field: string) =>
    typeof theirs[field] === 'string' &&
    [before, mine].every(others => JSON.stringify(others[field]) !== JSON.stringify(theirs[field]))
  if (mine.type !== theirs.type || Object.keys(changes).some(isDisputed)) {
    return {blocks: [blocks[2], blocks[1]], twice: blocks[1]}
  }
  const joined = {...blocks[2], ...changes}
  const hasRowsTwice = Object.keys(changes).some(
    field => Array.isArray(theirs[field]) && isRowDisputed(before[field], mine[field], theirs[field]),
  )
  return {blocks: [joined], twice: hasRowsTwice ? joined : undefined}
}

/** Two people wrote the same anew, and both versions stay. */
export type Dispute = {
  theirs: StoredBlock
  mine: StoredBlock
  /** Where it stands now, among the joined blocks. */
  block: StoredBlock
}

/** What two people have made of the blocks of one screen, as lines of a text, and what is there twice now. */
export function joinBlocks(before: StoredBlock[], mine: StoredBlock[], theirs: StoredBlock[]) {
  const disputes: Dispute[] = []
  const lines = linesOf(before)
  const [own, others] = [editsOf(lines, linesOf(mine)), editsOf(lines, linesOf(theirs))]
  /** They did the same, or it was stored already, and the line broke before the answer. */
  const isThere = ({text}: Line, n: number) => others.near[n]?.some(line => line.text === text)

  const kept = (line: Line | undefined, n: number) => {
    const [ownLine, otherLine] = [own.now[n], others.now[n]]
    if (otherLine?.text === line?.text) return ownLine?.block ?? []
    if (!ownLine || ownLine.text === line?.text || isThere(ownLine, n)) return otherLine?.block ?? []
    if (!line || !otherLine) return ownLine.block
    const joined = joinBlock(line.block, ownLine.block, otherLine.block)
    if (joined.twice) disputes.push({theirs: otherLine.block, mine: ownLine.block, block: joined.twice})
    return joined.blocks
  }
  const blocks: StoredBlock[] = [...lines, undefined].flatMap((line, n) => [
    ...(others.added[n] ?? []).map(({block}) => block),
    ...(own.added[n] ?? []).flatMap(added => (isThere(added, n) ? [] : added.block)),
    ...[kept(line, n)].flat(),
  ])
  return {blocks, disputes}
}
