import {get, goOffline, goOnline, onValue, ref} from 'firebase/database'
import {setOnline, trackPending} from '#/core/pendingRequests'
import {lastSocketMessageAt} from '#/device/socket'
import {database} from './backend'

const [minTimeout, maxTimeout] = [10_000, 80_000]
/**
 * How long the connection may be silent while responses are pending, in ms. Doubled for each new connection until all
 * responses have arrived, since connecting or sending a long text may take long on a slow network.
 */
let timeout = minTimeout
let pendingResponses = 0
let timer: ReturnType<typeof setTimeout> | undefined

/**
 * Replaces a dead connection. The database client isn't notified if a connection breaks silently, as in a tunnel. So if
 * no message arrives for some time, the client has to connect again. A long list arrives in many messages, so it isn't
 * interrupted on a slow network.
 */
function monitor() {
  const lastMessage = lastSocketMessageAt()
  timer = setTimeout(() => {
    // Until the first message since the program started, the client keeps trying to connect by itself.
    if (lastMessage > 0 && lastSocketMessageAt() === lastMessage) {
      timeout = Math.min(2 * timeout, maxTimeout)
      goOffline(database)
      goOnline(database)
    }
    monitor()
  }, timeout)
}

/**
 * Sends a read after a minute without pending responses. While the user only looks at live data, a dead connection
 * wouldn't be noticed otherwise. Any response will do, even a refusal.
 */
function checkConnection() {
  const endMonitoring = expectResponse()
  get(ref(database, 'isAnybodyThere')).then(endMonitoring, endMonitoring)
}

/** Monitors the connection until the returned function is called. */
export function expectResponse() {
  // Subscribes once, at the first request: subscribing opens a connection, which isn't needed earlier.
  if (timer === undefined) onConnectionChange(setOnline)
  if (pendingResponses++ === 0) {
    clearTimeout(timer)
    monitor()
  }
  let hasEnded = false
  return () => {
    if (hasEnded) return
    hasEnded = true
    if (--pendingResponses > 0) return
    timeout = minTimeout
    clearTimeout(timer)
    timer = setTimeout(checkConnection, 60_000)
  }
}

/** Monitors the connection until the response has arrived, and counts the operation as pending. */
export function trackResponse<Answer>(response: Promise<Answer>) {
  const endMonitoring = expectResponse()
  response.then(endMonitoring, endMonitoring)
  return trackPending('database', response)
}

/** Calls back with whether the database is connected, now and after each change. */
const onConnectionChange = (callback: (isConnected: boolean) => void) =>
  onValue(ref(database, '.info/connected'), node => callback(node.val() === true))

/** Calls back each time the database has connected. */
export const onConnected = (callback: () => void) => onConnectionChange(isConnected => isConnected && callback())
