import {frame, windowWidth} from '#/device/frame'
import {Glob} from '#/services/Glob'

const {width: minWidth} = Glob.get('dimensions')

export const isNarrow = windowWidth < 768
/** Width of the screen with the table. In wide windows, this screen isn't limited to the width of a phone. */
const screenWidth = isNarrow ? frame.width : windowWidth
/** Width of the summary cards and of the visible part of the table. */
export const contentWidth = Math.max(0.9 * screenWidth, minWidth)
export const margin = Math.max(0, (screenWidth - contentWidth) / 2)

/** Width of the column with the checkboxes. */
const selectWidth = 50
const usualWidths = {
  account: 230,
  paymentProfile: 190,
  paymentMethod: 165,
  subscriptions: 240,
  outstanding: 125,
  overdue: 152,
}
type Column = keyof typeof usualWidths

const sumOf = (columns: Column[]) => columns.reduce((sum, column) => sum + usualWidths[column], 0)
const all = Object.keys(usualWidths) as Column[]

// If not all columns fit, the table is divided into pages of whole columns, so that no text is cut off at the edge.
const tabletPages: Column[][] = [
  ['account', 'paymentProfile', 'paymentMethod'],
  ['subscriptions', 'outstanding', 'overdue'],
]
const phonePages: Column[][] = [
  ['account'],
  ['paymentProfile', 'paymentMethod'],
  ['subscriptions'],
  ['outstanding', 'overdue'],
]
const pages = selectWidth + sumOf(all) <= contentWidth ? [all] : isNarrow ? phonePages : tabletPages
export const isPaged = pages.length > 1

/** The columns of a page share its width. */
const widths = pages.flatMap((columns, page) => {
  const share = (contentWidth - (page === 0 ? selectWidth : 0)) / sumOf(columns)
  return columns.map(column => [column, share * usualWidths[column]])
})
export const columnWidths = {select: selectWidth, ...(Object.fromEntries(widths) as typeof usualWidths)}
export const tableWidth = pages.length * contentWidth

export const red = '#FF6B6B'
