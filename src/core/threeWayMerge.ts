// Three-way merge, for records that several people edit at the same time. It compares the value that the user saw with
// the one that they made of it, and applies only these changes to the value that is stored now.

const isSame = (one: unknown, other: unknown) => JSON.stringify(one ?? null) === JSON.stringify(other ?? null)

export const changedFields = <Fields extends object>(before: Fields, mine: Fields) =>
  (Object.keys({...before, ...mine}) as (keyof Fields)[]).filter(field => !isSame(before[field], mine[field]))

/** The fields that the user changed. Lists and maps among them are merged with changes that others made meanwhile. */
export const mergedChanges = <Fields extends object>(before: Fields, mine: Fields, theirs: Fields) =>
  Object.fromEntries(
    changedFields(before, mine).map(field => [field, mergedValue(before[field], mine[field], theirs[field])]),
  ) as Partial<Fields>

/** The stored record with the user's changes. */
export const threeWayMerge = <Fields extends object>(before: Fields, mine: Fields, theirs: Fields): Fields => ({
  ...theirs,
  ...mergedChanges(before, mine, theirs),
})

const isMap = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)

function mergedValue(before: unknown, mine: unknown, theirs: unknown): unknown {
  // The database doesn't store empty lists, so the list that the user saw may be missing.
  if (Array.isArray(mine) && Array.isArray(theirs))
    return threeWayMergeLists(Array.isArray(before) ? before : [], mine, theirs)
  return isMap(before) && isMap(mine) && isMap(theirs) ? threeWayMerge(before, mine, theirs) : mine
}

/**
 * The stored list with the user's changes: items that they added or removed, and their order if they changed it. Items
 * that others added or removed meanwhile stay added or removed.
 */
export function threeWayMergeLists<Item>(...lists: [before: Item[], mine: Item[], theirs: Item[]]): Item[] {
  const [before = [], mine = [], theirs = []] = lists.map(list => list.map(item => JSON.stringify(item)))
  const isKept = (item: string) => [theirs, before, mine].every(list => list.includes(item))
  const isInOrder = String(before.filter(isKept)) === String(mine.filter(isKept))
  const ownList = mine.filter(item => theirs.includes(item) || !before.includes(item))
  const otherList = theirs.filter(item => mine.includes(item) || !before.includes(item))
  const [first, second] = isInOrder ? [otherList, ownList] : [ownList, otherList]

  const all = [...first]
  for (const [index, item] of second.entries()) {
    // Insert items that are only in the second list behind their predecessor there.
    if (!all.includes(item)) all.splice(all.indexOf(second[index - 1] ?? '') + 1, 0, item)
  }
  return all.map(item => JSON.parse(item))
}

type Changes = {
  /** New values by path. Null deletes. */
  values: Record<string, unknown>
  /** Changed lists, as the user saw them and as they left them. They have to be merged with the stored lists. */
  lists: {path: string; before: unknown[]; mine: unknown[]}[]
}

/** The user's changes by path, to write them without reading the record first. */
export function changesBetween(path: string, before: unknown, mine: unknown): Changes {
  if (isSame(before, mine)) return {values: {}, lists: []}
  const present = [before, mine].filter(value => value != null)
  if (present.every(Array.isArray)) {
    return {values: {}, lists: [{path, before: [before ?? []].flat(), mine: [mine ?? []].flat()}]}
  }
  if (!present.every(isMap)) return {values: {[path]: mine ?? null}, lists: []}
  const [oldFields, newFields] = [Object(before), Object(mine)]
  const parts = Object.keys({...oldFields, ...newFields}).map(key =>
    changesBetween(`${path}/${key}`, oldFields[key], newFields[key]),
  )
  return {values: Object.assign({}, ...parts.map(({values}) => values)), lists: parts.flatMap(({lists}) => lists)}
}
