type Asked = {url?: string; fullStyle?: boolean; fullestStyleNative?: boolean}

/** All heights are shares of the screen's height. */
type SheetForm = {
  /** Where it can rest, the lowest first. */
  stops: number[]
  opensAt: number
  /** Pulled down or left by a tap beside it, it closes instead of resting at its lowest stop. */
  closesByItself: boolean
  hasCloseButton: boolean
  pageHeight: number
}

const small = {stops: [0.15, 0.35, 0.7], opensAt: 0.35, closesByItself: false, hasCloseButton: true, pageHeight: 0}
const tall = {stops: [0.82], opensAt: 0.82, closesByItself: true, hasCloseButton: false, pageHeight: 0.82}
const tallest = {stops: [0.95], opensAt: 0.95, closesByItself: true, hasCloseButton: true, pageHeight: 0.89}

export function sheetForm({url, fullStyle, fullestStyleNative}: Asked): SheetForm {
  if (fullestStyleNative) return tallest
  return url || fullStyle ? tall : small
}

/** The places between which a sheet moves; the first is where a tap beside it sends it. */
export const restingPlaces = ({stops, closesByItself}: SheetForm) => (closesByItself ? [0, ...stops] : stops)

/** Where a sheet comes to rest when it is let go: speed, in screens a second, carries it on. */
export function nearestPlace(height: number, speed: number, places: number[]) {
  'worklet'
  const aim = height + 0.25 * speed
  return places.reduce((best, place) => (Math.abs(place - aim) < Math.abs(best - aim) ? place : best))
}
