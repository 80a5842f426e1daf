import {View} from 'react-native'
import {LongList} from './LongList'
import type {WideListProps} from './WideList'

/** A browser scrolls one box both ways. Its edges take the wheel as well. */
export function WideList<Row>({rowWidth, margin, top, style, ...list}: WideListProps<Row>) {
  return (
    <LongList
      {...list}
      scrollerStyle={[scroller, {borderLeftWidth: margin, borderRightWidth: margin}]}
      style={[{width: rowWidth}, style]}
      top={<View style={fixed}>{top}</View>}
    />
  )
}

const scroller: object = {overflowX: 'auto', containerType: 'inline-size', borderColor: 'transparent'}
const fixed: object = {position: 'sticky', left: 0, width: '100cqw'}
