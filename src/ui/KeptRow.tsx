import {memo, type ReactElement} from 'react'

type Props<Row> = {row: Row; renderRow: (row: Row) => ReactElement | null}

const DrawnRow = <Row,>({row, renderRow}: Props<Row>) => renderRow(row)

/** Live data comes whole after every change: a row that still says the same isn't drawn anew. */
export const KeptRow = memo(
  DrawnRow,
  (before, now) => before.renderRow === now.renderRow && JSON.stringify(before.row) === JSON.stringify(now.row),
) as typeof DrawnRow
