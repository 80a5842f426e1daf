/*
 * Options of built-in forms can have a limited number of places. Each option stores who has taken a place: a list of
 * user ids as JSON text. The access rules compare this text before and after a change, so a member may only add or
 * remove their own id and must not reformat the rest.
 */

/** The ids of the users who have taken a place. Unreadable text counts as an empty list. */
export function takersIn(users?: string | null): unknown[] {
  try {
    const takers: unknown = JSON.parse(users || '[]')
    return Array.isArray(takers) ? takers : []
  } catch {
    return []
  }
}

export const countPlaces = (users: string | null | undefined, uid: string) =>
  takersIn(users).filter(taker => taker === uid).length

export const withPlace = (users: string | null, uid: string) =>
  users && takersIn(users).length > 0 ? users.replace(']', `,"${uid}"]`) : `["${uid}"]`

/** Removes the last place that the user has taken. */
export function withoutPlace(users: string, uid: string) {
  const part = [`,"${uid}"`, `"${uid}",`, `"${uid}"`].find(text => users.includes(text)) ?? ''
  const start = users.lastIndexOf(part)
  return users.slice(0, start) + users.slice(start + part.length)
}
