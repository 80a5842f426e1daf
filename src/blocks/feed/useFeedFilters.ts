import {type Dispatch, type SetStateAction, useMemo, useState} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {type Feeds, type Filtering, feedOf, markersIn, offeredChoices, unfiltered} from './feeds'

type Search = {
  choices: Feeds['choices']
  /** Filters that the member has opened or closed since these spreadsheets were loaded. */
  toggled?: {with: Feeds['rows']; feeds: Record<string, boolean>}
}

/** The selected filters. The screen owns this state, since the list is unmounted while it is being edited. */
export const useSearch = () => useState<Search>({choices: {}})

/**
 * The filters of a screen's data feeds. Reloading the spreadsheets resets which filters are open, but keeps the
 * selected values.
 */
export function useFeedFilters(
  blocks: StoredBlock[],
  rows: Feeds['rows'],
  [{choices, toggled}, setSearch]: [Search, Dispatch<SetStateAction<Search>>],
  readAgain = unfiltered.readAgain,
) {
  return useMemo((): Filtering => {
    const marks = markersIn(blocks)
    const atFirst = marks.map(mark => [feedOf(mark), mark.showFiltersOpenByDefault === true])
    const open: Record<string, boolean> = {
      ...Object.fromEntries(atFirst),
      ...(toggled?.with === rows ? toggled.feeds : {}),
    }
    const toggle = (feed: string, isOpen: boolean) => ({toggled: {with: rows, feeds: {...open, [feed]: isOpen}}})
    return {
      rows,
      choices: offeredChoices(marks, {rows, choices}),
      readAgain,
      isOpen: feed => open[feed] === true,
      open: feed => setSearch(now => ({...now, ...toggle(feed, true)})),
      choose: (feed, column, choice) =>
        setSearch(now => ({...now, choices: {...now.choices, [feed]: {...now.choices[feed], [column]: choice}}})),
      clear: feed => setSearch(now => ({choices: {...now.choices, [feed]: undefined}, ...toggle(feed, false)})),
    }
  }, [blocks, rows, choices, toggled, setSearch, readAgain])
}
