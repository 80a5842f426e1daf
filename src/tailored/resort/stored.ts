import {recalled} from '#/core/recalled'
import {inOneWindow} from '#/device/oneWindow'
import {deleteItem, getItem, setItem} from '#/device/secureStore'
import {Firebase} from '#/services/Firebase'
import type {Kept, Visit} from './visit'

// What the device keeps of a visit, also without the internet.

const checkIn = {id: 'placeCheckInLocation', name: 'placeCheckInLocationName', time: 'placeCheckInTime'}
const lap = {id: 'placeCheckInSign', name: 'placeCheckInRouteName', time: 'placeCheckInLapStartTime'}

/** Under this key stands whose visit it is. */
const ownerKey = 'placeCheckInUser'

async function move(from: string, to: string) {
  const value = await getItem(from)
  if (value === null) return
  await setItem(to, value)
  await deleteItem(from)
}

/** On a shared device, puts aside the visit of the last person and brings back that of the next one. */
async function changeHands() {
  await Firebase.onAuthStateChanged()
  const [uid, owner] = [Firebase.getUserID() ?? '', await getItem(ownerKey)]
  if (uid === owner) return
  const keys = [...Object.values(checkIn), ...Object.values(lap)]
  // What somebody began before they signed in is theirs.
  if (owner) await Promise.all(keys.map(key => move(key, `${key}-${owner}`)))
  if (uid && !(await getItem(checkIn.time))) await Promise.all(keys.map(key => move(`${key}-${uid}`, key)))
  await setItem(ownerKey, uid)
}

let changing: Promise<void> = Promise.resolve()

function hand() {
  changing = changing.then(changeHands).catch(() => {})
  return changing
}

async function keep(keys: typeof checkIn, kept: Kept | null) {
  await hand()
  const fields = ['id', 'name', 'time'] as const
  const store = (field: (typeof fields)[number]) => (kept ? setItem(keys[field], kept[field]) : deleteItem(keys[field]))
  await Promise.all(fields.map(store)).catch(() => {})
}

async function find(keys: typeof checkIn): Promise<Kept | null> {
  await hand()
  const [id, name, time] = await Promise.all([getItem(keys.id), getItem(keys.name), getItem(keys.time)])
  return time ? {id: id ?? '', name: name ?? '', time} : null
}

export const findCheckIn = () => find(checkIn)

export async function findVisit(): Promise<Visit> {
  const [foundCheckIn, foundLap] = await Promise.all([find(checkIn), find(lap)])
  return {checkIn: foundCheckIn, lap: foundLap}
}

export const keepVisit = (visit: Visit) => Promise.all([keep(checkIn, visit.checkIn), keep(lap, visit.lap)])

/**
 * Entries that couldn't be sent yet, in order. Each holds the id of its owner at the index `owner` and waits until they
 * are signed in; one without an id belongs to whoever signs in first.
 */
function waitingList<Entry extends string[]>(key: string, owner: number) {
  const isOwn = (entry: Entry) => entry[owner] === (Firebase.getUserID() ?? '')
  const withOwner = (entry: Entry): Entry =>
    entry[owner] ? entry : Object.assign(entry, {[owner]: Firebase.getUserID() ?? ''})
  async function findAll() {
    const kept = recalled<Entry[]>(await getItem(key).catch(() => null), Array.isArray) ?? []
    return kept.filter(Array.isArray)
  }
  let latest: Promise<Entry[]> = Promise.resolve([])
  /** One change after the other, so that none undoes another. */
  function change(changed: (entries: Entry[]) => Entry[]) {
    latest = latest.then(() =>
      inOneWindow(key, async () => {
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
        // Two climbs may be equal: each sent one takes only one off the list.
        const at = sent.indexOf(String(entry))
        return at < 0 || !sent.splice(at, 1)
      }),
    )
  }
  let sending: Promise<Entry[]> | undefined
  return {
    find,
    add: (entry: Entry) => change(entries => [...entries, entry]),
    /** Sends all entries and gives those that still wait. A second call while it runs sends nothing twice. */
    send(deliver: (entry: Entry) => Promise<boolean>) {
      sending ??= inOneWindow(`sending ${key}`, () => sendAll(deliver)).finally(() => {
        sending = undefined
      })
      return sending
    },
  }
}

export type Waiting = [resortID: string, time: string, uid: string]

export const waitingCheckIns = waitingList<Waiting>('offlineCheckIns', 2)
/** The answers to the form for climbs, which begin with the climber's id. */
export const waitingClimbs = waitingList<string[]>('offlineClimbs', 0)
