import {frame, windowWidth} from '#/device/frame'
import {Glob} from '#/services/Glob'

const {width} = Glob.get('dimensions')

/** Of the cards and of what is seen of the table. */
export const isNarrow = windowWidth < 768
const wholeWidth = isNarrow ? frame.width : windowWidth
export const contentWidth = Math.max(0.9 * wholeWidth, width)
export const margin = Math.max(0, (wholeWidth - contentWidth) / 2)

const select = 50
const usual = {
  account: 230,
  paymentProfile: 190,
  paymentMethod: 165,
  subscriptions: 240,
  outstanding: 125,
  overdue: 152,
}
type Column = keyof typeof usual

const sumOf = (columns: Column[]) => columns.reduce((sum, column) => sum + usual[column], 0)
const all = Object.keys(usual) as Column[]

/** Where not all have room, whole columns are seen at a time: no name ends at the edge. */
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

/** All of a page take their share of its room. */
const widths = pages.flatMap((columns, page) => {
  const share = (contentWidth - (page === 0 ? select : 0)) / sumOf(columns)
  return columns.map(column => [column, share * usual[column]])
})
export const columnWidths = {select, ...(Object.fromEntries(widths) as typeof usual)}
export const tableWidth = pages.length * contentWidth

export const red = '#FF6B6B'
