import {createContext} from 'react'
import type {AccordionBlock, FeedMark, StoredBlock} from '#/core/blocks'
import type {SheetRow} from '#/core/googleSheets'
import {normalizeForSearch} from '#/core/text'
import {Util} from '#/services/Util'

/** A filter for one column: its cells must be equal to the value, or contain it. */
export type Choice = {type: 'exact' | 'search'; value: string}

/** The spreadsheet rows and selected filters of a screen's data feeds, by feed. */
export type Feeds = {
  /** Null if the spreadsheet couldn't be loaded. */
  rows: Record<string, SheetRow[] | null | undefined>
  choices: Record<string, Record<string, Choice> | undefined>
}

export type Filtering = Feeds & {
  isOpen: (feed: string) => boolean
  open: (feed: string) => void
  choose: (feed: string, column: string, choice: Choice) => void
  /** Resets the feed's filters and closes them. */
  clear: (feed: string) => void
  /** Reloads all spreadsheets. */
  readAgain: () => unknown
}

/** For screens without filters, such as an editor. */
export const unfiltered: Filtering = {
  rows: {},
  choices: {},
  isOpen: () => false,
  open: () => {},
  choose: () => {},
  clear: () => {},
  readAgain: () => {},
}

export const FeedsContext = createContext(unfiltered)

const isMark = (block: StoredBlock): block is FeedMark => block.type === 'data_source'

/**
 * The key of a feed. Feeds for the same sheet share it, and so their rows and filters. Null if the block ends a feed or
 * names no sheet.
 */
export const feedOf = ({isStart, googleSheetID, googleSheetName}: FeedMark) =>
  isStart && googleSheetID && googleSheetName ? `${googleSheetID}-${googleSheetName}` : null

export const isFiltering = ({filters = {}}: FeedMark) => Object.values(filters).includes(true)

/** Filters are stored under the column's name, and database keys can't contain these characters. */
export const canBeFilter = (column: string) => column !== '' && !/[.$#[\]/\p{Cc}]/u.test(column)

/** The blocks that start a data feed, including those inside accordions. */
export const markersIn = (blocks: StoredBlock[]): FeedMark[] =>
  blocks.flatMap(block => {
    if (isMark(block)) return feedOf(block) ? block : []
    const {content = []} = block.type === 'expandable_list' ? (block as AccordionBlock) : {}
    return content.flatMap(({header = [], body = []}) => markersIn([...header, ...body]))
  })

export async function readSheets(blocks: StoredBlock[]): Promise<Feeds['rows']> {
  const marks = new Map(markersIn(blocks).map(mark => [feedOf(mark) ?? '', mark]))
  const sheets = Array.from(marks, async ([feed, {googleSheetID = '', googleSheetName = ''}]) => {
    const rows = await Util.fetchGoogleSheetData(googleSheetID, googleSheetName).catch(() => null)
    return [feed, rows] as const
  })
  return Object.fromEntries(await Promise.all(sheets))
}

/** Drops filters for columns that no feed offers any more, since members could neither see nor clear them. */
export function offeredChoices(marks: FeedMark[], {rows, choices}: Feeds): Feeds['choices'] {
  const isOffered = (feed: string, column: string) =>
    column in (rows[feed]?.[0] ?? {}) && marks.some(mark => feedOf(mark) === feed && mark.filters?.[column])
  return Object.fromEntries(
    Object.entries(choices).map(([feed, chosen = {}]) => [
      feed,
      Object.fromEntries(Object.entries(chosen).filter(([column]) => isOffered(feed, column))),
    ]),
  )
}

const passes = (row: SheetRow, choices: Record<string, Choice> = {}) =>
  Object.entries(choices).every(([column, {type, value}]) => {
    const cell = row[column]
    return cell && (type === 'exact' ? cell === value : normalizeForSearch(cell).includes(normalizeForSearch(value)))
  })

/** A block to render. In a data feed, each row gets a copy of its own. */
export type Shown = {key: string; block: StoredBlock; row?: SheetRow}

/** The blocks that members see: those inside a data feed are repeated for each row that matches the filters. */
export function repeatForRows(blocks: StoredBlock[], {rows, choices}: Feeds): Shown[] {
  const shown: Shown[] = []
  let feed: string | null = null
  let repeated: StoredBlock[] = []
  blocks.forEach((block, index) => {
    const open = feed === null ? undefined : rows[feed]
    if (!isMark(block)) {
      if (open !== undefined) repeated.push(block)
      else shown.push({key: String(index), block})
      return
    }
    const next = feedOf(block)
    if (next !== null) {
      if (isFiltering(block) || rows[next] === null) shown.push({key: String(index), block})
    } else {
      open?.forEach((row, number) => {
        if (!passes(row, choices[feed ?? ''])) return
        for (const [n, each] of repeated.entries()) shown.push({key: `${index}-${number}-${n}`, block: each, row})
      })
      repeated = []
    }
    feed = next
  })
  return shown
}
