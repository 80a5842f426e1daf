import {lastSocketMessageAt} from '#/device/socket'

/** Number of pending database operations and API requests. */
const pending = {database: 0, request: 0}
/** Since when at least one database operation has been pending. */
let pendingSince = 0
let isConnected = false

export function setOnline(isOnline: boolean) {
  isConnected = isOnline
}

/**
 * Extra time in ms that an existing connection gets before an operation counts as stalled, since it may just be slow.
 */
const slowConnectionAllowance = 2500

/**
 * Returns since when database operations have been stalled: they are pending, and no message comes from the database.
 * The time is a value of `performance.now()`. It is undefined in these cases:
 * - No database operation is pending.
 * - An API request is pending. Users are told that stalled changes will be saved later, which is only true of database
 *   writes.
 */
export const databaseStalledSince = () =>
  pending.database > 0 && pending.request === 0
    ? Math.max(pendingSince, lastSocketMessageAt()) + (isConnected ? slowConnectionAllowance : 0)
    : undefined

/** Counts an operation as pending until its promise settles. */
export function trackPending<Result>(kind: keyof typeof pending, operation: Promise<Result>) {
  if (kind === 'database' && pending.database === 0) pendingSince = performance.now()
  pending[kind]++
  const end = () => void pending[kind]--
  operation.then(end, end)
  return operation
}
