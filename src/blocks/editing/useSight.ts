import {type RefObject, useEffect, useEffectEvent, useRef} from 'react'
import {Glob} from '#/services/Glob'
import type {EditedList} from './editList'

const {height} = Glob.get('dimensions')

/**
 * Keeps in sight what somebody is working on.
 * @param heights of the blocks, by their keys.
 * @param scrolled how far the list is scrolled.
 */
export function useSight({blocks, open}: EditedList, heights: Map<string, number>, scrolled: RefObject<number>) {
  const scroller = useRef<{scrollTo: (y: number, animated?: boolean) => void}>(null)
  const topOf = (index: number) => blocks.slice(0, index).reduce((sum, {key}) => sum + (heights.get(key) ?? 0), 0)
  /** In the next frame, when the list is as long as it will be. */
  const scrollTo = (y: number) => requestAnimationFrame(() => scroller.current?.scrollTo(y))

  // "✓ Done" stands below long settings. Once these are gone, the list would stand far below their block.
  const followClosed = useEffectEvent((closed: string) => {
    const index = blocks.findIndex(({key}) => key === closed)
    const top = topOf(index)
    if (index >= 0 && top < scrolled.current - 100) scrollTo(top - 20)
  })
  useEffect(() => (open === null ? undefined : () => followClosed(open)), [open])

  const isBack = useRef(false)
  return {
    scroller,
    /** For a list that was away, once its blocks are there: it begins where it was. */
    comeBack: () => {
      if (!isBack.current) scroller.current?.scrollTo(scrolled.current, false)
      isBack.current = true
    },
    /** A new block may stand below the fold, and all others are locked while it is open. */
    showNew: (index: number) => {
      const top = topOf(index)
      const isInSight = top >= scrolled.current && top < scrolled.current + 0.6 * height
      if (!isInSight) scrollTo(top - 0.25 * height)
    },
  }
}
