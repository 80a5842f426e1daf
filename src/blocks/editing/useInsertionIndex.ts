import {type RefObject, useEffect, useRef, useState} from 'react'
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native'
import type {ListedBlock} from '#/core/blocks'
import {haptics} from '#/device/haptics'
import {Glob} from '#/services/Glob'
import {insertionIndex} from './insertionIndex'

/** New blocks are inserted at this distance from the top of the list. */
export const aim = 0.4 * Glob.get('dimensions').height

/**
 * Finds the position at which a new block is inserted. While the user selects one, the position follows the scrolling.
 * @param scrolled receives the scroll offset.
 */
export function useInsertionIndex(blocks: ListedBlock[], isPicking: boolean, scrolled: RefObject<number>) {
  /** The new block is inserted below the one at this index. */
  const [insertAfter, setInsertAfter] = useState(0)
  const [isScrolling, setIsScrolling] = useState(false)
  const heights = useRef(new Map<string, number>()).current
  const scroll = useRef({takenAt: 0, rest: undefined as ReturnType<typeof setTimeout> | undefined}).current

  const find = () => {
    const next = insertionIndex(
      blocks.map(({key}) => heights.get(key)),
      scrolled.current + aim,
    )
    if (next !== insertAfter) haptics.selection()
    setInsertAfter(next)
  }
  const follow = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    const {y} = nativeEvent.contentOffset
    // The offset is known already, as after a programmatic scroll.
    if (Math.abs(y - scrolled.current) < 1) return
    scrolled.current = y
    clearTimeout(scroll.rest)
    if (!isPicking) return
    setIsScrolling(true)
    scroll.rest = setTimeout(() => {
      setIsScrolling(false)
      find()
    }, 150)
    // Throttled to once a second during a scroll, since the gap for the new block moves the other blocks.
    if (Date.now() - scroll.takenAt < 1000) return
    scroll.takenAt = Date.now()
    find()
  }
  useEffect(() => () => clearTimeout(scroll.rest), [scroll])
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change of the list moves the position.
  useEffect(() => {
    if (isPicking) find()
  }, [blocks])

  return {insertAfter, setInsertAfter, find, follow, heights, isScrolling: isPicking && isScrolling}
}
