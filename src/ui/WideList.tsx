import {useRef} from 'react'
import {Animated, View} from 'react-native'
import {useNativeDriver} from '#/device/animation'
import {type ListProps, LongList} from './LongList'

export type WideListProps<Row> = ListProps<Row> & {
  /** How wide the rows are. */
  rowWidth: number
  /** How much of them is seen at a time. */
  width: number
  /** Room at both sides. */
  margin: number
}

/** A long list whose rows are wider than the screen: they move sideways together, and what is above them stays. */
export function WideList<Row>({rowWidth, width, margin, top, ...list}: WideListProps<Row>) {
  const offset = useRef(new Animated.Value(0)).current
  return (
    <Animated.ScrollView
      horizontal
      bounces={false}
      overScrollMode="never"
      directionalLockEnabled
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={1}
      onScroll={Animated.event([{nativeEvent: {contentOffset: {x: offset}}}], {useNativeDriver})}
      style={{marginHorizontal: margin}}
    >
      <View style={{width: rowWidth}}>
        <LongList
          {...list}
          top={<Animated.View style={{width, transform: [{translateX: offset}]}}>{top}</Animated.View>}
        />
      </View>
    </Animated.ScrollView>
  )
}
