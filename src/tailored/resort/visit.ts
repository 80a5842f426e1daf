import type {Resort} from './resorts'
import {interpretCode, type ResortData, type Scan, type Sign} from './scan'
import {isSameSkiDay} from './skiDay'

/**
 * What the device stores when the member scans a code, with the time of the scan:
 * - for a check-in, the id and name of the resort;
 * - for a lap, the id of the sign where it began, and the name of the route.
 */
export type SavedPlace = {id: string; name: string; time: string}

/**
 * A member's current check-in at a ski resort, and their current lap. A lap is a climb from the sign at the bottom of a
 * route to the sign at its top.
 */
export type Visit = {checkIn: SavedPlace | null; lap: SavedPlace | null}

export const noVisit: Visit = {checkIn: null, lap: null}

/** Whether the visit has ended, because its check-in or its lap is from another ski day. */
export const isOver = ({checkIn, lap}: Visit, now: number) =>
  [checkIn, lap].some(place => place !== null && !isSameSkiDay(place.time, now))

/**
 * The sign at which the lap began. Until the signs are loaded, the result has only its id and the name of its route.
 */
export function lapStartOf({lap}: Visit, signs: Record<string, Sign>): Sign | null {
  if (!lap) return null
  return Object.keys(signs).length > 0 ? (signs[lap.id] ?? null) : {ID: lap.id, RouteName: lap.name}
}

/** Interprets a scanned code. Returns the result with the updated visit, or null if the code is invalid. */
export function applyScan(visit: Visit, code: string, data: ResortData, time: string): (Scan & {visit: Visit}) | null {
  const scan = interpretCode(code, {
    ...data,
    currentResortID: visit.checkIn?.id ?? null,
    lapStart: lapStartOf(visit, data.signs),
  })
  if (!scan) return null
  const {resort, resortID, isCheckIn, lap} = scan
  const checkIn = isCheckIn ? savedPlaceOf(resortID, resort.Name, time) : visit.checkIn
  if (!lap) return {...scan, visit: {...visit, checkIn}}
  return {...scan, visit: {checkIn, lap: 'start' in lap ? savedPlaceOf(lap.start.ID, lap.start.RouteName, time) : null}}
}

const savedPlaceOf = (id = '', name: Resort['Name'], time: string): SavedPlace => ({id, name: name || 'UNKNOWN', time})
