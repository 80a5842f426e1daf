import {memo, type ReactElement} from 'react'

type Props<Row> = {row: Row; renderRow: (row: Row) => ReactElement | null}

const DrawnRow = <Row,>({row, renderRow}: Props<Row>) => renderRow(row)

/** Redraws a row only when it is another one: a list that moves on draws no more than what comes into view. */
export const SameRow = memo(DrawnRow) as typeof DrawnRow

/** Redraws a row only when its data has changed: live data arrives whole after every change. */
export const KeptRow = memo(
  DrawnRow,
  (before, now) => before.renderRow === now.renderRow && JSON.stringify(before.row) === JSON.stringify(now.row),
) as typeof DrawnRow
