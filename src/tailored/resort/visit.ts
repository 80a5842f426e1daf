import type {Resort} from './resorts'
import {type Known, type Scan, type Sign, understand} from './scan'
import {isSameSkiDay} from './skiDay'

/** A check-in or a lap as stored on the device: the id and name of its place, and when it began. */
export type SavedPlace = {id: string; name: string; time: string}

/** A member's day at the resorts: the current check-in and the current lap. */
export type Visit = {checkIn: SavedPlace | null; lap: SavedPlace | null}

export const noVisit: Visit = {checkIn: null, lap: null}

/** A check-in or a lap of another ski day ends the visit. */
export const isOver = ({checkIn, lap}: Visit, now: number) =>
  [checkIn, lap].some(kept => kept !== null && !isSameSkiDay(kept.time, now))

/** The sign at which the lap began. Until the signs are loaded, only its id and the name of its route are known. */
export function lapStartOf({lap}: Visit, signs: Record<string, Sign>): Sign | null {
  if (!lap) return null
  return Object.keys(signs).length > 0 ? (signs[lap.id] ?? null) : {ID: lap.id, RouteName: lap.name}
}

/** Interprets a scanned code, and returns the result with the updated visit. Null if the code is invalid. */
export function afterScan(visit: Visit, code: string, known: Known, time: string): (Scan & {visit: Visit}) | null {
  const scan = understand(code, {...known, here: visit.checkIn?.id ?? null, lapStart: lapStartOf(visit, known.signs)})
  if (!scan) return null
  const {resort, resortID, checksIn, lap} = scan
  const checkIn = checksIn ? keptOf(resortID, resort.Name, time) : visit.checkIn
  if (!lap) return {...scan, visit: {...visit, checkIn}}
  return {...scan, visit: {checkIn, lap: 'begins' in lap ? keptOf(lap.begins.ID, lap.begins.RouteName, time) : null}}
}

const keptOf = (id = '', name: Resort['Name'], time: string): SavedPlace => ({id, name: name || 'UNKNOWN', time})
