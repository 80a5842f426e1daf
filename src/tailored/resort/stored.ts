import {parseStored} from '#/core/parseStored'
import {deleteItem, getItem, setItem} from '#/device/secureStore'
import {withCrossTabLock} from '#/device/withCrossTabLock'
import {Firebase} from '#/services/Firebase'
import type {SavedPlace, Visit} from './visit'

// Stores a member's visit to a ski resort on the device, so that it is available without a connection: the check-in and
// the current lap, which is a climb from one sign to another. Also stores check-ins and climbs that the organisation
// hasn't received yet.

const checkInKeys = {id: 'placeCheckInLocation', name: 'placeCheckInLocationName', time: 'placeCheckInTime'}
const lapKeys = {id: 'placeCheckInSign', name: 'placeCheckInRouteName', time: 'placeCheckInLapStartTime'}

/** Storage key for the id of the user whose visit is stored. */
const ownerKey = 'placeCheckInUser'

async function move(from: string, to: string) {
  const value = await getItem(from)
  if (value === null) return
  await setItem(to, value)
  await deleteItem(from)
}

/**
 * If another user has signed in on a shared device, stores the previous user's visit under other keys and restores the
 * new user's own one.
 */
async function switchUser() {
  await Firebase.onAuthStateChanged()
  const [uid, owner] = [Firebase.getUserID() ?? '', await getItem(ownerKey)]
  if (uid === owner) return
  const keys = [...Object.values(checkInKeys), ...Object.values(lapKeys)]
  // A visit without an owner becomes the new user's: nobody was signed in then, or an earlier version stored it.
  if (owner) await Promise.all(keys.map(key => move(key, `${key}-${owner}`)))
  if (uid && !(await getItem(checkInKeys.time))) await Promise.all(keys.map(key => move(`${key}-${uid}`, key)))
  await setItem(ownerKey, uid)
}

let switching: Promise<void> = Promise.resolve()

function ensureCurrentUser() {
  switching = switching.then(switchUser).catch(() => {})
  return switching
}

async function savePlace(keys: typeof checkInKeys, place: SavedPlace | null) {
  await ensureCurrentUser()
  const fields = ['id', 'name', 'time'] as const
  const store = (field: (typeof fields)[number]) =>
    place ? setItem(keys[field], place[field]) : deleteItem(keys[field])
  await Promise.all(fields.map(store)).catch(() => {})
}

async function findPlace(keys: typeof checkInKeys): Promise<SavedPlace | null> {
  await ensureCurrentUser()
  const [id, name, time] = await Promise.all([getItem(keys.id), getItem(keys.name), getItem(keys.time)])
  return time ? {id: id ?? '', name: name ?? '', time} : null
}

export const findCheckIn = () => findPlace(checkInKeys)

export async function findVisit(): Promise<Visit> {
  const [checkIn, lap] = await Promise.all([findPlace(checkInKeys), findPlace(lapKeys)])
  return {checkIn, lap}
}

export const saveVisit = (visit: Visit) =>
  Promise.all([savePlace(checkInKeys, visit.checkIn), savePlace(lapKeys, visit.lap)])

/**
 * An outbox on the device. Each entry contains the id of its user, at the index `ownerIndex`, and is sent only while
 * that user is signed in. Entries without a user id belong to the next user who signs in.
 */
function pendingList<Entry extends string[]>(key: string, ownerIndex: number) {
  const isOwn = (entry: Entry) => entry[ownerIndex] === (Firebase.getUserID() ?? '')
  const withOwner = (entry: Entry): Entry =>
    entry[ownerIndex] ? entry : Object.assign(entry, {[ownerIndex]: Firebase.getUserID() ?? ''})
  async function findAll() {
    const stored = parseStored<Entry[]>(await getItem(key).catch(() => null), Array.isArray) ?? []
    return stored.filter(Array.isArray)
  }
  let lastChange: Promise<Entry[]> = Promise.resolve([])
  /** Changes run one after another, so that none overwrites another. */
  function change(update: (entries: Entry[]) => Entry[]) {
    lastChange = lastChange.then(() =>
      withCrossTabLock(key, async () => {
        const entries = update((await findAll()).map(withOwner))
        await (entries.length ? setItem(key, JSON.stringify(entries)) : deleteItem(key)).catch(() => {})
        return entries.filter(isOwn)
      }),
    )
    return lastChange
  }
  /** The user's entries. Also writes, since entries without a user become this user's. */
  const find = () => change(entries => entries)
  async function sendAll(deliver: (entry: Entry) => Promise<boolean>) {
    const entries = await find()
    const results = await Promise.all(entries.map(entry => deliver(entry).catch(() => false)))
    const sentEntries = entries.filter((_, n) => results[n]).map(String)
    return change(current =>
      current.filter(entry => {
        // Several entries may be identical. For each that was sent, only one is removed.
        const index = sentEntries.indexOf(String(entry))
        return index < 0 || !sentEntries.splice(index, 1)
      }),
    )
  }
  let sending: Promise<Entry[]> | undefined
  return {
    find,
    add: (entry: Entry) => change(entries => [...entries, entry]),
    /**
     * Sends the user's entries and resolves to those that are still pending. Calls while entries are being sent wait
     * for the same result, so that nothing is sent twice.
     */
    send(deliver: (entry: Entry) => Promise<boolean>) {
      sending ??= withCrossTabLock(`sending ${key}`, () => sendAll(deliver)).finally(() => {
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
