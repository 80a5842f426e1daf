import {rearranged} from '#/core/changes'

/** The fields that differ; those that are gone are undefined. */
export const changes = <Fields extends object>(before: Fields, after: Fields): Partial<Fields> =>
  Object.fromEntries(
    Object.keys({...before, ...after})
      .map(field => field as keyof Fields)
      .filter(field => JSON.stringify(before[field]) !== JSON.stringify(after[field]))
      .map(field => [field, after[field]]),
  ) as Partial<Fields>

type Map<Value> = Record<string, Value>

const isMap = (value: unknown): value is Map<unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** A map as others have left it meanwhile, where each entry that was changed here is as it is here. */
export const joinMaps = <Value>(shown: Map<Value>, mine: Map<Value>, theirs: Map<Value>): Map<Value> =>
  Object.fromEntries(
    Object.keys({...theirs, ...mine}).flatMap(key => {
      const value = (mine[key] === shown[key] ? theirs : mine)[key]
      return value === undefined ? [] : [[key, value]]
    }),
  )

function join(shown: unknown, mine: unknown, theirs: unknown) {
  // The database keeps no empty list.
  if (Array.isArray(mine) && Array.isArray(theirs)) return rearranged(theirs, Array.isArray(shown) ? shown : [], mine)
  return isMap(shown) && isMap(mine) && isMap(theirs) ? joinMaps(shown, mine, theirs) : mine
}

/** What was changed here, as it is to be stored: in a list or a map, others may have changed something else meanwhile. */
export const joinedChanges = <Fields extends object>(shown: Fields, mine: Fields, theirs: Fields) =>
  Object.fromEntries(
    (Object.keys(changes(shown, mine)) as (keyof Fields)[]).map(field => [
      field,
      join(shown[field], mine[field], theirs[field]),
    ]),
  ) as Partial<Fields>
