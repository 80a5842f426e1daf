import type {Resort} from './resorts'
import {type Known, type Scan, type Sign, understand} from './scan'
import {isSameSkiDay} from './skiDay'

/** What the device keeps of a place: its id and name, and since when. */
export type Kept = {id: string; name: string; time: string}

/** Somebody's day at the resorts: where they are checked in, and the lap that goes on. */
export type Visit = {checkIn: Kept | null; lap: Kept | null}

export const noVisit: Visit = {checkIn: null, lap: null}

/** A check-in or a lap of another ski day ends the visit. */
export const isOver = ({checkIn, lap}: Visit, now: number) =>
  [checkIn, lap].some(kept => kept !== null && !isSameSkiDay(kept.time, now))

/** The sign where the lap began. Until the signs are known, only its id and its route are. */
export function lapStartOf({lap}: Visit, signs: Record<string, Sign>): Sign | null {
  if (!lap) return null
  return Object.keys(signs).length > 0 ? (signs[lap.id] ?? null) : {ID: lap.id, RouteName: lap.name}
}

/** What a scanned code means, and the visit after it. Null when it means nothing. */
export function afterScan(visit: Visit, code: string, known: Known, time: string): (Scan & {visit: Visit}) | null {
  const scan = understand(code, {...known, here: visit.checkIn?.id ?? null, lapStart: lapStartOf(visit, known.signs)})
  if (!scan) return null
  const {resort, resortID, checksIn, lap} = scan
  const checkIn = checksIn ? keptOf(resortID, resort.Name, time) : visit.checkIn
  if (!lap) return {...scan, visit: {...visit, checkIn}}
  return {...scan, visit: {checkIn, lap: 'begins' in lap ? keptOf(lap.begins.ID, lap.begins.RouteName, time) : null}}
}

const keptOf = (id = '', name: Resort['Name'], time: string): Kept => ({id, name: name || 'UNKNOWN', time})
