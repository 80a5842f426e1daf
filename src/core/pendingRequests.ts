import {lastMessageAt} from '#/device/socket'

/** Number of pending database operations and API requests. */
const pending = {database: 0, request: 0}
/** Start of the first pending database operation. */
let pendingSince = 0
let isConnected = false

export function setOnline(isOnline: boolean) {
  isConnected = isOnline
}

/** How much longer a connection may be silent than a lost one before users are told, in ms: it may just be slow. */
const slowness = 2500

/**
 * Since when a database operation has been pending without any message from the database (`performance.now()`);
 * undefined if none is. Also undefined while an API request is pending: that may fail, whereas the database client sends
 * its writes later.
 */
export const stalledSince = () =>
  pending.database > 0 && pending.request === 0
    ? Math.max(pendingSince, lastMessageAt()) + (isConnected ? slowness : 0)
    : undefined

/** Counts an operation as pending until its promise settles. */
export function trackPending<Answer>(kind: keyof typeof pending, answer: Promise<Answer>) {
  if (kind === 'database' && pending.database === 0) pendingSince = performance.now()
  pending[kind]++
  const end = () => void pending[kind]--
  answer.then(end, end)
  return answer
}
