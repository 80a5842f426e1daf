import {
  createContext,
  memo,
  type ReactNode,
  type Ref,
  use,
  useCallback,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import {type ScrollViewProps, StyleSheet, View} from 'react-native'
import Animated, {
  measure,
  type SharedValue,
  scrollTo,
  useAnimatedRef,
  useAnimatedStyle,
  useFrameCallback,
  useScrollOffset,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {getTranslucentColor} from '#/core/colors'
import {keyboardDismissMode} from '#/device/dragHidesKeyboard'
import {haptics} from '#/device/haptics'
import {Glob} from '#/services/Glob'
import {autoScrollSpeed} from './autoScrollSpeed'
import {DragArea, type Step} from './DragArea'
import {moved, rowAt, shiftOf, slotsOf} from './slots'

type Item = {key: string}
type RenderItem<Listed> = (props: {item: Listed; isActive: boolean; index: number}) => ReactNode

type Props<Listed extends Item> = {
  /** For scrolling to a position. */
  list?: Ref<{scrollTo: (y: number, animated?: boolean) => void}>
  data: Listed[]
  /** Declared outside the component or memoised with useCallback: then only changed items re-render. */
  renderItem: RenderItem<Listed>
  onDragStart?: (taken: {index: number; key: string}) => void
  /** Called with all items in their new order. The caller must pass them back as `data`. */
  onDragEnd: (dropped: {data: Listed[]}) => void
  showDropIndicator?: boolean
  /** Disables dragging. */
  disabled?: boolean
  /** Rendered above and below the rows; they scroll along. */
  top?: ReactNode
  bottom?: ReactNode
  /** Other props of the `ScrollView`. `scrollEventThrottle` is set here, for dragging. */
  scroll?: Omit<ScrollViewProps, 'scrollEventThrottle'>
}

/** The dragged row: its original and current index, the range of indexes it has passed, its position and its height. */
type Drag = {key: string; from: number; to: number; first: number; last: number; top: number; height: number}

/** A context, so that a new `renderItem` re-renders the content of the rows, but not the rows themselves. */
const RenderContext = createContext<RenderItem<Item>>(() => null)

const {width} = Glob.get('dimensions')

/**
 * A column whose rows can be reordered by a long press and dragging, or with Alt and an arrow key. Imports the code for
 * gestures, so use it only in screens and editors that are loaded on demand.
 */
export function DraggableList<Listed extends Item>({list, data, renderItem, scroll, ...props}: Props<Listed>) {
  const scroller = useAnimatedRef<Animated.ScrollView>()
  const column = useAnimatedRef<View>()
  const scrolled = useScrollOffset(scroller)
  useImperativeHandle(list, () => ({scrollTo: (y, animated) => scroller.current?.scrollTo({y, animated})}), [scroller])
  const heights = useRef(new Map<string, number>()).current
  const measureRow = useCallback((key: string, height: number) => void heights.set(key, height), [heights])

  const [drag, setDrag] = useState<Drag | null>(null)
  /** State at the start of a drag, including the positions of all rows and the scroll position. */
  const start = useSharedValue({
    key: '',
    isHeld: false,
    slots: [0],
    top: 0,
    height: 0,
    scrolled: 0,
    above: 0,
    viewHeight: 0,
  })
  const finger = useSharedValue(0)
  const offset = useSharedValue(0)
  const slot = useSharedValue(0)

  const moveTo = (to: number, top: number) =>
    setDrag(now => now && {...now, to, top, first: Math.min(now.first, to), last: Math.max(now.last, to)})
  const follow = () => {
    'worklet'
    const {slots, top, isHeld, ...before} = start.value
    if (!isHeld) return
    const y = Math.min(Math.max(top + finger.value + scrolled.value - before.scrolled, 0), slots.at(-1) ?? 0)
    offset.value = y - top
    const distances = slots.map(each => Math.abs(each - y))
    const nearest = distances.indexOf(Math.min(...distances))
    if (nearest === slot.value) return
    slot.value = nearest
    scheduleOnRN(moveTo, nearest, slots[nearest] ?? 0)
  }

  const pull = useFrameCallback(({timeSincePreviousFrame}) => {
    const {top, height, viewHeight, ...before} = start.value
    const above = before.above + top + offset.value - (scrolled.value - before.scrolled)
    const speed = autoScrollSpeed(finger.value, above, viewHeight - height - above)
    if (speed === 0) return
    scrollTo(scroller, 0, scrolled.value + speed * (timeSincePreviousFrame ?? 0), false)
    follow()
  }, false)

  const heightOf = ({key}: Item) => heights.get(key) ?? 0
  const take = (y: number, above: number, viewHeight: number) => {
    const from = rowAt(y, data.map(heightOf))
    const item = data[from]
    if (!item || drag) return
    const height = heightOf(item)
    const slots = slotsOf(data.filter(other => other !== item).map(heightOf))
    const top = slots[from] ?? 0
    start.value = {key: item.key, isHeld: true, slots, top, height, scrolled: scrolled.value, above, viewHeight}
    slot.value = from
    haptics.selection()
    setDrag({key: item.key, from, to: from, first: from, last: from, top, height})
    pull.setActive(true)
    props.onDragStart?.({index: from, key: item.key})
  }
  const drop = (held: string, to: number) => {
    setDrag(null)
    // The list may have changed during the drag.
    const from = data.findIndex(({key}) => key === held)
    haptics.selection()
    props.onDragEnd({data: from < 0 ? data : moved(data, from, to)})
  }
  const letGo = () => pull.setActive(false)

  const step = (from: number, by: Step) => {
    const to = from + by.y
    if (to === from || !data[from] || !data[to]) return
    props.onDragEnd({data: moved(data, from, to)})
    return `${to + 1} of ${data.length}`
  }

  return (
    <Animated.ScrollView
      keyboardDismissMode={keyboardDismissMode}
      {...scroll}
      ref={scroller}
      style={[styles.scroller, scroll?.style]}
    >
      {props.top}
      <DragArea
        disabled={props.disabled}
        onStep={step}
        onTake={(_, y) => {
          'worklet'
          const [list, view] = [measure(column), measure(scroller)]
          if (!list || !view) return
          finger.value = 0
          offset.value = 0
          scheduleOnRN(take, y, list.pageY - view.pageY, view.height)
        }}
        onMove={(_, y) => {
          'worklet'
          finger.value = y
          follow()
        }}
        onDrop={() => {
          'worklet'
          const {key, slots, top, isHeld} = start.value
          if (!isHeld) return
          start.value = {...start.value, isHeld: false}
          scheduleOnRN(letGo)
          const to = slot.value
          offset.value = withTiming((slots[to] ?? 0) - top, {duration: 150}, () => scheduleOnRN(drop, key, to))
        }}
      >
        <View ref={column} style={styles.column}>
          <RenderContext value={renderItem as RenderItem<Item>}>
            {drag && props.showDropIndicator ? (
              <View style={[styles.indicator, {top: drag.top, height: drag.height}]} />
            ) : null}
            {data.map((item, index) => (
              <Row
                key={item.key}
                item={item}
                index={index}
                measureRow={measureRow}
                offset={item.key === drag?.key ? offset : undefined}
                shift={drag && index >= drag.first && index <= drag.last ? shiftOf(index, drag) : undefined}
              />
            ))}
          </RenderContext>
        </View>
      </DragArea>
      {props.bottom}
    </Animated.ScrollView>
  )
}

type RowProps = {
  item: Item
  index: number
  measureRow: (key: string, height: number) => void
  /** Set for the dragged row: the distance it was dragged. */
  offset?: SharedValue<number>
  /** How far the row moves to make room for the dragged one. Undefined if that never passed it. */
  shift?: number
}

const Row = memo(function Row({item, index, measureRow, offset, shift}: RowProps) {
  const held = useAnimatedStyle(() => ({
    transform: [{translateY: offset ? offset.value : 0}, {scale: offset ? 1.03 : 1}],
  }))
  return (
    <Animated.View
      onLayout={({nativeEvent}) => measureRow(item.key, nativeEvent.layout.height)}
      style={[
        {
          zIndex: offset ? 1 : 0,
          transform: [{translateY: offset ? 0 : (shift ?? 0)}],
          transitionProperty: 'transform',
          // After the drop, the new order already puts each row where it was moved to, so it must not animate.
          transitionDuration: shift === undefined ? 0 : 150,
        },
      ]}
    >
      <Animated.View style={held}>
        <Drawn item={item} isActive={offset !== undefined} index={index} />
      </Animated.View>
    </Animated.View>
  )
})

const Drawn = (row: Parameters<RenderItem<Item>>[0]) => use(RenderContext)(row)

const styles = StyleSheet.create({
  scroller: {flex: 1, width: '100%'},
  column: {width, alignSelf: 'center'},
  indicator: {
    position: 'absolute',
    left: 0.05 * width,
    width: '80%',
    borderRadius: 15,
    backgroundColor: getTranslucentColor(Glob.get('vantiloColor'), 0.1),
  },
})
