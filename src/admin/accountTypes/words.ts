import type {AccountType} from '#/core/records'
import {capitalize} from '#/core/text'
import {withArticle} from '#/core/withArticle'

/** "a member", or "this type" while it has no name. */
export const oneOf = (title?: string) => (title ? withArticle(title.toLowerCase()) : 'this type')

/** Whom members of a type may begin a chat with. */
export function chatSentence({title, chatPermissions}: AccountType) {
  const who = capitalize(oneOf(title))
  if (!chatPermissions) return `${who} can't start a chat with anyone else in the app.`
  return chatPermissions === true
    ? `${who} can start a chat with anyone else in the app.`
    : `${who} can start a chat with:`
}
