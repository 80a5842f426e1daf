import {type ComponentType, memo, use, useMemo} from 'react'
import {StyleSheet, View, type ViewStyle} from 'react-native'
import type {Block, BlockOf, Kind, StoredBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {onDemand} from '#/ui/onDemand'
import {AccordionView} from './accordion/AccordionView'
import {ButtonView} from './button/ButtonView'
import {FeedFilters} from './feed/FeedFilters'
import {FeedsContext, repeatForRows, type Shown} from './feed/feeds'
import {HTMLView} from './html/HTMLView'
import {LinkListView} from './links/LinkListView'
import {MediaView} from './media/MediaView'
import {ProductPlaceholder} from './product/ProductPlaceholder'
import {SurroundingsContext} from './surroundings'
import {TextView} from './text/TextView'

const ProductView = onDemand(() => import('./product/ProductView'), <ProductPlaceholder />)
/** A form waits for its code. */
export const QuestionView = onDemand(() => import('./question/QuestionView'))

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

/** The place of a text on its screen, whether read or edited. */
export const textInset: ViewStyle = {width: '90%', alignSelf: 'center', marginVertical: 7}

export const isKnown = (block: StoredBlock): block is Block => Object.hasOwn(views, block.type)

/** Any block as members see it. A kind that this version doesn't know shows nothing. */
export const BlockView = memo(function BlockView({item}: {item: StoredBlock}) {
  if (!isKnown(item)) return null
  // The table pairs each kind with its own record.
  const KindView = views[item.type] as ComponentType<{item: Block}>
  return <KindView item={item} />
})

/** A block of a list, perhaps one copy of it for a row of a spreadsheet. */
export function ShownBlock({block, row}: Omit<Shown, 'key'>) {
  const around = use(SurroundingsContext)
  const within = useMemo(() => (row ? {...around, dataSourceRow: row} : around), [around, row])
  return (
    <SurroundingsContext value={within}>
      <BlockView item={block} />
    </SurroundingsContext>
  )
}

/** The blocks within a block. */
const drawList = (blocks: StoredBlock[]) => <InnerList blocks={blocks} />

const InnerList = ({blocks}: {blocks: StoredBlock[]}) =>
  repeatForRows(blocks, use(FeedsContext)).map(({key, ...shown}) => <ShownBlock key={key} {...shown} />)

const styles = StyleSheet.create({
  band: {width: '90%', height: 60, alignSelf: 'center', justifyContent: 'center'},
  line: {height: 2, backgroundColor: Glob.get('very light gray')},
  space: {width: '90%', height: 100, alignSelf: 'center'},
})
