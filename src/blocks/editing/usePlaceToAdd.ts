import {type RefObject, useEffect, useRef, useState} from 'react'
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native'
import type {ListedBlock} from '#/core/blocks'
import {haptics} from '#/device/haptics'
import {Glob} from '#/services/Glob'
import {placeToAdd} from './placeToAdd'

/** How far below the list's upper edge a new block goes. */
export const aim = 0.4 * Glob.get('dimensions').height

/**
 * Where a new block would go. While somebody chooses one, the place follows the scrolling list.
 * @param scrolled takes how far the list is scrolled.
 */
export function usePlaceToAdd(blocks: ListedBlock[], isPicking: boolean, scrolled: RefObject<number>) {
  /** The new block comes after the one at this index. */
  const [place, setPlace] = useState(0)
  const [isScrolling, setIsScrolling] = useState(false)
  const heights = useRef(new Map<string, number>()).current
  const scroll = useRef({takenAt: 0, rest: undefined as ReturnType<typeof setTimeout> | undefined}).current

  const find = () => {
    const next = placeToAdd(
      blocks.map(({key}) => heights.get(key)),
      scrolled.current + aim,
    )
    if (next !== place) haptics.selection()
    setPlace(next)
  }
  const follow = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    const {y} = nativeEvent.contentOffset
    // The program itself scrolled there.
    if (Math.abs(y - scrolled.current) < 1) return
    scrolled.current = y
    clearTimeout(scroll.rest)
    if (!isPicking) return
    setIsScrolling(true)
    scroll.rest = setTimeout(() => {
      setIsScrolling(false)
      find()
    }, 150)
    // While the finger moves, at most once a second: the gap for the new block moves the others too.
    if (Date.now() - scroll.takenAt < 1000) return
    scroll.takenAt = Date.now()
    find()
  }
  useEffect(() => () => clearTimeout(scroll.rest), [scroll])
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another list moves the place.
  useEffect(() => {
    if (isPicking) find()
  }, [blocks])

  return {place, setPlace, find, follow, heights, isScrolling: isPicking && isScrolling}
}
