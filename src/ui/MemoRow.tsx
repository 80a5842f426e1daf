import {memo, type ReactElement} from 'react'

type Props<Row> = {row: Row; renderRow: (row: Row) => ReactElement | null}

const DrawnRow = <Row,>({row, renderRow}: Props<Row>) => renderRow(row)

/** Re-renders a row only if it is another object: scrolling a list renders only the rows that come into view. */
export const StaticRow = memo(DrawnRow) as typeof DrawnRow

/** Re-renders a row only if its data has changed: live data is replaced as a whole after every change. */
export const MemoRow = memo(
  DrawnRow,
  (before, now) => before.renderRow === now.renderRow && JSON.stringify(before.row) === JSON.stringify(now.row),
) as typeof DrawnRow
