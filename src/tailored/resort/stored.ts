import {parseStored} from '#/core/parseStored'
import {deleteItem, getItem, setItem} from '#/device/secureStore'
import {withLock} from '#/device/withLock'
import {Firebase} from '#/services/Firebase'
import type {SavedPlace, Visit} from './visit'

// Stores the current visit on the device, so that it is available without a connection.

const checkIn = {id: 'placeCheckInLocation', name: 'placeCheckInLocationName', time: 'placeCheckInTime'}
const lap = {id: 'placeCheckInSign', name: 'placeCheckInRouteName', time: 'placeCheckInLapStartTime'}

/** Holds the id of the user whose visit is stored. */
const ownerKey = 'placeCheckInUser'

async function move(from: string, to: string) {
  const value = await getItem(from)
  if (value === null) return
  await setItem(to, value)
  await deleteItem(from)
}

/** When another user has signed in on a shared device, sets the previous user's visit aside and restores their own. */
async function switchUser() {
  await Firebase.onAuthStateChanged()
  const [uid, owner] = [Firebase.getUserID() ?? '', await getItem(ownerKey)]
  if (uid === owner) return
  const keys = [...Object.values(checkIn), ...Object.values(lap)]
  // A visit that began before anybody signed in belongs to the user who signs in.
  if (owner) await Promise.all(keys.map(key => move(key, `${key}-${owner}`)))
  if (uid && !(await getItem(checkIn.time))) await Promise.all(keys.map(key => move(`${key}-${uid}`, key)))
  await setItem(ownerKey, uid)
}

let switching: Promise<void> = Promise.resolve()

function ensureCurrentUser() {
  switching = switching.then(switchUser).catch(() => {})
  return switching
}

async function keep(keys: typeof checkIn, kept: SavedPlace | null) {
  await ensureCurrentUser()
  const fields = ['id', 'name', 'time'] as const
  const store = (field: (typeof fields)[number]) => (kept ? setItem(keys[field], kept[field]) : deleteItem(keys[field]))
  await Promise.all(fields.map(store)).catch(() => {})
}

async function find(keys: typeof checkIn): Promise<SavedPlace | null> {
  await ensureCurrentUser()
  const [id, name, time] = await Promise.all([getItem(keys.id), getItem(keys.name), getItem(keys.time)])
  return time ? {id: id ?? '', name: name ?? '', time} : null
}

export const findCheckIn = () => find(checkIn)

export async function findVisit(): Promise<Visit> {
  const [foundCheckIn, foundLap] = await Promise.all([find(checkIn), find(lap)])
  return {checkIn: foundCheckIn, lap: foundLap}
}

export const saveVisit = (visit: Visit) => Promise.all([keep(checkIn, visit.checkIn), keep(lap, visit.lap)])

/**
 * An outbox. Each entry contains its owner's user id at the index `owner`, and is sent only while that user is signed
 * in. Entries without an id belong to the next user who signs in.
 */
function pendingList<Entry extends string[]>(key: string, owner: number) {
  const isOwn = (entry: Entry) => entry[owner] === (Firebase.getUserID() ?? '')
  const withOwner = (entry: Entry): Entry =>
    entry[owner] ? entry : Object.assign(entry, {[owner]: Firebase.getUserID() ?? ''})
  async function findAll() {
    const kept = parseStored<Entry[]>(await getItem(key).catch(() => null), Array.isArray) ?? []
    return kept.filter(Array.isArray)
  }
  let latest: Promise<Entry[]> = Promise.resolve([])
  /** Changes run one after another, so that none overwrites another. */
  function change(changed: (entries: Entry[]) => Entry[]) {
    latest = latest.then(() =>
      withLock(key, async () => {
        const entries = changed((await findAll()).map(withOwner))
        await (entries.length ? setItem(key, JSON.stringify(entries)) : deleteItem(key)).catch(() => {})
        return entries.filter(isOwn)
      }),
    )
    return latest
  }
  const find = () => change(entries => entries)
  async function sendAll(deliver: (entry: Entry) => Promise<boolean>) {
    const entries = await find()
    const areThrough = await Promise.all(entries.map(entry => deliver(entry).catch(() => false)))
    const sent = entries.filter((_, n) => areThrough[n]).map(String)
    return change(now =>
      now.filter(entry => {
        // Two climbs may be identical, so each sent one removes only one entry.
        const at = sent.indexOf(String(entry))
        return at < 0 || !sent.splice(at, 1)
      }),
    )
  }
  let sending: Promise<Entry[]> | undefined
  return {
    find,
    add: (entry: Entry) => change(entries => [...entries, entry]),
    /**
     * Sends the user's entries and resolves to those that are still pending. A second call during this one sends
     * nothing twice.
     */
    send(deliver: (entry: Entry) => Promise<boolean>) {
      sending ??= withLock(`sending ${key}`, () => sendAll(deliver)).finally(() => {
        sending = undefined
      })
      return sending
    },
  }
}

export type PendingCheckIn = [resortID: string, time: string, uid: string]

export const pendingCheckIns = pendingList<PendingCheckIn>('offlineCheckIns', 2)
/** Answers to the form for climbs. The first answer is the user id. */
export const pendingClimbs = pendingList<string[]>('offlineClimbs', 0)
