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
import {moved} from '#/ui/slots'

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

/** Two columns of tiles that can be reordered by dragging. */
export function SortableGrid({ids, renderTile, onDrop, width, viewHeight, rowHeight, backdrop}: Props) {
  const cellWidth = width / 2
  const height = Math.ceil(ids.length / 2) * rowHeight

  const scroller = useAnimatedRef<Animated.ScrollView>()
  const scrolled = useScrollOffset(scroller)
  const order = useSharedValue(ids)
  /** The position of the dragged tile and the scroll offset at the start of the drag. */
  const taken = useSharedValue({id: '', x: 0, y: 0, scrolled: 0})
  const finger = useSharedValue<Point>({x: 0, y: 0})
  const heldAt = useSharedValue<Point>({x: 0, y: 0})
  const [held, setHeld] = useState<string>()

  const names = ids.join('/')
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new list with the same ids changes nothing.
  useEffect(() => {
    order.value = ids
  }, [names])

  // Memoised, so that no tile is rendered again when a drag starts or ends.
  const tiles = useMemo(() => ids.map(id => ({id, tile: renderTile(id)})), [ids, renderTile])

  const follow = () => {
    'worklet'
    const {id, ...start} = taken.value
    const x = Math.min(Math.max(start.x + finger.value.x, 0), width - cellWidth)
    const y = Math.min(Math.max(start.y + finger.value.y + scrolled.value - start.scrolled, 0), height - rowHeight)
    heldAt.value = {x, y}
    const slot = 2 * Math.round(y / rowHeight) + Math.round(x / cellWidth)
    if (order.value[slot] === id) return
    const others = order.value.filter(other => other !== id)
    order.value = [...others.slice(0, slot), id, ...others.slice(slot)]
  }

  const pull = useFrameCallback(({timeSincePreviousFrame}) => {
    const above = heldAt.value.y - scrolled.value
    const speed = autoScrollSpeed(finger.value.y, above, viewHeight - rowHeight - above)
    if (speed === 0) return
    scrollTo(scroller, 0, scrolled.value + speed * (timeSincePreviousFrame ?? 0), false)
    follow()
  }, false)

  const take = (id: string) => {
    haptics.selection()
    setHeld(id)
    pull.setActive(true)
  }
  const drop = (arranged: string[]) => {
    haptics.selection()
    pull.setActive(false)
    setHeld(undefined)
    onDrop(arranged)
  }

  const step = (from: number, by: Step) => {
    const to = from + by.x + 2 * by.y
    if (!ids[from] || !ids[to]) return
    onDrop(moved(ids, from, to))
    return `${to + 1} of ${ids.length}`
  }

  return (
    <Animated.ScrollView
      ref={scroller}
      scrollEnabled={!held}
      showsVerticalScrollIndicator={false}
      style={{width, height: viewHeight}}
      contentContainerStyle={{paddingBottom: 100}}
    >
      {backdrop}
      <DragArea
        onStep={step}
        onTake={(x, y) => {
          'worklet'
          const slot = 2 * Math.floor(y / rowHeight) + Math.floor(x / cellWidth)
          const id = order.value[slot] ?? ''
          const place = {x: (slot % 2) * cellWidth, y: Math.floor(slot / 2) * rowHeight}
          taken.value = {id, ...place, scrolled: scrolled.value}
          finger.value = {x: 0, y: 0}
          heldAt.value = place
          if (id) scheduleOnRN(take, id)
        }}
        onMove={(x, y) => {
          'worklet'
          finger.value = {x, y}
          if (taken.value.id) follow()
        }}
        onDrop={() => {
          'worklet'
          if (taken.value.id) scheduleOnRN(drop, order.value)
        }}
      >
        <View style={{width, height}}>
          {tiles.map(({id, tile}) => (
            <Cell
              key={id}
              id={id}
              order={order}
              heldAt={id === held ? heldAt : undefined}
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
  heldAt?: SharedValue<Point>
  width: number
  height: number
  children: ReactNode
}

/** Follows the finger while it is dragged. Otherwise it moves to its position in the order. */
function Cell({id, order, heldAt, width, height, children}: CellProps) {
  const slot = useDerivedValue(() => order.value.indexOf(id))
  const motion = useAnimatedStyle(() => {
    if (heldAt) return {zIndex: 1, transform: [{translateX: heldAt.value.x}, {translateY: heldAt.value.y}]}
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
          {transform: [{scale: heldAt ? 1.2 : 1}], transitionProperty: 'transform', transitionDuration: 150},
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
