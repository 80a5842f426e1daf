import {frame, windowWidth} from '#/device/frame'
import {Glob} from '#/services/Glob'

const {width} = Glob.get('dimensions')

/** Of the cards and of what is seen of the table. */
export const isNarrow = windowWidth < 768
const wholeWidth = isNarrow ? frame.width : windowWidth
export const contentWidth = Math.max(0.9 * wholeWidth, width)
export const margin = Math.max(0, (wholeWidth - contentWidth) / 2)

export const columnWidths = {
  select: 60,
  account: 280,
  paymentProfile: 200,
  paymentMethod: 165,
  subscriptions: 300,
  outstanding: 135,
  overdue: 155,
}
export const tableWidth = Math.max(
  contentWidth,
  Object.values(columnWidths).reduce((sum, each) => sum + each, 0),
)

export const red = '#FF6B6B'
