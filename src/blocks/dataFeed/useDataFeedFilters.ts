import {type Dispatch, type SetStateAction, useMemo, useState} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {
  type DataFeeds,
  type DataFeedsContextValue,
  feedKeyOf,
  keepAvailableFilters,
  noDataFeeds,
  startMarkersIn,
} from './dataFeeds'

type FilterState = {
  selectedFilters: DataFeeds['selectedFilters']
  /** Which feeds' filters the member has opened or closed. Only valid until the spreadsheets (`rows`) are reloaded. */
  toggled?: {rows: DataFeeds['rows']; feeds: Record<string, boolean>}
}

/**
 * State for the filters that the member has selected. The screen owns it, since the list of blocks is unmounted while
 * the screen is being edited.
 */
export const useFilterState = () => useState<FilterState>({selectedFilters: {}})

/**
 * The filters of a screen's data feeds. Reloading the spreadsheets resets which filters are open, but keeps the
 * selected values.
 */
export function useDataFeedFilters(
  blocks: StoredBlock[],
  rows: DataFeeds['rows'],
  [{selectedFilters, toggled}, setFilterState]: [FilterState, Dispatch<SetStateAction<FilterState>>],
  onReload = noDataFeeds.reload,
) {
  return useMemo((): DataFeedsContextValue => {
    // The blocks that start a data feed. They contain its settings.
    const markers = startMarkersIn(blocks)
    const openByDefault = markers.map(marker => [feedKeyOf(marker), marker.showFiltersOpenByDefault === true])
    const isOpenByFeed: Record<string, boolean> = {
      ...Object.fromEntries(openByDefault),
      ...(toggled?.rows === rows ? toggled.feeds : {}),
    }
    const withOpenState = (feed: string, isOpen: boolean) => ({
      toggled: {rows, feeds: {...isOpenByFeed, [feed]: isOpen}},
    })
    return {
      rows,
      selectedFilters: keepAvailableFilters(markers, {rows, selectedFilters}),
      reload: onReload,
      areFiltersOpen: feed => isOpenByFeed[feed] === true,
      openFilters: feed => setFilterState(previous => ({...previous, ...withOpenState(feed, true)})),
      setFilter: (feed, column, filter) =>
        setFilterState(previous => ({
          ...previous,
          selectedFilters: {...previous.selectedFilters, [feed]: {...previous.selectedFilters[feed], [column]: filter}},
        })),
      clearFilters: feed =>
        setFilterState(previous => ({
          selectedFilters: {...previous.selectedFilters, [feed]: undefined},
          ...withOpenState(feed, false),
        })),
    }
  }, [blocks, rows, selectedFilters, toggled, setFilterState, onReload])
}
