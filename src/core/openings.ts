const open = new Map<string, Set<string>>()

/** Something of this name begins to open: what is read from now on belongs to it. */
export const beginOpening = (name: string) => void open.set(name, new Set())

export const noteRead = (place: string) => {
  for (const places of open.values()) places.add(place)
}

/** It stands. Gives the places that were read meanwhile. */
export function endOpening(name: string) {
  const places = open.get(name) ?? []
  open.delete(name)
  return [...places]
}
