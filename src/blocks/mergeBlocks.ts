import type {StoredBlock} from '#/core/blocks'
import {mergedChanges} from '#/core/threeWayMerge'

/** Fields that blocks have only while they are edited. They are never stored, so they don't count as changes. */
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

/** A block with its normalised JSON, by which blocks are compared. */
type Entry = {block: StoredBlock; json: string}

const entriesOf = (blocks: StoredBlock[]): Entry[] =>
  blocks.map(block => ({block, json: JSON.stringify(normalize(block))}))

/** The longest common subsequence of two lists, as a map from indexes in `before` to indexes in `after`. */
function longestCommonSubsequence(before: Entry[], after: Entry[]) {
  const lengths = Array.from({length: before.length + 1}, () => new Uint16Array(after.length + 1))
  const lengthAt = (n: number, m: number) => lengths[n]?.[m] ?? 0
  for (let n = before.length - 1; n >= 0; n--) {
    for (let m = after.length - 1; m >= 0; m--) {
      const row = lengths[n] as Uint16Array
      row[m] =
        before[n]?.json === after[m]?.json
          ? lengthAt(n + 1, m + 1) + 1
          : Math.max(lengthAt(n + 1, m), lengthAt(n, m + 1))
    }
  }
  const matches = new Map<number, number>()
  for (let n = 0, m = 0; n < before.length && m < after.length; ) {
    if (before[n]?.json === after[m]?.json) matches.set(n++, m++)
    else if (lengthAt(n + 1, m) >= lengthAt(n, m + 1)) n++
    else m++
  }
  return matches
}

/**
 * The differences between two lists, by the index of each entry in `before`:
 * - `current`: its version in `after`, or null if it was removed
 * - `added`: the entries that were added in front of it
 * - `nearby`: all new entries between the two unchanged ones around it
 *
 * One more index, after the last entry, stands for the end of the list.
 */
function editsOf(before: Entry[], after: Entry[]) {
  const matches = longestCommonSubsequence(before, after)
  const current: (Entry | null)[] = []
  const added: Entry[][] = []
  const nearby: Entry[][] = []
  let start = 0
  for (let n = 0; n <= before.length; n++) {
    const index = n === before.length ? after.length : matches.get(n)
    if (index === undefined) continue
    // New entries between two unchanged ones count as edits of the old entries there. If there are more new entries
    // than old ones, the remaining new entries count as added.
    const between = after.slice(start, index)
    nearby.push(...Array<Entry[]>(n + 1 - nearby.length).fill([...between]))
    while (current.length < n) current.push(between.shift() ?? null)
    added[n] = between
    current.push(after[index] ?? null)
    start = index + 1
  }
  return {current, added, nearby}
}

type Fields = {type?: string; [name: string]: unknown}

/**
 * Whether both users have rewritten the same row of a list: the old row is missing in both versions, and each has a new
 * one. The merged list contains both new rows.
 */
function hasRowConflict(...lists: unknown[]) {
  const [before = [], mine = [], theirs = []] = lists.map(list => [list ?? []].flat().map(row => JSON.stringify(row)))
  const isNew = (row: string) => !before.includes(row) && !(mine.includes(row) && theirs.includes(row))
  return before.some(row => !mine.includes(row) && !theirs.includes(row)) && mine.some(isNew) && theirs.some(isNew)
}

/**
 * Merges two versions of one block. If both users rewrote the same text, or if the versions have different types, both
 * blocks stay, so that no text is lost. `conflicting` is the block with this user's text if there is a conflict.
 */
function mergeBlock(...blocks: [before: StoredBlock, mine: StoredBlock, theirs: StoredBlock]) {
  const [before = {}, mine = {}, theirs = {}] = blocks.map(block => normalize(block) as Fields)
  const changes: Fields = mergedChanges(before, mine, theirs)
  // Both versions stay only for texts. For other values, such as sizes, the last save counts.
  const isInConflict = (field: string) =>
    typeof theirs[field] === 'string' &&
    [before, mine].every(other => JSON.stringify(other[field]) !== JSON.stringify(theirs[field]))
  if (mine.type !== theirs.type || Object.keys(changes).some(isInConflict)) {
    return {blocks: [blocks[2], blocks[1]], conflicting: blocks[1]}
  }
  const merged = {...blocks[2], ...changes}
  const hasRowsInConflict = Object.keys(changes).some(
    field => Array.isArray(theirs[field]) && hasRowConflict(before[field], mine[field], theirs[field]),
  )
  return {blocks: [merged], conflicting: hasRowsInConflict ? merged : undefined}
}

/** Two versions of one block in which both users rewrote the same text, or the same row of a list. */
export type MergeConflict = {
  theirs: StoredBlock
  mine: StoredBlock
  /** The merged screen's block that has this user's text: `mine`, or one block with the list rows of both users. */
  block: StoredBlock
}

/**
 * Three-way merge of a screen's blocks, like a merge of text files in which each block is a line. Where both users
 * rewrote the same text, both versions stay and are returned as conflicts.
 */
export function mergeBlocks(before: StoredBlock[], mine: StoredBlock[], theirs: StoredBlock[]) {
  const conflicts: MergeConflict[] = []
  const oldEntries = entriesOf(before)
  const [myEdits, theirEdits] = [editsOf(oldEntries, entriesOf(mine)), editsOf(oldEntries, entriesOf(theirs))]
  /**
   * Whether the stored blocks already contain this new entry: both users made the same change, or this save is repeated
   * because the response was lost.
   */
  const isAlreadyMerged = ({json}: Entry, n: number) => theirEdits.nearby[n]?.some(entry => entry.json === json)

  const mergeEntry = (entry: Entry | undefined, n: number) => {
    const [myEntry, theirEntry] = [myEdits.current[n], theirEdits.current[n]]
    if (theirEntry?.json === entry?.json) return myEntry?.block ?? []
    if (!myEntry || myEntry.json === entry?.json || isAlreadyMerged(myEntry, n)) return theirEntry?.block ?? []
    if (!entry || !theirEntry) return myEntry.block
    const merged = mergeBlock(entry.block, myEntry.block, theirEntry.block)
    if (merged.conflicting) conflicts.push({theirs: theirEntry.block, mine: myEntry.block, block: merged.conflicting})
    return merged.blocks
  }
  const blocks: StoredBlock[] = [...oldEntries, undefined].flatMap((entry, n) => [
    ...(theirEdits.added[n] ?? []).map(({block}) => block),
    ...(myEdits.added[n] ?? []).flatMap(added => (isAlreadyMerged(added, n) ? [] : added.block)),
    ...[mergeEntry(entry, n)].flat(),
  ])
  return {blocks, conflicts}
}
