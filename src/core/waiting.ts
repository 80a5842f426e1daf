const answers = {database: 0, request: 0}
let begun = 0

/**
 * Since when the database owes an answer: then people can be told that it will still do what it was told. Undefined
 * while a request to the API is under way, too, since that one may fail.
 */
export const waitingSince = () => (answers.database > 0 && answers.request === 0 ? begun : undefined)

/** Counts this answer as owed until it has come. */
export function waitingFor<Answer>(whom: keyof typeof answers, answer: Promise<Answer>) {
  if (whom === 'database' && answers.database === 0) begun = Date.now()
  answers[whom]++
  const end = () => void answers[whom]--
  answer.then(end, end)
  return answer
}
