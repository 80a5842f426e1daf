import {type ComponentType, memo, use, useMemo} from 'react'
import {StyleSheet, View, type ViewStyle} from 'react-native'
import type {Block, BlockOf, BlockType, StoredBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {lazyComponent} from '#/ui/lazyComponent'
import {AccordionView} from './accordion/AccordionView'
import {BlockContext} from './blockContext'
import {ButtonView} from './button/ButtonView'
import {DataFeedFilters} from './dataFeed/DataFeedFilters'
import {DataFeedsContext, type RenderedBlock, repeatForRows} from './dataFeed/dataFeeds'
import {HTMLView} from './html/HTMLView'
import {LinkListView} from './links/LinkListView'
import {MediaView} from './media/MediaView'
import {ProductSkeleton} from './product/ProductSkeleton'
import {TextView} from './text/TextView'

const ProductView = lazyComponent(() => import('./product/ProductView'), <ProductSkeleton />)
/** Exported, so that forms can load its code before they are shown. */
export const QuestionView = lazyComponent(() => import('./question/QuestionView'))

const views: {[Name in BlockType]: ComponentType<{item: BlockOf<Name>}>} = {
  text: Paragraph,
  text_header: Paragraph,
  button_web: ButtonView,
  button_nav: ButtonView,
  button_call: ButtonView,
  button_email: ButtonView,
  button_sms: ButtonView,
  button_chat: ButtonView,
  button_app_switcher: ButtonView,
  button_share_app: ButtonView,
  button_pdf: ButtonView,
  image: MediaView,
  video: MediaView,
  commerce_product: ProductView,
  horizontal_line: () => (
    <View style={styles.band}>
      <View style={styles.line} />
    </View>
  ),
  blank_space: () => <View style={styles.space} />,
  link_list: LinkListView,
  expandable_list: ({item}) => <AccordionView item={item} renderBlocks={renderBlocks} />,
  data_source: DataFeedFilters,
  html: HTMLView,
  form_question: QuestionView,
}

function Paragraph({item}: {item: BlockOf<'text'>}) {
  return (
    <View style={textInset}>
      <TextView item={item} />
    </View>
  )
}

/** Margins of a text on its screen. The editor uses them too, so that a text doesn't move when it is edited. */
export const textInset: ViewStyle = {width: '90%', alignSelf: 'center', marginVertical: 7}

export const isKnownBlock = (block: StoredBlock): block is Block => Object.hasOwn(views, block.type)

/** Renders any block as members see it. Types that this version doesn't know render nothing. */
export const BlockView = memo(function BlockView({item}: {item: StoredBlock}) {
  if (!isKnownBlock(item)) return null
  // TypeScript can't see that the view belongs to the type of this block.
  const KindView = views[item.type] as ComponentType<{item: Block}>
  return <KindView item={item} />
})

/** Renders one block of a list. A data feed repeats the block for each row of a spreadsheet: `row` is that row. */
export function BlockViewWithRow({block, row}: Omit<RenderedBlock, 'key'>) {
  const screenContext = use(BlockContext)
  const context = useMemo(() => (row ? {...screenContext, dataSourceRow: row} : screenContext), [screenContext, row])
  return (
    <BlockContext value={context}>
      <BlockView item={block} />
    </BlockContext>
  )
}

/** Renders the blocks inside a block, such as the rows of an accordion. */
const renderBlocks = (blocks: StoredBlock[]) => <InnerList blocks={blocks} />

const InnerList = ({blocks}: {blocks: StoredBlock[]}) =>
  repeatForRows(blocks, use(DataFeedsContext)).map(({key, ...shown}) => <BlockViewWithRow key={key} {...shown} />)

const styles = StyleSheet.create({
  band: {width: '90%', height: 60, alignSelf: 'center', justifyContent: 'center'},
  line: {height: 2, backgroundColor: Glob.get('very light gray')},
  space: {width: '90%', height: 100, alignSelf: 'center'},
})
