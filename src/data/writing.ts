import dayjs from 'dayjs'
import {ref, update} from 'firebase/database'
import {CanceledError} from '#/core/outcomes'
import {frontScreenTitle} from '#/core/screenTitles'
import {showAlert} from '#/device/alert'
import {database} from './backend'
import {trackResponse} from './connection'
import {serverTime} from './serverTime'
import {getUserID} from './signIn'

/** Values by their absolute paths. */
type Changes = Record<string, unknown>

/**
 * Writes to the database. Without a connection, the client queues the write, and sends it when the connection returns,
 * even hours later.
 */
export const write = async (changes: Changes) => trackResponse(update(ref(database), changes))

/**
 * Stores nothing, but makes the access rules refuse the whole update if it arrives more than two minutes after `time`.
 */
const refuseIfLate = (time: Date) => ({[`/decidedAt/${time.getTime()}`]: null})

/**
 * If a write is refused after this many ms, it probably arrived too late. A bit less than the two minutes of the access
 * rules.
 */
const timeout = 100_000

let question: Promise<boolean> | undefined

/** Asks the user once about all pending writes. */
function confirmLateWrites(since: Date, screens: Set<string>) {
  const screenList = [...screens].map(title => `"${title}"`).join(' and ')
  question ??= new Promise<boolean>(resolve =>
    showAlert(
      'Save this now?',
      `On ${dayjs(since).format('MMMM D [at] h:mm A')}, you changed something${screenList && ` on ${screenList}`} while there was no connection. Somebody else may have changed it since.`,
      [
        {text: "Don't Save", style: 'destructive', onPress: () => resolve(false)},
        {text: 'Save', onPress: () => resolve(true)},
      ],
    ),
  ).finally(() => {
    question = undefined
  })
  return question
}

let pendingCount = 0
/**
 * The time of the first pending write, and the titles of the screens on which the pending writes were made. All pending
 * writes are sent with this time. So if the first one arrives too late, the others are refused, too.
 */
let pendingWrites = {since: new Date(), screens: new Set<string>()}

/**
 * Writes a change that the user has made. If it was pending for minutes because there was no connection, the user is
 * asked whether to save it still.
 */
export async function writeAndAskIfLate(changes: Changes): Promise<void> {
  if (pendingCount++ === 0) pendingWrites = {since: serverTime(), screens: new Set()}
  const [{since, screens}, uid, title] = [pendingWrites, getUserID(), frontScreenTitle()]
  if (title) screens.add(title)
  try {
    await write({...changes, ...refuseIfLate(since)}).finally(() => pendingCount--)
  } catch (refusal) {
    const isLate = serverTime().getTime() - since.getTime() > timeout
    if (!isLate) throw refusal
    if (getUserID() !== uid || !(await confirmLateWrites(since, screens))) throw new CanceledError()
    return writeAndAskIfLate(changes)
  }
}
