import {frame, windowWidth} from '#/device/frame'
import {Glob} from '#/services/Glob'

const {width} = Glob.get('dimensions')

export const isNarrow = windowWidth < 768
const wholeWidth = isNarrow ? frame.width : windowWidth
/** Width of the summary cards and of the visible part of the table. */
export const contentWidth = Math.max(0.9 * wholeWidth, width)
export const margin = Math.max(0, (wholeWidth - contentWidth) / 2)

const select = 50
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

/** If not all columns fit, only whole columns are visible at a time, so that no text is cut off at the edge. */
const onTablets: Column[][] = [
  ['account', 'paymentProfile', 'paymentMethod'],
  ['subscriptions', 'outstanding', 'overdue'],
]
const onPhones: Column[][] = [
  ['account'],
  ['paymentProfile', 'paymentMethod'],
  ['subscriptions'],
  ['outstanding', 'overdue'],
]
const pages = select + sumOf(all) <= contentWidth ? [all] : isNarrow ? onPhones : onTablets
export const isPaged = pages.length > 1

/** The columns of a page share its width. */
const widths = pages.flatMap((columns, page) => {
  const share = (contentWidth - (page === 0 ? select : 0)) / sumOf(columns)
  return columns.map(column => [column, share * usualWidths[column]])
})
export const columnWidths = {select, ...(Object.fromEntries(widths) as typeof usualWidths)}
export const tableWidth = pages.length * contentWidth

export const red = '#FF6B6B'
