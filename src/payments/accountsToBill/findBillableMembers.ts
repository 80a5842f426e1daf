import type {ListedMember} from '#/core/records'
import {normalizeForSearch} from '#/core/text'

/**
 * Finds members by name or e-mail address. Members without an address are left out, since no invoice can reach them.
 * Spaces are part of the query, but a query of only spaces finds everybody.
 */
export function findBillableMembers(members: ListedMember[], query: string) {
  const normalizedQuery = query.trim() && normalizeForSearch(query)
  return members.filter(
    ({firstName = '', lastName = '', email}) =>
      email && [`${firstName} ${lastName}`, email].some(text => normalizeForSearch(text).includes(normalizedQuery)),
  )
}
