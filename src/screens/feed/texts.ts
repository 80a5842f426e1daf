import {fullName} from '#/core/names'
import type {Member} from '#/core/records'

type Directory = Record<string, Member>

type PostOrComment = {userID?: string; likes?: object; rsvps?: object}

/** The ids of everybody who wrote these posts or reacted to them. */
export const userIDsIn = (posts: PostOrComment[]) => [
  ...new Set(
    posts.flatMap(({userID, likes, rsvps}) => [...(userID ? [userID] : []), ...Object.keys({...likes, ...rsvps})]),
  ),
]

/** The word for answers to a post: "reply" or "replies" in a chat, "comment" or "comments" elsewhere. */
export function commentWord(count: number, isChat = false) {
  const [one, many] = isChat ? ['reply', 'replies'] : ['comment', 'comments']
  return count === 1 ? one : many
}

export const countedComments = (count: number, isChat?: boolean) => `${count} ${commentWord(count, isChat)}`

/**
 * The names of the members who liked a post or will attend. Members who have left or have no name are "Anonymous".
 * Those who aren't loaded yet are omitted.
 */
export const namesOf = (reactions: Record<string, unknown> = {}, directory: Directory = {}) =>
  Object.keys(reactions).flatMap(uid => (directory[uid] ? fullName(directory[uid]) || 'Anonymous' : []))

/**
 * Shortens a list of names to "Ann", "Ann and Ben" or "Ann and 5 others". The words "5 others" are separate, since the
 * screen underlines them.
 */
export function shortList(names: string[]) {
  const [first = ''] = names
  if (names.length < 3) return {text: names.join(' and '), others: ''}
  return {text: `${first} and `, others: `${names.length - 1} others`}
}
