import dayjs from 'dayjs'
import {ref, update} from 'firebase/database'
import {CanceledError} from '#/core/outcomes'
import {frontScreenTitle} from '#/core/screenTitles'
import {showAlert} from '#/device/alert'
import {database} from './backend'
import {awaited} from './connection'
import {serverTime} from './serverTime'
import {getUserID} from './signIn'

/** Values by their absolute paths. */
type Changes = Record<string, unknown>

/**
 * Without a connection, the database client queues the write and sends it once there is one again, even hours later.
 */
export const write = async (changes: Changes) => awaited(update(ref(database), changes))

/**
 * Stores nothing, but makes the access rules refuse the whole update if it arrives more than two minutes after `time`.
 */
const decidedAt = (time: Date) => ({[`/decidedAt/${time.getTime()}`]: null})

/** A write that is refused after this many ms may have arrived too late. */
const timeout = 100_000

let asking: Promise<boolean> | undefined

/** Asks the user once about all pending writes. */
function askWhetherStill(since: Date, screens: Set<string>) {
  const where = [...screens].map(title => `"${title}"`).join(' and ')
  asking ??= new Promise<boolean>(answer =>
    showAlert(
      'Save this now?',
      `On ${dayjs(since).format('MMMM D [at] h:mm A')}, you changed something${where && ` on ${where}`} while there was no connection. Somebody else may have changed it since.`,
      [
        {text: "Don't Save", style: 'destructive', onPress: () => answer(false)},
        {text: 'Save', onPress: () => answer(true)},
      ],
    ),
  ).finally(() => {
    asking = undefined
  })
  return asking
}

let waiting = 0
/** The time of the first pending write, and the screens of all. They are sent in order, or not at all. */
let held = {since: new Date(), screens: new Set<string>()}

/**
 * Writes a decision of the user. If it was pending without a connection for minutes, the user is asked whether to save
 * it.
 */
export async function writeInTime(changes: Changes): Promise<void> {
  if (waiting++ === 0) held = {since: serverTime(), screens: new Set()}
  const [{since, screens}, writer, title] = [held, getUserID(), frontScreenTitle()]
  if (title) screens.add(title)
  try {
    await write({...changes, ...decidedAt(since)}).finally(() => waiting--)
  } catch (refusal) {
    const isLate = serverTime().getTime() - since.getTime() > timeout
    if (!isLate) throw refusal
    if (getUserID() !== writer || !(await askWhetherStill(since, screens))) throw new CanceledError()
    return writeInTime(changes)
  }
}
