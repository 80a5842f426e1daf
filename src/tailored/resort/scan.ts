import type {SheetRow} from '#/core/googleSheets'
import type {Resort} from './resorts'

/** A sign at the lower or upper end of a route. */
export type Sign = SheetRow & {ID?: string; LocationID?: string; RouteID?: string; RouteName?: string; Side?: string}

export type ResortData = {isOnline: boolean; resorts: Record<string, Resort>; signs: Record<string, Sign>}

type ScanContext = ResortData & {
  /** Id of the resort where the member is checked in. `resorts` may lack it. */
  currentResortID: string | null
  lapStart: Sign | null
}

export type Scan = {
  resort: Resort
  resortID: string
  isCheckIn: boolean
  lap: {start: Sign} | {finish: Sign; gain: number | null} | null
}

const idIn = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : undefined)

/**
 * Parses a QR code. It contains the id of a resort (`placeID`), of a sign (`signID`), or both. Offline, the sign is
 * ignored, since laps can be recorded only online.
 */
function parseCode(text: string, isOnline: boolean) {
  const isOwnCode = text.startsWith('{"placeID":') || (isOnline && text.startsWith('{"signID":'))
  if (!isOwnCode) return null
  try {
    const {placeID, signID} = JSON.parse(text)
    return {placeID: idIn(placeID), signID: isOnline ? idIn(signID) : undefined}
  } catch {
    return null
  }
}

/** Interprets a scanned code. Returns null if it is invalid. */
export function interpretCode(
  text: string,
  {isOnline, resorts, signs, currentResortID, lapStart}: ScanContext,
): Scan | null {
  const code = parseCode(text, isOnline)
  if (!code) return null
  const {placeID, signID} = code
  const sign = (signID && signs[signID]) || {}
  const location = sign.LocationID || currentResortID
  const resortID = placeID ?? location
  if (!resortID) return null

  const resort = resorts[resortID] ?? (signID && location ? resorts[location] : undefined)
  const isArrival = resortID !== currentResortID
  return {resort: resort ?? {}, resortID, isCheckIn: isArrival, lap: lapOf(sign, lapStart, isArrival)}
}

function lapOf(sign: Sign, lapStart: Sign | null, isArrival: boolean): Scan['lap'] {
  if (!sign.RouteID || !sign.Elevation) return null
  // During a lap, the start signs of this resort are ignored, also those of other routes.
  if (sign.Side === 'Start') return lapStart && !isArrival ? null : {start: sign}
  if (sign.Side !== 'Finish' || !lapStart) return null
  // A lap that began at another resort ends without a result.
  return {finish: sign, gain: isArrival ? null : Number(sign.Elevation) - Number(lapStart.Elevation)}
}
