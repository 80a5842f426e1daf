import {frame, windowWidth} from '#/device/frame'
import {Glob} from '#/services/Glob'

const {width} = Glob.get('dimensions')

/** Of the cards and of what is seen of the table. */
export const isNarrow = windowWidth < 768
const wholeWidth = isNarrow ? frame.width : windowWidth
export const contentWidth = Math.max(0.9 * wholeWidth, width)
export const margin = Math.max(0, (wholeWidth - contentWidth) / 2)

const usual = {
  select: 50,
  account: 230,
  paymentProfile: 190,
  paymentMethod: 165,
  subscriptions: 240,
  outstanding: 125,
  overdue: 152,
}
const sumOf = (widths: typeof usual) => Object.values(widths).reduce((sum, each) => sum + each, 0)

/** A phone shows whole columns at a time, one or two: no name ends at its edge. */
const paged = {
  select: usual.select,
  account: contentWidth - usual.select,
  paymentProfile: 0.55 * contentWidth,
  paymentMethod: 0.45 * contentWidth,
  subscriptions: contentWidth,
  outstanding: 0.5 * contentWidth,
  overdue: 0.5 * contentWidth,
}

/** Where there is more room than they need, all of them take their share. */
const share = Math.max(1, contentWidth / sumOf(usual))
const stretched = Object.fromEntries(
  Object.entries(usual).map(([column, width]) => [column, share * width]),
) as typeof usual

export const columnWidths = isNarrow ? paged : stretched
export const tableWidth = isNarrow ? sumOf(paged) : Math.max(contentWidth, sumOf(usual))

export const red = '#FF6B6B'
