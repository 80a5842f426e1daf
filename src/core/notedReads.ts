const noting = new Map<string, Set<string>>()

/** From now on, what is read is noted under this name, such as that of a screen that opens. */
export const beginNotingReads = (name: string) => void noting.set(name, new Set())

export const noteRead = (place: string) => {
  for (const places of noting.values()) places.add(place)
}

/** Gives the places that were read since. */
export function endNotingReads(name: string) {
  const places = noting.get(name) ?? []
  noting.delete(name)
  return [...places]
}
