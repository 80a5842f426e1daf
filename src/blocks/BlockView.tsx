import {type ComponentType, memo, use, useMemo} from 'react'
import {StyleSheet, View, type ViewStyle} from 'react-native'
import type {Block, BlockOf, Kind, StoredBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {lazyComponent} from '#/ui/lazyComponent'
import {AccordionView} from './accordion/AccordionView'
import {BlockContext} from './blockContext'
import {ButtonView} from './button/ButtonView'
import {FeedFilters} from './feed/FeedFilters'
import {FeedsContext, repeatForRows, type Shown} from './feed/feeds'
import {HTMLView} from './html/HTMLView'
import {LinkListView} from './links/LinkListView'
import {MediaView} from './media/MediaView'
import {ProductSkeleton} from './product/ProductSkeleton'
import {TextView} from './text/TextView'

const ProductView = lazyComponent(() => import('./product/ProductView'), <ProductSkeleton />)
/** Forms load this before they open. */
export const QuestionView = lazyComponent(() => import('./question/QuestionView'))

const views: {[Name in Kind]: ComponentType<{item: BlockOf<Name>}>} = {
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
  expandable_list: ({item}) => <AccordionView item={item} drawList={drawList} />,
  data_source: FeedFilters,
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

/** The position of a text on its screen, which is the same in the editor. */
export const textInset: ViewStyle = {width: '90%', alignSelf: 'center', marginVertical: 7}

export const isKnown = (block: StoredBlock): block is Block => Object.hasOwn(views, block.type)

/** Renders any block as members see it. Types that this version doesn't know render nothing. */
export const BlockView = memo(function BlockView({item}: {item: StoredBlock}) {
  if (!isKnown(item)) return null
  // TypeScript can't see that each type is paired with its own record.
  const KindView = views[item.type] as ComponentType<{item: Block}>
  return <KindView item={item} />
})

/** Renders one block of a list. In a data feed, each copy of the block gets its spreadsheet row. */
export function ShownBlock({block, row}: Omit<Shown, 'key'>) {
  const around = use(BlockContext)
  const within = useMemo(() => (row ? {...around, dataSourceRow: row} : around), [around, row])
  return (
    <BlockContext value={within}>
      <BlockView item={block} />
    </BlockContext>
  )
}

/** Renders the blocks inside a block. */
const drawList = (blocks: StoredBlock[]) => <InnerList blocks={blocks} />

const InnerList = ({blocks}: {blocks: StoredBlock[]}) =>
  repeatForRows(blocks, use(FeedsContext)).map(({key, ...shown}) => <ShownBlock key={key} {...shown} />)

const styles = StyleSheet.create({
  band: {width: '90%', height: 60, alignSelf: 'center', justifyContent: 'center'},
  line: {height: 2, backgroundColor: Glob.get('very light gray')},
  space: {width: '90%', height: 100, alignSelf: 'center'},
})
