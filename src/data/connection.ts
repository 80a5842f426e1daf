import {get, goOffline, goOnline, onValue, ref} from 'firebase/database'
import {setOnline, trackPending} from '#/core/pendingRequests'
import {lastMessageAt} from '#/device/socket'
import {database} from './backend'

const [shortest, longest] = [10_000, 80_000]
/**
 * How long the line may be silent while answers are expected, in ms. It grows with each new line until all answers are
 * there: connecting may take long, and so may sending a long text.
 */
let timeout = shortest
let expected = 0
let timer: ReturnType<typeof setTimeout> | undefined

/**
 * Nobody tells the client that its line died without a word, as in a tunnel: where all is silent, it gets a new one. A
 * long list on a slow line comes in many messages, and isn't interrupted.
 */
function watch() {
  const before = lastMessageAt()
  timer = setTimeout(() => {
    // Where nothing has ever come, the client is still trying to connect by itself.
    if (before > 0 && lastMessageAt() === before) {
      timeout = Math.min(2 * timeout, longest)
      goOffline(database)
      goOnline(database)
    }
    watch()
  }, timeout)
}

/** While people only look at live data, no answer is expected, and a dead line isn't noticed: so this asks for one. */
function ask() {
  const answered = expectAnswer()
  get(ref(database, 'isAnybodyThere')).then(answered, answered)
}

/** Watches the line until the returned function is called. */
export function expectAnswer() {
  // The first question of all: before, nobody needs a line.
  if (timer === undefined) onConnectionChange(setOnline)
  if (expected++ === 0) {
    clearTimeout(timer)
    watch()
  }
  let isOver = false
  return () => {
    if (isOver) return
    isOver = true
    if (--expected > 0) return
    timeout = shortest
    clearTimeout(timer)
    timer = setTimeout(ask, 60_000)
  }
}

/** Watches the line until this answer has come. */
export function awaited<Answer>(answer: Promise<Answer>) {
  const answered = expectAnswer()
  answer.then(answered, answered)
  return trackPending('database', answer)
}

/** Tells whether the line is there, now and whenever that changes. */
const onConnectionChange = (tell: (isThere: boolean) => void) =>
  onValue(ref(database, '.info/connected'), node => tell(node.val() === true))

/** Tells each time that the line is there, or there again. */
export const onConnected = (tell: () => void) => onConnectionChange(isThere => isThere && tell())
