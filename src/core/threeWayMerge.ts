// Three-way merge, for records that several people edit at the same time. It compares the value that the user saw
// (`base`) with the user's edited version (`mine`), and applies only the differences to the value that is stored now
// (`theirs`).

const isSame = (one: unknown, other: unknown) => JSON.stringify(one ?? null) === JSON.stringify(other ?? null)

export const changedFields = <Fields extends object>(base: Fields, mine: Fields) =>
  (Object.keys({...base, ...mine}) as (keyof Fields)[]).filter(field => !isSame(base[field], mine[field]))

/** The fields that the user changed. Lists and maps among them are merged with changes that others made meanwhile. */
export const mergedChanges = <Fields extends object>(base: Fields, mine: Fields, theirs: Fields) =>
  Object.fromEntries(
    changedFields(base, mine).map(field => [field, mergedValue(base[field], mine[field], theirs[field])]),
  ) as Partial<Fields>

/** The stored record with the user's changes. */
export const threeWayMerge = <Fields extends object>(base: Fields, mine: Fields, theirs: Fields): Fields => ({
  ...theirs,
  ...mergedChanges(base, mine, theirs),
})

const isMap = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)

function mergedValue(base: unknown, mine: unknown, theirs: unknown): unknown {
  // The database doesn't store empty lists, so the list that the user saw may be missing.
  if (Array.isArray(mine) && Array.isArray(theirs))
    return threeWayMergeLists(Array.isArray(base) ? base : [], mine, theirs)
  return isMap(base) && isMap(mine) && isMap(theirs) ? threeWayMerge(base, mine, theirs) : mine
}

/**
 * The stored list with the user's changes: added and removed items, and the new order if the user changed it. Items
 * that others added or removed meanwhile stay added or removed.
 */
export function threeWayMergeLists<Item>(...lists: [base: Item[], mine: Item[], theirs: Item[]]): Item[] {
  const [base = [], mine = [], theirs = []] = lists.map(list => list.map(item => JSON.stringify(item)))
  const isInAllLists = (item: string) => [theirs, base, mine].every(list => list.includes(item))
  const hasUserReordered = String(base.filter(isInAllLists)) !== String(mine.filter(isInAllLists))
  // Each version without the items that were removed in the other one.
  const myItems = mine.filter(item => theirs.includes(item) || !base.includes(item))
  const theirItems = theirs.filter(item => mine.includes(item) || !base.includes(item))
  // The first list determines the order.
  const [first, second] = hasUserReordered ? [myItems, theirItems] : [theirItems, myItems]

  const merged = [...first]
  for (const [index, item] of second.entries()) {
    // An item that is only in the second list is inserted after the item that precedes it there.
    if (!merged.includes(item)) merged.splice(merged.indexOf(second[index - 1] ?? '') + 1, 0, item)
  }
  return merged.map(item => JSON.parse(item))
}

type Changes = {
  /** New values by path. Null deletes. */
  values: Record<string, unknown>
  /** Changed lists, before and after the user's changes. They have to be merged with the stored lists. */
  lists: {path: string; base: unknown[]; mine: unknown[]}[]
}

/** The user's changes by path, to write them without reading the record first. */
export function changesBetween(path: string, base: unknown, mine: unknown): Changes {
  if (isSame(base, mine)) return {values: {}, lists: []}
  const definedValues = [base, mine].filter(value => value != null)
  if (definedValues.every(Array.isArray)) {
    return {values: {}, lists: [{path, base: [base ?? []].flat(), mine: [mine ?? []].flat()}]}
  }
  if (!definedValues.every(isMap)) return {values: {[path]: mine ?? null}, lists: []}
  const [oldFields, newFields] = [Object(base), Object(mine)]
  const parts = Object.keys({...oldFields, ...newFields}).map(key =>
    changesBetween(`${path}/${key}`, oldFields[key], newFields[key]),
  )
  return {values: Object.assign({}, ...parts.map(({values}) => values)), lists: parts.flatMap(({lists}) => lists)}
}
