/*
 * Who has taken a place, as the choices of built-in forms keep it: a list of ids as JSON text. The access rules compare
 * these texts, so a member changes nothing of it but their own part.
 */

/** A list that can't be read names nobody. */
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

/** Without the last one of theirs. */
export function withoutPlace(users: string, uid: string) {
  const part = [`,"${uid}"`, `"${uid}",`, `"${uid}"`].find(text => users.includes(text)) ?? ''
  const at = users.lastIndexOf(part)
  return users.slice(0, at) + users.slice(at + part.length)
}
