import {type Dispatch, type SetStateAction, useMemo, useState} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {type Feeds, type Filtering, feedOf, marksIn, offeredChoices, unfiltered} from './feeds'

type Search = {
  choices: Feeds['choices']
  /** Filters that were opened or closed by hand since these sheets were read. */
  turned?: {with: Feeds['rows']; feeds: Record<string, boolean>}
}

/** The filters chosen on a screen. The screen keeps them, since the list is unmounted while it is edited. */
export const useSearch = () => useState<Search>({choices: {}})

/** The filters of a screen's feeds. After reading again they are opened or closed as at first; the choices stay. */
export function useFeedFilters(
  blocks: StoredBlock[],
  rows: Feeds['rows'],
  [{choices, turned}, setSearch]: [Search, Dispatch<SetStateAction<Search>>],
  readAgain = unfiltered.readAgain,
) {
  return useMemo((): Filtering => {
    const marks = marksIn(blocks)
    const atFirst = marks.map(mark => [feedOf(mark), mark.showFiltersOpenByDefault === true])
    const open: Record<string, boolean> = {
      ...Object.fromEntries(atFirst),
      ...(turned?.with === rows ? turned.feeds : {}),
    }
    const turn = (feed: string, isOpen: boolean) => ({turned: {with: rows, feeds: {...open, [feed]: isOpen}}})
    return {
      rows,
      choices: offeredChoices(marks, {rows, choices}),
      readAgain,
      isOpen: feed => open[feed] === true,
      open: feed => setSearch(now => ({...now, ...turn(feed, true)})),
      choose: (feed, column, choice) =>
        setSearch(now => ({...now, choices: {...now.choices, [feed]: {...now.choices[feed], [column]: choice}}})),
      clear: feed => setSearch(now => ({choices: {...now.choices, [feed]: undefined}, ...turn(feed, false)})),
    }
  }, [blocks, rows, choices, turned, setSearch, readAgain])
}
