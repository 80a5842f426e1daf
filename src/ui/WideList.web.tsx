import {View} from 'react-native'
import {LongList} from './LongList'
import type {AtEdgeProps, WideListProps} from './WideList'

/**
 * A long list whose rows are wider than the screen. In browsers, one element scrolls in both directions. Its margins
 * are transparent borders, so the mouse wheel also works there.
 */
export function WideList<Row>({rowWidth, width, margin, isPaged, top, style, renderRow, ...list}: WideListProps<Row>) {
  const renderPagedRow = (row: Row) => (
    <>
      {renderRow(row)}
      {Array.from({length: Math.round(rowWidth / width)}, (_, page) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pages never change their order
        <View key={page} style={[snapPoint, {left: page * width, width}]} />
      ))}
    </>
  )
  return (
    <LongList
      {...list}
      renderRow={isPaged ? renderPagedRow : renderRow}
      scrollerStyle={[scroller, isPaged && pagedScroller, {borderLeftWidth: margin, borderRightWidth: margin}]}
      style={[{width: rowWidth}, style]}
      top={<View style={stickyHeader}>{top}</View>}
    />
  )
}

/** Repeats content at the left edge of a wide row while the beginning of the row is out of view. */
export const StickyAtLeftEdge = ({scrollThreshold, width, children}: AtEdgeProps) => (
  <View aria-hidden style={[container, {left: scrollThreshold}]}>
    <View style={[sticky, {width, marginLeft: -width}]}>{children}</View>
  </View>
)

const scroller: object = {
  overflowX: 'auto',
  containerType: 'inline-size',
  borderColor: 'transparent',
  // Prevents focused elements from being scrolled behind the sticky heading.
  scrollPaddingTop: 60,
}
const pagedScroller: object = {scrollSnapType: 'x mandatory'}
/** Every row repeats the snap points for paging, since browsers only consider those in view. */
const snapPoint: object = {position: 'absolute', top: 0, bottom: 0, pointerEvents: 'none', scrollSnapAlign: 'start'}
const sticky: object = {position: 'sticky', left: 0}
const stickyHeader: object = {...sticky, width: '100cqw'}
// `clip`, since with `hidden` the content would stick to this element instead of the list.
const container: object = {position: 'absolute', top: 0, right: 0, overflow: 'clip', pointerEvents: 'none'}
