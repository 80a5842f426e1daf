import type {StoredBlock} from '#/core/blocks'
import {mergedChanges} from '#/core/threeWayMerge'

const ignoredFields = ['key', 'justCreated', 'dataSourceID']

/** Normalises a value for comparison: the database sorts fields by name and drops empty ones. */
function normalize(value: unknown): unknown {
  if (value === null || typeof value !== 'object') return value ?? undefined
  if (Array.isArray(value)) return value.length > 0 ? value.map(normalize) : undefined
  const fields = Object.entries(value)
    .map(([name, field]) => [name, normalize(field)] as const)
    .filter(([name, field]) => field !== undefined && !ignoredFields.includes(name))
  return fields.length > 0 ? Object.fromEntries(fields.sort(([a], [b]) => (a < b ? -1 : 1))) : undefined
}

type Line = {block: StoredBlock; text: string}

const linesOf = (blocks: StoredBlock[]): Line[] =>
  blocks.map(block => ({block, text: JSON.stringify(normalize(block))}))

/** The longest common subsequence, as a map from indexes in `lines` to indexes in `among`. */
function longestCommonSubsequence(lines: Line[], among: Line[]) {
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
 * The differences between two lists:
 * - `now`: the current version of each old line, or null if it was removed
 * - `added`: the lines added before each old line, and at the end
 * - `near`: all new lines between the two unchanged lines around each old line
 */
function editsOf(before: Line[], after: Line[]) {
  const places = longestCommonSubsequence(before, after)
  const now: (Line | null)[] = []
  const added: Line[][] = []
  const near: Line[][] = []
  let next = 0
  for (let n = 0; n <= before.length; n++) {
    const index = n === before.length ? after.length : places.get(n)
    if (index === undefined) continue
    // New lines between two unchanged ones count as edits of the old lines there. Any further ones were added.
    const between = after.slice(next, index)
    near.push(...Array<Line[]>(n + 1 - near.length).fill([...between]))
    while (now.length < n) now.push(between.shift() ?? null)
    added[n] = between
    now.push(after[index] ?? null)
    next = index + 1
  }
  return {now, added, near}
}

type Fields = {type?: string; [name: string]: unknown}

/** Whether both users have replaced a row of a list. The merged list then contains both versions. */
function hasRowConflict(...lists: unknown[]) {
  const [before = [], mine = [], theirs = []] = lists.map(list => [list ?? []].flat().map(row => JSON.stringify(row)))
  const isNew = (row: string) => !before.includes(row) && !(mine.includes(row) && theirs.includes(row))
  return before.some(row => !mine.includes(row) && !theirs.includes(row)) && mine.some(isNew) && theirs.some(isNew)
}

/**
 * Merges two versions of one block. If both users rewrote the same text, both blocks stay, so that no text is lost.
 * `conflicting` is the block that the user who saved last may want to check.
 */
function mergeBlock(...blocks: [before: StoredBlock, mine: StoredBlock, theirs: StoredBlock]) {
  const [before = {}, mine = {}, theirs = {}] = blocks.map(block => normalize(block) as Fields)
  const changes: Fields = mergedChanges(before, mine, theirs)
  const isInConflict = (field: string) =>
    typeof theirs[field] === 'string' &&
    [before, mine].every(others => JSON.stringify(others[field]) !== JSON.stringify(theirs[field]))
  if (mine.type !== theirs.type || Object.keys(changes).some(isInConflict)) {
    return {blocks: [blocks[2], blocks[1]], conflicting: blocks[1]}
  }
  const joined = {...blocks[2], ...changes}
  const hasRowsInConflict = Object.keys(changes).some(
    field => Array.isArray(theirs[field]) && hasRowConflict(before[field], mine[field], theirs[field]),
  )
  return {blocks: [joined], conflicting: hasRowsInConflict ? joined : undefined}
}

/** Both users rewrote the same text, and both versions stay. */
export type MergeConflict = {
  theirs: StoredBlock
  mine: StoredBlock
  /** The merged block that contains this user's version. */
  block: StoredBlock
}

/**
 * Three-way merge of a screen's blocks, which are compared like the lines of a text. Where both users rewrote the same
 * text, both versions stay and are returned as conflicts.
 */
export function mergeBlocks(before: StoredBlock[], mine: StoredBlock[], theirs: StoredBlock[]) {
  const conflicts: MergeConflict[] = []
  const lines = linesOf(before)
  const [own, others] = [editsOf(lines, linesOf(mine)), editsOf(lines, linesOf(theirs))]
  /** True if both users made the same change, or if this save arrived earlier and only the response was lost. */
  const isAlreadyMerged = ({text}: Line, n: number) => others.near[n]?.some(line => line.text === text)

  const kept = (line: Line | undefined, n: number) => {
    const [myLine, theirLine] = [own.now[n], others.now[n]]
    if (theirLine?.text === line?.text) return myLine?.block ?? []
    if (!myLine || myLine.text === line?.text || isAlreadyMerged(myLine, n)) return theirLine?.block ?? []
    if (!line || !theirLine) return myLine.block
    const merged = mergeBlock(line.block, myLine.block, theirLine.block)
    if (merged.conflicting) conflicts.push({theirs: theirLine.block, mine: myLine.block, block: merged.conflicting})
    return merged.blocks
  }
  const blocks: StoredBlock[] = [...lines, undefined].flatMap((line, n) => [
    ...(others.added[n] ?? []).map(({block}) => block),
    ...(own.added[n] ?? []).flatMap(added => (isAlreadyMerged(added, n) ? [] : added.block)),
    ...[kept(line, n)].flat(),
  ])
  return {blocks, conflicts}
}
