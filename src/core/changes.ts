// Several people may change the same record. What each of them has changed, between what they saw and what they made of
// it, is stored on top of what stands there by then.

const isSame = (one: unknown, other: unknown) => JSON.stringify(one ?? null) === JSON.stringify(other ?? null)

export const changedFields = <Fields extends object>(shown: Fields, made: Fields) =>
  (Object.keys({...shown, ...made}) as (keyof Fields)[]).filter(field => !isSame(shown[field], made[field]))

/** The changed fields as they are to be stored: in a list or a map, others may have changed something else meanwhile. */
export const joinedChanges = <Fields extends object>(shown: Fields, made: Fields, stored: Fields) =>
  Object.fromEntries(
    changedFields(shown, made).map(field => [field, joined(shown[field], made[field], stored[field])]),
  ) as Partial<Fields>

/** A record as it is stored by now, with what somebody made of the one that they saw. */
export const joinRecords = <Fields extends object>(shown: Fields, made: Fields, stored: Fields): Fields => ({
  ...stored,
  ...joinedChanges(shown, made, stored),
})

const isMap = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)

function joined(shown: unknown, made: unknown, stored: unknown): unknown {
  // The database keeps no empty list.
  if (Array.isArray(made) && Array.isArray(stored)) return joinLists(Array.isArray(shown) ? shown : [], made, stored)
  return isMap(shown) && isMap(made) && isMap(stored) ? joinRecords(shown, made, stored) : made
}

/**
 * A list as it is stored by now, with what somebody made of the one that they saw: without what they took out, with what
 * they added, and in their order if they have changed that. What others added or took out meanwhile stays so.
 */
export function joinLists<Item>(...lists: [shown: Item[], made: Item[], stored: Item[]]): Item[] {
  const [shown = [], made = [], stored = []] = lists.map(list => list.map(item => JSON.stringify(item)))
  const isKept = (item: string) => [stored, shown, made].every(list => list.includes(item))
  const isInOrder = String(shown.filter(isKept)) === String(made.filter(isKept))
  const theirs = made.filter(item => stored.includes(item) || !shown.includes(item))
  const others = stored.filter(item => made.includes(item) || !shown.includes(item))
  const [first, second] = isInOrder ? [others, theirs] : [theirs, others]

  const all = [...first]
  for (const [place, item] of second.entries()) {
    // An item that only one of the two lists has goes behind the item before it there.
    if (!all.includes(item)) all.splice(all.indexOf(second[place - 1] ?? '') + 1, 0, item)
  }
  return all.map(item => JSON.parse(item))
}

type Changes = {
  /** What is to stand there now; null removes. */
  values: Record<string, unknown>
  /** Lists, each as somebody saw it and as they left it. */
  lists: {path: string; shown: unknown[]; made: unknown[]}[]
}

/** The same changes by their paths, for a record that isn't read before they are written. */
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
