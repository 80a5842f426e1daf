import {type RefObject, useEffect, useRef, useState} from 'react'
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native'
import type {ListedBlock} from '#/core/blocks'
import {haptics} from '#/device/haptics'
import {Glob} from '#/services/Glob'
import {indexToInsertAfter} from './indexToInsertAfter'

/** New blocks are inserted this far below the top edge of the visible part of the list. Two arrows point there. */
export const insertionOffset = 0.4 * Glob.get('dimensions').height

/**
 * Finds the position at which a new block is inserted. While the menu for new blocks is open, scrolling changes the
 * position.
 * @param scrollOffset is updated on every scroll event.
 */
export function useInsertionPoint(blocks: ListedBlock[], isAddMenuOpen: boolean, scrollOffset: RefObject<number>) {
  /** The new block is inserted below the one at this index. */
  const [insertAfter, setInsertAfter] = useState(0)
  const [isScrolling, setIsScrolling] = useState(false)
  const heights = useRef(new Map<string, number>()).current
  const scroll = useRef({updatedAt: 0, stopTimer: undefined as ReturnType<typeof setTimeout> | undefined}).current

  const updateInsertAfter = () => {
    const newIndex = indexToInsertAfter(
      blocks.map(({key}) => heights.get(key)),
      scrollOffset.current + insertionOffset,
    )
    if (newIndex !== insertAfter) haptics.selection()
    setInsertAfter(newIndex)
  }
  const onScroll = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    const {y} = nativeEvent.contentOffset
    // A programmatic scroll, for which the offset has already been set.
    if (Math.abs(y - scrollOffset.current) < 1) return
    scrollOffset.current = y
    clearTimeout(scroll.stopTimer)
    // The menu may have been closed during a scroll.
    if (!isAddMenuOpen) return setIsScrolling(false)
    setIsScrolling(true)
    // Scrolling has ended if no event arrives for 150 ms.
    scroll.stopTimer = setTimeout(() => {
      setIsScrolling(false)
      updateInsertAfter()
    }, 150)
    // Throttled to once a second during a scroll, since the gap for the new block moves the other blocks.
    if (Date.now() - scroll.updatedAt < 1000) return
    scroll.updatedAt = Date.now()
    updateInsertAfter()
  }
  useEffect(() => () => clearTimeout(scroll.stopTimer), [scroll])
  // biome-ignore lint/correctness/useExhaustiveDependencies: the code that opens the menu also sets the position.
  useEffect(() => {
    if (isAddMenuOpen) updateInsertAfter()
  }, [blocks])

  return {
    insertAfter,
    setInsertAfter,
    updateInsertAfter,
    onScroll,
    heights,
    isScrolling: isAddMenuOpen && isScrolling,
  }
}
