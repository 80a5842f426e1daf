type Changes = {
  /** By their paths; null removes. */
  values: Record<string, unknown>
  /** Lists, each as somebody saw it and as they left it. */
  lists: {path: string; shown: unknown[]; made: unknown[]}[]
}

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value === 'object' ? 'map' : 'value')

/** What somebody changed between what they saw at this path and what they made of it: of a map each child by itself. */
export function changesBetween(path: string, shown: unknown, made: unknown): Changes {
  if (JSON.stringify(shown ?? null) === JSON.stringify(made ?? null)) return {values: {}, lists: []}
  const [kind, other] = [shown, made].filter(value => value != null).map(kindOf)
  if (kind === 'value' || (other && other !== kind)) return {values: {[path]: made ?? null}, lists: []}
  if (kind === 'list') {
    return {values: {}, lists: [{path, shown: [shown ?? []].flat(), made: [made ?? []].flat()}]}
  }
  const [before, after] = [Object(shown), Object(made)]
  const parts = Object.keys({...before, ...after}).map(key => changesBetween(`${path}/${key}`, before[key], after[key]))
  return {values: Object.assign({}, ...parts.map(({values}) => values)), lists: parts.flatMap(({lists}) => lists)}
}

/**
 * A list as it is stored by now, with what somebody made of the one that they saw: without what they took out, with what
 * they added, and in their order if they have changed that. What others added or took out meanwhile stays so.
 */
export function rearranged<Item>(...lists: [stored: Item[], shown: Item[], made: Item[]]): Item[] {
  const [stored = [], shown = [], made = []] = lists.map(list => list.map(item => JSON.stringify(item)))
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
