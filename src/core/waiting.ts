const answers = {database: 0, request: 0}
let begun = 0

/**
 * Since when somebody waits for the database, which does what it was told once there is a line. A request gives up and
 * says so: while one is on its way, nothing can be promised.
 */
export const waitingSince = () => (answers.database > 0 && answers.request === 0 ? begun : undefined)

/** Counts until the returned function is called, once. */
export function noteWaiting(to: keyof typeof answers) {
  if (to === 'database' && answers.database === 0) begun = Date.now()
  answers[to]++
  return () => void answers[to]--
}
