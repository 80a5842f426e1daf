import {deleteItem, getItem, setItem} from '#/device/secureStore'
import type {Resort} from './resorts'
import type {Sign} from './scan'

// What the device keeps of a visit, also without the internet.

const checkIn = {id: 'placeCheckInLocation', name: 'placeCheckInLocationName', time: 'placeCheckInTime'}
const lap = {id: 'placeCheckInSign', name: 'placeCheckInRouteName', time: 'placeCheckInLapStartTime'}
const waitingKey = 'offlineCheckIns'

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

/** Check-ins that are still to be sent, each with its resort and time. */
export type Waiting = [resortID: string, time: string]

export async function findWaiting(): Promise<Waiting[]> {
  try {
    const kept: unknown = JSON.parse((await getItem(waitingKey)) || '[]')
    return Array.isArray(kept) ? kept.filter(entry => Array.isArray(entry) && entry.length === 2) : []
  } catch {
    return []
  }
}

export const keepWaiting = (entries: Waiting[]) =>
  (entries.length ? setItem(waitingKey, JSON.stringify(entries)) : deleteItem(waitingKey)).catch(() => {})
