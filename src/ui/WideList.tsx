import {createContext, type ReactNode, useContext, useRef} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import {useNativeDriver} from '#/device/animation'
import {type ListProps, LongList} from './LongList'

export type WideListProps<Row> = ListProps<Row> & {
  /** Width of the rows. */
  rowWidth: number
  /** Visible width. */
  width: number
  /** Space at both sides. */
  margin: number
  /** Makes horizontal scrolling stop at whole pages. */
  isPaged?: boolean
}

const Offset = createContext(new Animated.Value(0))

/** A long list whose rows are wider than the screen. The rows scroll horizontally together, the header stays. */
export function WideList<Row>({rowWidth, width, margin, isPaged, top, ...list}: WideListProps<Row>) {
  const offset = useRef(new Animated.Value(0)).current
  return (
    <Animated.ScrollView
      horizontal
      pagingEnabled={isPaged}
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
        <Offset value={offset}>
          <LongList
            {...list}
            top={<Animated.View style={{width, transform: [{translateX: offset}]}}>{top}</Animated.View>}
          />
        </Offset>
      </View>
    </Animated.ScrollView>
  )
}

export type AtEdgeProps = {
  /** The children are fully visible once the list is scrolled by this distance. */
  scrollThreshold: number
  width: number
  children: ReactNode
}

/** Repeats content at the left edge of a wide row once the beginning of the row is out of view. */
export function StickyAtLeftEdge({scrollThreshold, width, children}: AtEdgeProps) {
  const translateX = useContext(Offset).interpolate({
    inputRange: [scrollThreshold - width, scrollThreshold],
    outputRange: [0, width],
    extrapolateLeft: 'clamp',
  })
  return (
    <View aria-hidden style={[styles.container, {left: scrollThreshold}]}>
      <Animated.View style={{width, marginLeft: -width, transform: [{translateX}]}}>{children}</Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  container: {position: 'absolute', top: 0, right: 0, overflow: 'hidden', pointerEvents: 'none'},
})
