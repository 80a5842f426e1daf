import {type RefObject, useEffect, useRef} from 'react'
import {Glob} from '#/services/Glob'
import type {EditedList} from './blockListReducer'
import {insertionIndex} from './insertionIndex'
import {aim} from './useInsertionIndex'

const {height} = Glob.get('dimensions')

/**
 * Scrolls the editor so that the block that the user is working on stays in view.
 * @param heights of the blocks, by key.
 * @param scrolled the scroll offset.
 */
export function useKeepInView(list: EditedList, heights: Map<string, number>, scrolled: RefObject<number>) {
  const {open} = list
  const newest = useRef(list)
  useEffect(() => {
    newest.current = list
  }, [list])
  const scroller = useRef<{scrollTo: (y: number, animated?: boolean) => void}>(null)
  const topOf = (index: number) =>
    newest.current.blocks.slice(0, index).reduce((sum, {key}) => sum + (heights.get(key) ?? 0), 0)
  /** Waits for the next frame, when the list has its final height. */
  const scrollTo = (y: number) => requestAnimationFrame(() => scroller.current?.scrollTo(y))

  const finished = useRef<{index: number; at: number}>(undefined)
  /** Scrolls on after a block was closed, so that the next new block is inserted below it. */
  const goOn = () => {
    const {index = -1, at = 0} = finished.current ?? {}
    const isElsewhere = Math.abs(scrolled.current - at) > 2
    if (index < 0 || isElsewhere || newest.current.open !== null) return
    const measured = newest.current.blocks.map(({key}) => heights.get(key))
    if (insertionIndex(measured, scrolled.current + aim) === index) return
    scrolled.current = Math.max(0, topOf(index + 1) - aim)
    finished.current = {index, at: scrolled.current}
    scroller.current?.scrollTo(scrolled.current, false)
  }
  const finish = (index: number) => {
    finished.current = {index, at: scrolled.current}
    // The closed block gets its new height a moment later.
    setTimeout(goOn, 100)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: everything else is read when the block closes.
  useEffect(
    () => (open === null ? undefined : () => finish(newest.current.blocks.findIndex(({key}) => key === open))),
    [open],
  )

  const isBack = useRef(false)
  return {
    scroller,
    /** Restores the scroll offset when the list is mounted again. */
    comeBack: () => {
      if (!isBack.current) scroller.current?.scrollTo(scrolled.current, false)
      isBack.current = true
    },
    /** Scrolls to a new block, which may be out of view: all others are locked while it is open. */
    showNew: (index: number) => {
      const top = topOf(index)
      const isInView = top >= scrolled.current && top < scrolled.current + 0.6 * height
      if (!isInView) scrollTo(top - 0.25 * height)
      // Blocks that never open don't run the effect above.
      finish(index)
    },
    /** Call this before adding a block, in case the timeout above is still pending. */
    goOn,
  }
}
