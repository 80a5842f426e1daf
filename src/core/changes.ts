// Three-way merge, for records that several people edit at the same time. It compares the value that the user saw with
// the one that they made of it, and applies only these changes to the value that is stored now.

const isSame = (one: unknown, other: unknown) => JSON.stringify(one ?? null) === JSON.stringify(other ?? null)

export const changedFields = <Fields extends object>(shown: Fields, made: Fields) =>
  (Object.keys({...shown, ...made}) as (keyof Fields)[]).filter(field => !isSame(shown[field], made[field]))

/** The fields that the user changed. Lists and maps among them are merged with changes that others made meanwhile. */
export const joinedChanges = <Fields extends object>(shown: Fields, made: Fields, stored: Fields) =>
  Object.fromEntries(
    changedFields(shown, made).map(field => [field, joined(shown[field], made[field], stored[field])]),
  ) as Partial<Fields>

/** The stored record with the user's changes. */
export const joinRecords = <Fields extends object>(shown: Fields, made: Fields, stored: Fields): Fields => ({
  ...stored,
  ...joinedChanges(shown, made, stored),
})

const isMap = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)

function joined(shown: unknown, made: unknown, stored: unknown): unknown {
  // The database doesn't store empty lists, so the list that the user saw may be missing.
  if (Array.isArray(made) && Array.isArray(stored)) return joinLists(Array.isArray(shown) ? shown : [], made, stored)
  return isMap(shown) && isMap(made) && isMap(stored) ? joinRecords(shown, made, stored) : made
}

/**
 * The stored list with the user's changes: items that they added or removed, and their order if they changed it. Items
 * that others added or removed meanwhile stay added or removed.
 */
export function joinLists<Item>(...lists: [shown: Item[], made: Item[], stored: Item[]]): Item[] {
  const [shown = [], made = [], stored = []] = lists.map(list => list.map(item => JSON.stringify(item)))
  const isKept = (item: string) => [stored, shown, made].every(list => list.includes(item))
  const isInOrder = String(shown.filter(isKept)) === String(made.filter(isKept))
  const theirs = made.filter(item => stored.includes(item) || !shown.includes(item))
  const others = stored.filter(item => made.includes(item) || !shown.includes(item))
  const [first, second] = isInOrder ? [others, theirs] : [theirs, others]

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
  lists: {path: string; shown: unknown[]; made: unknown[]}[]
}

/** The user's changes by path, to write them without reading the record first. */
export function changesBetween(path: string, shown: unknown, made: unknown): Changes {
  if (isSame(shown, made)) return {values: {}, lists: []}
  const present = [shown, made].filter(value => value != null)
  if (present.every(Array.isArray)) {
    return {values: {}, lists: [{path, shown: [shown ?? []].flat(), made: [made ?? []].flat()}]}
  }
  if (!present.every(isMap)) return {values: {[path]: made ?? null}, lists: []}
  const [before, after] = [Object(shown), Object(made)]
  const parts = Object.keys({...before, ...after}).map(key => changesBetween(`${path}/${key}`, before[key], after[key]))
  return {values: Object.assign({}, ...parts.map(({values}) => values)), lists: parts.flatMap(({lists}) => lists)}
}
