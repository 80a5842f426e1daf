import {type RefObject, useEffect, useRef} from 'react'
import {Glob} from '#/services/Glob'
import type {EditedList} from './editList'
import {placeToAdd} from './placeToAdd'
import {aim} from './usePlaceToAdd'

const {height} = Glob.get('dimensions')

/**
 * Keeps in sight what somebody is working on.
 * @param heights of the blocks, by their keys.
 * @param scrolled how far the list is scrolled.
 */
export function useSight(list: EditedList, heights: Map<string, number>, scrolled: RefObject<number>) {
  const {open} = list
  const newest = useRef(list)
  useEffect(() => {
    newest.current = list
  }, [list])
  const scroller = useRef<{scrollTo: (y: number, animated?: boolean) => void}>(null)
  const topOf = (index: number) =>
    newest.current.blocks.slice(0, index).reduce((sum, {key}) => sum + (heights.get(key) ?? 0), 0)
  /** In the next frame, when the list is as long as it will be. */
  const scrollTo = (y: number) => requestAnimationFrame(() => scroller.current?.scrollTo(y))

  const finished = useRef<{index: number; at: number}>(undefined)
  /** After a block was finished, scrolls on so that the next new one goes below it. */
  const goOn = () => {
    const {index = -1, at = 0} = finished.current ?? {}
    const isElsewhere = Math.abs(scrolled.current - at) > 2
    if (index < 0 || isElsewhere || newest.current.open !== null) return
    const measured = newest.current.blocks.map(({key}) => heights.get(key))
    if (placeToAdd(measured, scrolled.current + aim) === index) return
    scrolled.current = Math.max(0, topOf(index + 1) - aim)
    finished.current = {index, at: scrolled.current}
    scroller.current?.scrollTo(scrolled.current, false)
  }
  const finish = (index: number) => {
    finished.current = {index, at: scrolled.current}
    // The closed block gets its new height a moment later.
    setTimeout(goOn, 100)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rest is read when its time comes.
  useEffect(
    () => (open === null ? undefined : () => finish(newest.current.blocks.findIndex(({key}) => key === open))),
    [open],
  )

  const isBack = useRef(false)
  return {
    scroller,
    /** Scrolls a list that is shown again to where it was. */
    comeBack: () => {
      if (!isBack.current) scroller.current?.scrollTo(scrolled.current, false)
      isBack.current = true
    },
    /** A new block may stand below the fold, and all others are locked while it is open. */
    showNew: (index: number) => {
      const top = topOf(index)
      const isInSight = top >= scrolled.current && top < scrolled.current + 0.6 * height
      if (!isInSight) scrollTo(top - 0.25 * height)
      // For blocks that never open, and so never close.
      finish(index)
    },
    /** Called before adding, in case that comes before the timeout above. */
    goOn,
  }
}
