import {createContext} from 'react'
import type {AccordionBlock, DataFeedMarker, StoredBlock} from '#/core/blocks'
import type {SheetRow} from '#/core/googleSheets'
import {normalizeForSearch} from '#/core/text'
import {Util} from '#/services/Util'

/** A filter for one column. "exact": the cell is equal to the value. "search": it contains the value. */
export type ColumnFilter = {type: 'exact' | 'search'; value: string}

/**
 * The rows and selected filters of a screen's data feeds, each keyed by `feedKeyOf`.
 * A data feed repeats a group of blocks for every row of a spreadsheet. The group begins and ends with a marker: a
 * block of the type "data_source".
 */
export type DataFeeds = {
  /**
   * Null if loading the spreadsheet failed, but empty if Google refused access to it. If it was never loaded, the
   * blocks of the feed are rendered once.
   */
  rows: Record<string, SheetRow[] | null | undefined>
  selectedFilters: Record<string, Record<string, ColumnFilter> | undefined>
}

export type DataFeedsContextValue = DataFeeds & {
  areFiltersOpen: (feed: string) => boolean
  openFilters: (feed: string) => void
  setFilter: (feed: string, column: string, filter: ColumnFilter) => void
  /** Resets the feed's filters and closes them. */
  clearFilters: (feed: string) => void
  /** Reloads all spreadsheets. */
  reload: () => unknown
}

/** The default value of the context, for screens without data feeds. */
export const noDataFeeds: DataFeedsContextValue = {
  rows: {},
  selectedFilters: {},
  areFiltersOpen: () => false,
  openFilters: () => {},
  setFilter: () => {},
  clearFilters: () => {},
  reload: () => {},
}

export const DataFeedsContext = createContext(noDataFeeds)

const isMarker = (block: StoredBlock): block is DataFeedMarker => block.type === 'data_source'

/**
 * The key of the data feed that this marker starts. Feeds with the same sheet share their key, and so their rows and
 * filters. Null if the marker ends a feed or names no sheet.
 */
export const feedKeyOf = ({isStart, googleSheetID, googleSheetName}: DataFeedMarker) =>
  isStart && googleSheetID && googleSheetName ? `${googleSheetID}-${googleSheetName}` : null

export const hasFilters = ({filters = {}}: DataFeedMarker) => Object.values(filters).includes(true)

/**
 * Whether members can filter by this column. The settings store filters under the column's name, and database keys
 * can't contain these characters.
 */
export const canBeFilter = (column: string) => column !== '' && !/[.$#[\]/\p{Cc}]/u.test(column)

/** The start markers of all data feeds, including those inside accordions. */
export const startMarkersIn = (blocks: StoredBlock[]): DataFeedMarker[] =>
  blocks.flatMap(block => {
    if (isMarker(block)) return feedKeyOf(block) ? block : []
    const {content = []} = block.type === 'expandable_list' ? (block as AccordionBlock) : {}
    return content.flatMap(({header = [], body = []}) => startMarkersIn([...header, ...body]))
  })

export async function readSheets(blocks: StoredBlock[]): Promise<DataFeeds['rows']> {
  const markers = new Map(startMarkersIn(blocks).map(marker => [feedKeyOf(marker) ?? '', marker]))
  const sheets = Array.from(markers, async ([feed, {googleSheetID = '', googleSheetName = ''}]) => {
    const rows = await Util.fetchGoogleSheetData(googleSheetID, googleSheetName).catch(() => null)
    return [feed, rows] as const
  })
  return Object.fromEntries(await Promise.all(sheets))
}

/** The selected filters without those that the feeds no longer have. Members could neither see nor clear these. */
export function keepAvailableFilters(
  markers: DataFeedMarker[],
  {rows, selectedFilters}: DataFeeds,
): DataFeeds['selectedFilters'] {
  const isAvailable = (feed: string, column: string) =>
    column in (rows[feed]?.[0] ?? {}) && markers.some(marker => feedKeyOf(marker) === feed && marker.filters?.[column])
  return Object.fromEntries(
    Object.entries(selectedFilters).map(([feed, filters = {}]) => [
      feed,
      Object.fromEntries(Object.entries(filters).filter(([column]) => isAvailable(feed, column))),
    ]),
  )
}

const matchesFilters = (row: SheetRow, filters: Record<string, ColumnFilter> = {}) =>
  Object.entries(filters).every(([column, {type, value}]) => {
    const cell = row[column]
    return cell && (type === 'exact' ? cell === value : normalizeForSearch(cell).includes(normalizeForSearch(value)))
  })

/** A block as it is rendered. In a data feed, there is one for each row. */
export type RenderedBlock = {key: string; block: StoredBlock; row?: SheetRow}

/** The blocks that members see: those inside a data feed are repeated for each row that matches the filters. */
export function repeatForRows(blocks: StoredBlock[], {rows, selectedFilters}: DataFeeds): RenderedBlock[] {
  const renderedBlocks: RenderedBlock[] = []
  let feed: string | null = null
  let feedBlocks: StoredBlock[] = []
  blocks.forEach((block, index) => {
    const feedRows = feed === null ? undefined : rows[feed]
    if (!isMarker(block)) {
      if (feedRows !== undefined) feedBlocks.push(block)
      else renderedBlocks.push({key: String(index), block})
      return
    }
    const nextFeed = feedKeyOf(block)
    if (nextFeed !== null) {
      // The start marker renders the filters, or an error if the spreadsheet couldn't be loaded.
      if (hasFilters(block) || rows[nextFeed] === null) renderedBlocks.push({key: String(index), block})
    } else {
      feedRows?.forEach((row, rowIndex) => {
        if (!matchesFilters(row, selectedFilters[feed ?? ''])) return
        for (const [blockIndex, feedBlock] of feedBlocks.entries())
          renderedBlocks.push({key: `${index}-${rowIndex}-${blockIndex}`, block: feedBlock, row})
      })
      feedBlocks = []
    }
    feed = nextFeed
  })
  return renderedBlocks
}
