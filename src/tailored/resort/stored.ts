import {deleteItem, getItem, setItem} from '#/device/secureStore'
import type {Resort} from './resorts'
import type {Sign} from './scan'

// What the device keeps of a visit, also without the internet.

const checkIn = {id: 'placeCheckInLocation', name: 'placeCheckInLocationName', time: 'placeCheckInTime'}
const lap = {id: 'placeCheckInSign', name: 'placeCheckInRouteName', time: 'placeCheckInLapStartTime'}

const keep = (keys: typeof checkIn, id = '', name = 'UNKNOWN', time = '') =>
  Promise.all([setItem(keys.id, id), setItem(keys.name, name), setItem(keys.time, time)]).catch(() => {})
const forget = (keys: typeof checkIn) => Promise.all(Object.values(keys).map(key => deleteItem(key))).catch(() => {})

async function find(keys: typeof checkIn) {
  const [id, name, time] = await Promise.all([getItem(keys.id), getItem(keys.name), getItem(keys.time)])
  return time ? {id: id ?? '', name, time} : null
}

export const findCheckIn = () => find(checkIn)
export const keepCheckIn = (id: string, {Name}: Resort, time: string) => keep(checkIn, id, Name || undefined, time)

export const findLap = () => find(lap)
export const keepLap = ({ID, RouteName}: Sign, time: string) => keep(lap, ID, RouteName || undefined, time)
export const forgetLap = () => forget(lap)

export const forgetVisit = () => Promise.all([forget(checkIn), forget(lap)])

/** What couldn't be sent yet, in its order. */
function waitingList<Entry extends string[]>(key: string) {
  async function find(): Promise<Entry[]> {
    try {
      const kept: unknown = JSON.parse((await getItem(key)) || '[]')
      return Array.isArray(kept) ? kept.filter((entry): entry is Entry => Array.isArray(entry)) : []
    } catch {
      return []
    }
  }
  let latest: Promise<Entry[]> = Promise.resolve([])
  /** One change after the other, so that none undoes another. */
  function change(changed: (entries: Entry[]) => Entry[]) {
    latest = latest.then(async () => {
      const entries = changed(await find())
      await (entries.length ? setItem(key, JSON.stringify(entries)) : deleteItem(key)).catch(() => {})
      return entries
    })
    return latest
  }
  async function sendAll(deliver: (entry: Entry) => Promise<boolean>) {
    const entries = await find()
    const areThrough = await Promise.all(entries.map(entry => deliver(entry).catch(() => false)))
    return change(now => now.filter((_, n) => !areThrough[n]))
  }
  let sending: Promise<Entry[]> | undefined
  return {
    find,
    add: (entry: Entry) => change(entries => [...entries, entry]),
    /**
     * Gives what isn't through and waits on, with what has joined it meanwhile. Whoever comes back while it is under way
     * sends nothing twice.
     */
    send(deliver: (entry: Entry) => Promise<boolean>) {
      sending ??= sendAll(deliver).finally(() => {
        sending = undefined
      })
      return sending
    },
  }
}

export type Waiting = [resortID: string, time: string]

export const waitingCheckIns = waitingList<Waiting>('offlineCheckIns')
/** The answers to the form for climbs. */
export const waitingClimbs = waitingList<string[]>('offlineClimbs')
