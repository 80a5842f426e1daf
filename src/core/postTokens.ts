import {wfFullName} from './names'

type Token = {kind: 'user' | 'child' | 'lesson'; id: string; token: string}

/** A classroom post's text in pieces: words, and the people and lessons that stand in it as [user_1], [lesson_3]. */
export const postPieces = (text?: string | null) =>
  (text ?? '')
    .split(/(\[(?:user|child|lesson)_\d+\])/)
    .filter(Boolean)
    .map((piece): string | Token => {
      const [token, kind, id] = /^\[(user|child|lesson)_(\d+)\]$/.exec(piece) ?? []
      return token && id ? {kind: kind as Token['kind'], id, token} : piece
    })

type Person = {first_name?: string; last_name?: string}

/** By id, each undefined until it has come. */
export type PostNames = {
  users?: Record<string, Person | undefined>
  children?: Record<string, Person | undefined>
  lessons?: Record<string, {name?: string; lessonSetID?: number} | undefined>
}

/** Whom or what a token means, if that is known. */
export function nameOfToken({kind, id}: Token, {users, children, lessons}: PostNames) {
  if (kind === 'lesson') return lessons?.[id]?.name
  const person = (kind === 'user' ? users : children)?.[id]
  return person && wfFullName(person)
}
