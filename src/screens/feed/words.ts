import {fullName} from '#/core/names'
import type {Member} from '#/core/records'

type Directory = Record<string, Member>

type Written = {userID?: string; likes?: object; rsvps?: object}

/** The ids of all people who are named in these posts. */
export const peopleIn = (written: Written[]) => [
  ...new Set(
    written.flatMap(({userID, likes, rsvps}) => [...(userID ? [userID] : []), ...Object.keys({...likes, ...rsvps})]),
  ),
]

/** A thread's answers are replies in a chat, comments elsewhere. */
export function answerWord(count: number, isChat = false) {
  const [one, many] = isChat ? ['reply', 'replies'] : ['comment', 'comments']
  return count === 1 ? one : many
}

export const answers = (count: number, isChat?: boolean) => `${count} ${answerWord(count, isChat)}`

/**
 * The names behind likes or answers; "Anonymous" for people who have left or have no name. Who isn't in the directory yet
 * is still being looked up.
 */
export const namesOf = (marks: Record<string, unknown> = {}, directory: Directory = {}) =>
  Object.keys(marks).flatMap(uid => (directory[uid] ? fullName(directory[uid]) || 'Anonymous' : []))

/** "Ann", "Ann and Ben", or "Ann and " with how many more there are. */
export function shortList(names: string[]) {
  const [first = ''] = names
  if (names.length < 3) return {text: names.join(' and '), others: ''}
  return {text: `${first} and `, others: `${names.length - 1} others`}
}
