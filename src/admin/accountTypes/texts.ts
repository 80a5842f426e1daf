import type {AccountType} from '#/core/records'
import {capitalize} from '#/core/text'
import {withArticle} from '#/core/withArticle'

/** The title with its article, like "a member", or "this type" if there is no title. */
export const titleWithArticle = (title?: string) => (title ? withArticle(title.toLowerCase()) : 'this type')

/** A sentence about whom members of this account type may start a chat with. */
export function chatSentence({title, chatPermissions}: AccountType) {
  const who = capitalize(titleWithArticle(title))
  if (!chatPermissions) return `${who} can't start a chat with anyone else in the app.`
  return chatPermissions === true
    ? `${who} can start a chat with anyone else in the app.`
    : `${who} can start a chat with:`
}
