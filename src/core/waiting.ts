/** Number of pending database operations and API requests. */
const pending = {database: 0, request: 0}
/** Start of the first pending database operation. */
let pendingSince = 0
/** When the connection to the database was lost; undefined while there is one. */
let offlineAt: number | undefined = performance.now()

export function noteLine(isOnline: boolean) {
  offlineAt = isOnline ? undefined : (offlineAt ?? performance.now())
}

/**
 * Since when a database operation has been pending without a connection (`performance.now()`); undefined if none is. A
 * slow connection counts as a connection. Also undefined while an API request is pending: that may fail, whereas the
 * database client sends its writes later.
 */
export const waitingSince = () =>
  pending.database > 0 && pending.request === 0 && offlineAt !== undefined
    ? Math.max(pendingSince, offlineAt)
    : undefined

/** Counts an operation as pending until its promise settles. */
export function waitingFor<Answer>(kind: keyof typeof pending, answer: Promise<Answer>) {
  if (kind === 'database' && pending.database === 0) pendingSince = performance.now()
  pending[kind]++
  const end = () => void pending[kind]--
  answer.then(end, end)
  return answer
}
