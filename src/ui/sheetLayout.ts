type SheetOptions = {url?: string; fullStyle?: boolean; fullestStyleNative?: boolean}

/** All heights are fractions of the screen's height. */
type SheetLayout = {
  /** Heights at which the open sheet can rest, in ascending order. */
  stops: number[]
  opensAt: number
  /**
   * Whether the sheet closes when it is pulled down or when the user taps beside it. Otherwise it moves to its lowest
   * stop.
   */
  closesWhenPulledDown: boolean
  hasCloseButton: boolean
  /** Height of the web page, if the sheet shows one. */
  pageHeight: number
}

const small = {
  stops: [0.15, 0.35, 0.7],
  opensAt: 0.35,
  closesWhenPulledDown: false,
  hasCloseButton: true,
  pageHeight: 0,
}
const tall = {stops: [0.82], opensAt: 0.82, closesWhenPulledDown: true, hasCloseButton: false, pageHeight: 0.82}
const tallest = {stops: [0.95], opensAt: 0.95, closesWhenPulledDown: true, hasCloseButton: true, pageHeight: 0.89}

export function sheetLayout({url, fullStyle, fullestStyleNative}: SheetOptions): SheetLayout {
  if (fullestStyleNative) return tallest
  return url || fullStyle ? tall : small
}

/**
 * All heights to which the user can move a sheet: its stops, and 0 if it closes when it is pulled down. A tap beside
 * the sheet moves it to the lowest of them.
 */
export const snapPoints = ({stops, closesWhenPulledDown}: SheetLayout) => (closesWhenPulledDown ? [0, ...stops] : stops)

/** The height at which a sheet comes to rest when it is released. `speed` is in screen heights per second. */
export function nearestSnapPoint(height: number, speed: number, points: number[]) {
  'worklet'
  const aim = height + 0.25 * speed
  return points.reduce((best, point) => (Math.abs(point - aim) < Math.abs(best - aim) ? point : best))
}
