import {type ComponentProps, type ReactElement, useMemo} from 'react'
import {View} from 'react-native'
import type {StoredBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {type ListProps, LongList} from '#/ui/LongList'
import {BlockViewWithRow} from './BlockView'
import {type DataFeeds, DataFeedsContext, type RenderedBlock, repeatForRows} from './dataFeed/dataFeeds'
import {useDataFeedFilters, type useFilterState} from './dataFeed/useDataFeedFilters'

type Props = {
  blocks: StoredBlock[]
  /** The rows of the spreadsheets that the blocks use, from `readSheets`. */
  sheets: DataFeeds['rows']
  filterState: ReturnType<typeof useFilterState>
  /** Called when the member taps "Try again" because a spreadsheet couldn't be loaded. Must have a stable identity. */
  onReload?: () => unknown
  /** Rendered below the last block. */
  bottom?: ReactElement
}

/** A virtualised list of a screen's blocks, as members see them. */
export function ContentList({blocks, sheets, filterState, onReload, bottom}: Props) {
  const feeds = useDataFeedFilters(blocks, sheets, filterState, onReload)
  const renderedBlocks = useMemo(() => repeatForRows(blocks, feeds), [blocks, feeds])
  return (
    <DataFeedsContext value={feeds}>
      <LongList rows={renderedBlocks} rowKey={keyOf} renderRow={renderRow} Cell={Cell} bottom={bottom} style={column} />
    </DataFeedsContext>
  )
}

const keyOf = ({key}: RenderedBlock) => key
const renderRow = ({block, row}: RenderedBlock) => <BlockViewWithRow block={block} row={row} />

type CellProps = ComponentProps<NonNullable<ListProps<RenderedBlock>['Cell']>>

/** A list cell. Those with images have a higher `zIndex`, so that an enlarged image covers the cells around it. */
const Cell = ({item, style, cellKey, index, ...view}: CellProps) => (
  <View {...view} style={[style, item.block.type === 'image' && {zIndex: 1}]} />
)

const column = {width: Glob.get('dimensions').width, alignSelf: 'center', paddingTop: 10} as const
