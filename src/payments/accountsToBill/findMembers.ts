import type {ListedMember} from '#/core/records'
import {plainLetters} from '#/core/text'

/** Those whom a bill can reach, by name or e-mail. Blanks count as they were typed; nothing but blanks finds everybody. */
export function findMembers(members: ListedMember[], query: string) {
  const wanted = query.trim() && plainLetters(query)
  return members.filter(
    ({firstName = '', lastName = '', email}) =>
      email && [`${firstName} ${lastName}`, email].some(text => plainLetters(text).includes(wanted)),
  )
}
