const answers = {database: 0, request: 0}
let begun = 0

/**
 * Since when somebody waits for the database, which does what it was told once there is a line. A request gives up and
 * says so: while one is on its way, nothing can be promised.
 */
export const waitingSince = () => (answers.database > 0 && answers.request === 0 ? begun : undefined)

/** Counts it among them until the answer has come. */
export function waitingFor<Answer>(whom: keyof typeof answers, answer: Promise<Answer>) {
  if (whom === 'database' && answers.database === 0) begun = Date.now()
  answers[whom]++
  const end = () => void answers[whom]--
  answer.then(end, end)
  return answer
}
