import dayjs from 'dayjs'
import {ref, update} from 'firebase/database'
import {Withdrawn} from '#/core/outcomes'
import {titleInFront} from '#/core/screenTitles'
import {showAlert} from '#/device/alert'
import {database} from './backend'
import {awaited} from './connection'
import {serverTime} from './serverTime'
import {getUserID} from './signIn'

/** Values by their absolute paths. */
type Changes = Record<string, unknown>

/** Without a line the database client keeps this and sends it whenever there is one again, also hours later. */
export const write = async (changes: Changes) => awaited(update(ref(database), changes))

/** Stores nothing, but makes the access rules refuse the whole update when it arrives two minutes after this time. */
const decidedAt = (time: Date) => ({[`/decidedAt/${time.getTime()}`]: null})

/** What is refused after so many ms may have come too late. */
const patience = 100_000

let asking: Promise<boolean> | undefined

/** Asks once about everything that waited. */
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
/** When the first of those that wait was decided, and the screens of all: they go out in their order, or not at all. */
let held = {since: new Date(), screens: new Set<string>()}

/** The same for what somebody decides: after minutes without a line they are asked whether it still holds. */
export async function writeInTime(changes: Changes): Promise<void> {
  if (waiting++ === 0) held = {since: serverTime(), screens: new Set()}
  const [{since, screens}, writer, title] = [held, getUserID(), titleInFront()]
  if (title) screens.add(title)
  try {
    await write({...changes, ...decidedAt(since)}).finally(() => waiting--)
  } catch (refusal) {
    const isLate = serverTime().getTime() - since.getTime() > patience
    if (!isLate) throw refusal
    if (getUserID() !== writer || !(await askWhetherStill(since, screens))) throw new Withdrawn()
    return writeInTime(changes)
  }
}
