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
import {haptics} from '#/device/haptics'
import {keyboardDismissMode} from '#/device/keyboardDismissMode'
import {Glob} from '#/services/Glob'
import {autoScrollSpeed} from './autoScrollSpeed'
import {DragArea, type Step} from './DragArea'
import {moveItem, rowAt, shiftOf, slotsOf} from './slots'

type Item = {key: string}
type RenderItem<ListItem> = (props: {item: ListItem; isActive: boolean; index: number}) => ReactNode

type Props<ListItem extends Item> = {
  /** For scrolling to a position. */
  list?: Ref<{scrollTo: (y: number, animated?: boolean) => void}>
  data: ListItem[]
  /** Declared outside the component or memoised with useCallback: then only changed items re-render. */
  renderItem: RenderItem<ListItem>
  onDragStart?: (dragged: {index: number; key: string}) => void
  /** Called with all items in their new order. The caller must pass them back as `data`. */
  onDragEnd: (dropped: {data: ListItem[]}) => void
  showDropIndicator?: boolean
  /** Disables dragging. */
  disabled?: boolean
  /** Rendered above and below the rows; they scroll along. */
  top?: ReactNode
  bottom?: ReactNode
  /**
   * Other props of the `ScrollView`. `scrollEventThrottle` must stay unset: then Reanimated reports every scroll event,
   * which dragging needs.
   */
  scroll?: Omit<ScrollViewProps, 'scrollEventThrottle'>
}

/**
 * The dragged row:
 * - `from`: its original index
 * - `to`, `top`: the index and the position that it gets if it is dropped now
 * - `first`, `last`: the range of indexes that it has passed
 */
type Drag = {key: string; from: number; to: number; first: number; last: number; top: number; height: number}

/** A context, so that a new `renderItem` re-renders the content of the rows, but not the rows themselves. */
const RenderContext = createContext<RenderItem<Item>>(() => null)

const {width} = Glob.get('dimensions')

/**
 * A column whose rows can be reordered by a long press and dragging, or with Alt and an arrow key. Imports the code for
 * gestures, so use it only in screens and editors that are loaded on demand.
 */
export function DraggableList<ListItem extends Item>({list, data, renderItem, scroll, ...props}: Props<ListItem>) {
  const scroller = useAnimatedRef<Animated.ScrollView>()
  const column = useAnimatedRef<View>()
  const scrollOffset = useScrollOffset(scroller)
  useImperativeHandle(list, () => ({scrollTo: (y, animated) => scroller.current?.scrollTo({y, animated})}), [scroller])
  const heights = useRef(new Map<string, number>()).current
  const measureRow = useCallback((key: string, height: number) => void heights.set(key, height), [heights])

  const [drag, setDrag] = useState<Drag | null>(null)
  /**
   * State at the start of a drag:
   * - `slots`: all positions that the dragged row can take
   * - `top`, `height`: position and height of the dragged row
   * - `listTop`: position of the rows within the visible area, whose height is `viewHeight`
   */
  const dragStart = useSharedValue({
    key: '',
    isHeld: false,
    slots: [0],
    top: 0,
    height: 0,
    scrollOffset: 0,
    listTop: 0,
    viewHeight: 0,
  })
  /** On phones, `startDrag` runs a moment after `onTake`. The finger may have been lifted by then. */
  const isTouched = useSharedValue(false)
  const fingerDistance = useSharedValue(0)
  const offset = useSharedValue(0)
  const currentSlot = useSharedValue(0)

  const moveTo = (to: number, top: number) =>
    setDrag(
      previous =>
        previous && {...previous, to, top, first: Math.min(previous.first, to), last: Math.max(previous.last, to)},
    )
  const moveDraggedRow = () => {
    'worklet'
    const {slots, top, isHeld, ...atStart} = dragStart.value
    if (!isHeld) return
    const y = Math.min(
      Math.max(top + fingerDistance.value + scrollOffset.value - atStart.scrollOffset, 0),
      slots.at(-1) ?? 0,
    )
    offset.value = y - top
    const distances = slots.map(slotTop => Math.abs(slotTop - y))
    const nearest = distances.indexOf(Math.min(...distances))
    if (nearest === currentSlot.value) return
    currentSlot.value = nearest
    scheduleOnRN(moveTo, nearest, slots[nearest] ?? 0)
  }

  const autoScroll = useFrameCallback(({timeSincePreviousFrame}) => {
    const {top, height, viewHeight, ...atStart} = dragStart.value
    const rowTop = atStart.listTop + top + offset.value - (scrollOffset.value - atStart.scrollOffset)
    const speed = autoScrollSpeed(fingerDistance.value, rowTop, viewHeight - height - rowTop)
    if (speed === 0) return
    scrollTo(scroller, 0, scrollOffset.value + speed * (timeSincePreviousFrame ?? 0), false)
    moveDraggedRow()
  }, false)

  const heightOf = ({key}: Item) => heights.get(key) ?? 0
  const startDrag = (y: number, listTop: number, viewHeight: number) => {
    const from = rowAt(y, data.map(heightOf))
    const item = data[from]
    if (!item || drag || !isTouched.value) return
    const height = heightOf(item)
    const slots = slotsOf(data.filter(other => other !== item).map(heightOf))
    const top = slots[from] ?? 0
    dragStart.value = {
      key: item.key,
      isHeld: true,
      slots,
      top,
      height,
      scrollOffset: scrollOffset.value,
      listTop,
      viewHeight,
    }
    currentSlot.value = from
    haptics.selection()
    setDrag({key: item.key, from, to: from, first: from, last: from, top, height})
    autoScroll.setActive(true)
    props.onDragStart?.({index: from, key: item.key})
  }
  const finishDrag = (draggedKey: string, to: number) => {
    setDrag(null)
    // The list may have changed during the drag.
    const from = data.findIndex(({key}) => key === draggedKey)
    haptics.selection()
    props.onDragEnd({data: from < 0 ? data : moveItem(data, from, to)})
  }
  const stopAutoScroll = () => autoScroll.setActive(false)

  /** Moves a row by keyboard. Returns its new position as a text for screen readers, if it has moved. */
  const step = (from: number, by: Step) => {
    const to = from + by.y
    if (to === from || !data[from] || !data[to]) return
    props.onDragEnd({data: moveItem(data, from, to)})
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
          isTouched.value = true
          fingerDistance.value = 0
          offset.value = 0
          scheduleOnRN(startDrag, y, list.pageY - view.pageY, view.height)
        }}
        onMove={(_, y) => {
          'worklet'
          fingerDistance.value = y
          moveDraggedRow()
        }}
        onDrop={() => {
          'worklet'
          isTouched.value = false
          const {key, slots, top, isHeld} = dragStart.value
          if (!isHeld) return
          dragStart.value = {...dragStart.value, isHeld: false}
          scheduleOnRN(stopAutoScroll)
          const to = currentSlot.value
          offset.value = withTiming((slots[to] ?? 0) - top, {duration: 150}, () => scheduleOnRN(finishDrag, key, to))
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
  /** How far the row moves to make room for the dragged one. Undefined if the dragged row hasn't passed this one. */
  shift?: number
}

const Row = memo(function Row({item, index, measureRow, offset, shift}: RowProps) {
  const draggedStyle = useAnimatedStyle(() => ({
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
      <Animated.View style={draggedStyle}>
        <RowContent item={item} isActive={offset !== undefined} index={index} />
      </Animated.View>
    </Animated.View>
  )
})

const RowContent = (row: Parameters<RenderItem<Item>>[0]) => use(RenderContext)(row)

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
