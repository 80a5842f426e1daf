import {type RefObject, useEffect, useRef} from 'react'
import {Glob} from '#/services/Glob'
import type {EditedList} from './blockListReducer'
import {indexToInsertAfter} from './indexToInsertAfter'
import {insertionOffset} from './useInsertionPoint'

const {height} = Glob.get('dimensions')

/**
 * Scrolls the editor so that the block that the user is working on stays in view.
 * @param heights of the blocks, by key.
 * @param scrollOffset the current scroll offset of the list. `scrollPastClosed` also sets it, since the position of the
 * next new block is computed from it immediately afterwards.
 */
export function useKeepInView(list: EditedList, heights: Map<string, number>, scrollOffset: RefObject<number>) {
  const {openKey} = list
  const latestList = useRef(list)
  useEffect(() => {
    latestList.current = list
  }, [list])
  const listHandle = useRef<{scrollTo: (y: number, isAnimated?: boolean) => void}>(null)
  const topOf = (index: number) =>
    latestList.current.blocks.slice(0, index).reduce((sum, {key}) => sum + (heights.get(key) ?? 0), 0)
  /** Scrolls in the next frame, when the list has its final height. */
  const scrollTo = (y: number) => requestAnimationFrame(() => listHandle.current?.scrollTo(y))

  /** The block that was closed last, and the scroll offset at that time. */
  const lastClosed = useRef<{index: number; offset: number}>(undefined)
  /**
   * After a block was closed, scrolls so that the next new block is inserted below it. Does nothing if the user has
   * scrolled since.
   */
  const scrollPastClosed = () => {
    const {index = -1, offset = 0} = lastClosed.current ?? {}
    const hasScrolledAway = Math.abs(scrollOffset.current - offset) > 2
    if (index < 0 || hasScrolledAway || latestList.current.openKey !== null) return
    const measuredHeights = latestList.current.blocks.map(({key}) => heights.get(key))
    if (indexToInsertAfter(measuredHeights, scrollOffset.current + insertionOffset) === index) return
    scrollOffset.current = Math.max(0, topOf(index + 1) - insertionOffset)
    lastClosed.current = {index, offset: scrollOffset.current}
    listHandle.current?.scrollTo(scrollOffset.current, false)
  }
  const afterClosing = (index: number) => {
    lastClosed.current = {index, offset: scrollOffset.current}
    // The new height of the closed block is measured a moment later.
    setTimeout(scrollPastClosed, 100)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: everything else is read when the block closes.
  useEffect(
    () =>
      openKey === null
        ? undefined
        : () => afterClosing(latestList.current.blocks.findIndex(({key}) => key === openKey)),
    [openKey],
  )

  const isRestored = useRef(false)
  return {
    listHandle,
    /** Restores the scroll offset as soon as the list has content. After a preview, the list is mounted again. */
    restoreOffset: () => {
      if (!isRestored.current) listHandle.current?.scrollTo(scrollOffset.current, false)
      isRestored.current = true
    },
    /** Scrolls to a new block if it is out of view. All other blocks are locked until the user closes it. */
    showNewBlock: (index: number) => {
      const top = topOf(index)
      const isInView = top >= scrollOffset.current && top < scrollOffset.current + 0.6 * height
      if (!isInView) scrollTo(top - 0.25 * height)
      // Needed for blocks that never open, since the effect above doesn't run for them.
      afterClosing(index)
    },
    /** Must be called before a block is added, in case the timeout after closing is still pending. */
    scrollPastClosed,
  }
}
