import {type ReactNode, useEffect, useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import Animated, {
  type SharedValue,
  scrollTo,
  useAnimatedRef,
  useAnimatedStyle,
  useDerivedValue,
  useFrameCallback,
  useScrollOffset,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {haptics} from '#/device/haptics'
import {autoScrollSpeed} from '#/ui/autoScrollSpeed'
import {DragArea, type Step} from '#/ui/DragArea'
import {moveItem} from '#/ui/slots'

type Props = {
  /** One tile is rendered for each id, in this order. */
  ids: string[]
  renderTile: (id: string) => ReactNode
  onDrop: (ids: string[]) => void
  width: number
  viewHeight: number
  rowHeight: number
  /** Rendered behind the tiles. */
  backdrop?: ReactNode
}

type Point = {x: number; y: number}

/**
 * Two columns of tiles that can be reordered by dragging. Functions with the directive 'worklet' run on the UI thread,
 * so that dragging stays smooth while JavaScript is busy.
 */
export function SortableGrid({ids, renderTile, onDrop, width, viewHeight, rowHeight, backdrop}: Props) {
  const cellWidth = width / 2
  const height = Math.ceil(ids.length / 2) * rowHeight

  const scroller = useAnimatedRef<Animated.ScrollView>()
  const scrollOffset = useScrollOffset(scroller)
  const order = useSharedValue(ids)
  /** The dragged tile, with its position and the scroll offset at the start of the drag. */
  const dragStart = useSharedValue({id: '', x: 0, y: 0, scrollOffset: 0})
  const fingerOffset = useSharedValue<Point>({x: 0, y: 0})
  const draggedPosition = useSharedValue<Point>({x: 0, y: 0})
  const [draggedID, setDraggedID] = useState<string>()

  const joinedIDs = ids.join('/')
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new list with the same ids changes nothing.
  useEffect(() => {
    order.value = ids
  }, [joinedIDs])

  // Memoised, so that no tile is rendered again when a drag starts.
  const tiles = useMemo(() => ids.map(id => ({id, tile: renderTile(id)})), [ids, renderTile])

  /** Moves the dragged tile to the finger, and reorders the others around it. */
  const moveTile = () => {
    'worklet'
    const {id, ...start} = dragStart.value
    const x = Math.min(Math.max(start.x + fingerOffset.value.x, 0), width - cellWidth)
    const y = Math.min(
      Math.max(start.y + fingerOffset.value.y + scrollOffset.value - start.scrollOffset, 0),
      height - rowHeight,
    )
    draggedPosition.value = {x, y}
    const slot = 2 * Math.round(y / rowHeight) + Math.round(x / cellWidth)
    if (order.value[slot] === id) return
    const others = order.value.filter(other => other !== id)
    order.value = [...others.slice(0, slot), id, ...others.slice(slot)]
  }

  const autoScroll = useFrameCallback(({timeSincePreviousFrame}) => {
    const spaceAbove = draggedPosition.value.y - scrollOffset.value
    const speed = autoScrollSpeed(fingerOffset.value.y, spaceAbove, viewHeight - rowHeight - spaceAbove)
    if (speed === 0) return
    scrollTo(scroller, 0, scrollOffset.value + speed * (timeSincePreviousFrame ?? 0), false)
    moveTile()
  }, false)

  const startDrag = (id: string) => {
    haptics.selection()
    setDraggedID(id)
    autoScroll.setActive(true)
  }
  const endDrag = (newOrder: string[]) => {
    haptics.selection()
    autoScroll.setActive(false)
    setDraggedID(undefined)
    onDrop(newOrder)
  }

  const moveByKeyboard = (from: number, by: Step) => {
    const to = from + by.x + 2 * by.y
    if (!ids[from] || !ids[to]) return
    onDrop(moveItem(ids, from, to))
    // Screen readers announce this.
    return `${to + 1} of ${ids.length}`
  }

  return (
    <Animated.ScrollView
      ref={scroller}
      scrollEnabled={!draggedID}
      showsVerticalScrollIndicator={false}
      style={{width, height: viewHeight}}
      contentContainerStyle={{paddingBottom: 100}}
    >
      {backdrop}
      <DragArea
        onStep={moveByKeyboard}
        onTake={(x, y) => {
          'worklet'
          const slot = 2 * Math.floor(y / rowHeight) + Math.floor(x / cellWidth)
          const id = order.value[slot] ?? ''
          const position = {x: (slot % 2) * cellWidth, y: Math.floor(slot / 2) * rowHeight}
          dragStart.value = {id, ...position, scrollOffset: scrollOffset.value}
          fingerOffset.value = {x: 0, y: 0}
          draggedPosition.value = position
          if (id) scheduleOnRN(startDrag, id)
        }}
        onMove={(x, y) => {
          'worklet'
          fingerOffset.value = {x, y}
          if (dragStart.value.id) moveTile()
        }}
        onDrop={() => {
          'worklet'
          if (dragStart.value.id) scheduleOnRN(endDrag, order.value)
        }}
      >
        <View style={{width, height}}>
          {tiles.map(({id, tile}) => (
            <Cell
              key={id}
              id={id}
              order={order}
              draggedPosition={id === draggedID ? draggedPosition : undefined}
              width={cellWidth}
              height={rowHeight}
            >
              {tile}
            </Cell>
          ))}
        </View>
      </DragArea>
    </Animated.ScrollView>
  )
}

type CellProps = {
  id: string
  order: SharedValue<string[]>
  draggedPosition?: SharedValue<Point>
  width: number
  height: number
  children: ReactNode
}

/** A tile. While it is dragged, it follows the finger. Otherwise it moves to its position in the order. */
function Cell({id, order, draggedPosition, width, height, children}: CellProps) {
  const slot = useDerivedValue(() => order.value.indexOf(id))
  const motion = useAnimatedStyle(() => {
    if (draggedPosition)
      return {zIndex: 1, transform: [{translateX: draggedPosition.value.x}, {translateY: draggedPosition.value.y}]}
    const [column, row] = [slot.value % 2, Math.floor(slot.value / 2)]
    return {
      zIndex: 0,
      transform: [{translateX: withTiming(column * width)}, {translateY: withTiming(row * height)}],
    }
  })

  return (
    <Animated.View style={[styles.cell, {width, height}, motion]}>
      <Animated.View
        style={[
          styles.tile,
          {transform: [{scale: draggedPosition ? 1.2 : 1}], transitionProperty: 'transform', transitionDuration: 150},
        ]}
      >
        {children}
      </Animated.View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  cell: {position: 'absolute'},
  tile: {flex: 1, alignItems: 'center'},
})
