const answers = {database: 0, request: 0}
let begun = 0
/** Since when there has been no line to the database. */
let goneAt: number | undefined = performance.now()

export function noteLine(isThere: boolean) {
  goneAt = isThere ? undefined : (goneAt ?? performance.now())
}

/**
 * Since when the database owes an answer and has no line to give it: then people can be told that it will still do what
 * it was told. A slow line is one. Undefined while a request to the API is under way, too, since that one may fail.
 */
export const waitingSince = () =>
  answers.database > 0 && answers.request === 0 && goneAt !== undefined ? Math.max(begun, goneAt) : undefined

/** Counts this answer as owed until it has come. */
export function waitingFor<Answer>(whom: keyof typeof answers, answer: Promise<Answer>) {
  if (whom === 'database' && answers.database === 0) begun = performance.now()
  answers[whom]++
  const end = () => void answers[whom]--
  answer.then(end, end)
  return answer
}
