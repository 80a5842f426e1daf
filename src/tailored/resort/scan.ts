import type {SheetRow} from '#/core/googleSheets'
import type {Resort} from './resorts'

/** A sign at the lower or upper end of a route. */
export type Sign = SheetRow & {ID?: string; LocationID?: string; RouteID?: string; RouteName?: string; Side?: string}

export type Known = {isOnline: boolean; resorts: Record<string, Resort>; signs: Record<string, Sign>}

type Situation = Known & {
  /** Id of the resort where the member is checked in. `resorts` may not contain it. */
  here: string | null
  lapStart: Sign | null
}

export type Scan = {
  resort: Resort
  resortID: string
  checksIn: boolean
  lap: {begins: Sign} | {ends: Sign; gain: number | null} | null
}

const idIn = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : undefined)

function read(text: string, isOnline: boolean) {
  const isKnown = text.startsWith('{"placeID":') || (isOnline && text.startsWith('{"signID":'))
  if (!isKnown) return null
  try {
    const {placeID, signID} = JSON.parse(text)
    return {placeID: idIn(placeID), signID: isOnline ? idIn(signID) : undefined}
  } catch {
    return null
  }
}

/** Interprets a scanned code. Returns null if it is invalid. */
export function understand(text: string, {isOnline, resorts, signs, here, lapStart}: Situation): Scan | null {
  const code = read(text, isOnline)
  if (!code) return null
  const {placeID, signID} = code
  const sign = (signID && signs[signID]) || {}
  const location = sign.LocationID || here
  const resortID = placeID ?? location
  if (!resortID) return null

  const named = resorts[resortID] ?? (signID && location ? resorts[location] : undefined)
  const isNew = resortID !== here
  return {resort: named ?? {}, resortID, checksIn: isNew, lap: lapOf(sign, lapStart, isNew)}
}

function lapOf(sign: Sign, lapStart: Sign | null, isNew: boolean): Scan['lap'] {
  if (!sign.RouteID || !sign.Elevation) return null
  // Scanning the start sign again doesn't restart the lap.
  if (sign.Side === 'Start') return lapStart && !isNew ? null : {begins: sign}
  if (sign.Side !== 'Finish' || !lapStart) return null
  return {ends: sign, gain: isNew ? null : Number(sign.Elevation) - Number(lapStart.Elevation)}
}
