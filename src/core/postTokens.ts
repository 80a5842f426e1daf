import {wfFullName} from './names'

type Token = {kind: 'user' | 'child' | 'lesson'; id: string; token: string}

/** Splits a classroom post into plain text and tokens for people and lessons, such as [user_1] and [lesson_3]. */
export const postPieces = (text?: string | null) =>
  (text ?? '')
    .split(/(\[(?:user|child|lesson)_\d+\])/)
    .filter(Boolean)
    .map((piece): string | Token => {
      const [token, kind, id] = /^\[(user|child|lesson)_(\d+)\]$/.exec(piece) ?? []
      return token && id ? {kind: kind as Token['kind'], id, token} : piece
    })

type Person = {first_name?: string; last_name?: string}

/** Records by id, undefined until loaded. */
export type PostNames = {
  users?: Record<string, Person | undefined>
  children?: Record<string, Person | undefined>
  lessons?: Record<string, {name?: string; lessonSetID?: number} | undefined>
}

/** Name of the person or lesson, undefined if it is unknown. */
export function nameOfToken({kind, id}: Token, {users, children, lessons}: PostNames) {
  if (kind === 'lesson') return lessons?.[id]?.name
  const person = (kind === 'user' ? users : children)?.[id]
  return person && wfFullName(person)
}
