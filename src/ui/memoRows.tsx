import {memo, type ReactElement} from 'react'

type Props<Row> = {row: Row; renderRow: (row: Row) => ReactElement | null}

const RenderedRow = <Row,>({row, renderRow}: Props<Row>) => renderRow(row)

/** Re-renders a row only if it is another object: scrolling a list renders only the rows that come into view. */
export const ShallowMemoRow = memo(RenderedRow) as typeof RenderedRow

/** Re-renders a row only if its content has changed. For live data, where each change replaces all row objects. */
export const DeepMemoRow = memo(
  RenderedRow,
  (previous, next) =>
    previous.renderRow === next.renderRow && JSON.stringify(previous.row) === JSON.stringify(next.row),
) as typeof RenderedRow
