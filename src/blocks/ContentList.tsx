import {type ComponentProps, type ReactElement, useMemo} from 'react'
import {View} from 'react-native'
import type {StoredBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {type ListProps, LongList} from '#/ui/LongList'
import {ShownBlock} from './BlockView'
import {type Feeds, FeedsContext, repeatForRows, type Shown} from './feed/feeds'
import {useFeedFilters, type useSearch} from './feed/useFeedFilters'

type Props = {
  blocks: StoredBlock[]
  /** The spreadsheets for the blocks, from `readSheets`. */
  sheets: Feeds['rows']
  search: ReturnType<typeof useSearch>
  /** Reloads the screen, if a spreadsheet couldn't be loaded. Must have a stable identity. */
  readAgain?: () => unknown
  /** Rendered below the last block. */
  bottom?: ReactElement
}

/** A virtualised list of a screen's blocks, as members see them. */
export function ContentList({blocks, sheets, search, readAgain, bottom}: Props) {
  const feeds = useFeedFilters(blocks, sheets, search, readAgain)
  const shown = useMemo(() => repeatForRows(blocks, feeds), [blocks, feeds])
  return (
    <FeedsContext value={feeds}>
      <LongList rows={shown} rowKey={keyOf} renderRow={draw} Cell={Cell} bottom={bottom} style={column} />
    </FeedsContext>
  )
}

const keyOf = ({key}: Shown) => key
const draw = ({block, row}: Shown) => <ShownBlock block={block} row={row} />

type CellProps = ComponentProps<NonNullable<ListProps<Shown>['Cell']>>

/** An enlarged image must cover its neighbours. */
const Cell = ({item, style, cellKey, index, ...view}: CellProps) => (
  <View {...view} style={[style, item.block.type === 'image' && {zIndex: 1}]} />
)

const column = {width: Glob.get('dimensions').width, alignSelf: 'center', paddingTop: 10} as const
