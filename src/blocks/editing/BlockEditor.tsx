import {type ComponentType, memo} from 'react'
import {View} from 'react-native'
import type {BlockOf, BlockType, StoredBlock} from '#/core/blocks'
import {AccordionEditor} from '../accordion/AccordionEditor'
import {BlockView, isKnownBlock, textInset} from '../BlockView'
import {ButtonEditor} from '../button/ButtonEditor'
import {DataFeedEditor} from '../dataFeed/DataFeedEditor'
import {HTMLEditor} from '../html/HTMLEditor'
import {LinkListEditor} from '../links/LinkListEditor'
import {MediaEditor} from '../media/MediaEditor'
import {ProductEditor} from '../product/ProductEditor'
import {QuestionEditor} from '../question/QuestionEditor'
import {TextEditor} from '../text/TextEditor'
import {EditorCard} from './EditorCard'
import type {EditActions, EditorProps} from './editorProps'

/** The editor for each type of block. Null if there is nothing to edit. */
const editors: {[Name in BlockType]: ComponentType<EditorProps<BlockOf<Name>>> | null} = {
  text: Paragraph,
  text_header: Paragraph,
  button_web: ButtonEditor,
  button_nav: ButtonEditor,
  button_call: ButtonEditor,
  button_email: ButtonEditor,
  button_sms: ButtonEditor,
  button_chat: ButtonEditor,
  button_app_switcher: ButtonEditor,
  button_share_app: ButtonEditor,
  button_pdf: ButtonEditor,
  image: MediaEditor,
  video: MediaEditor,
  commerce_product: ProductEditor,
  horizontal_line: null,
  blank_space: null,
  link_list: LinkListEditor,
  expandable_list: AccordionEditor,
  data_source: DataFeedEditor,
  html: HTMLEditor,
  form_question: QuestionEditor,
}

function Paragraph(props: EditorProps<BlockOf<'text'>>) {
  return (
    <View style={textInset}>
      <TextEditor {...props} />
    </View>
  )
}

type Props = {block: StoredBlock; edit: EditActions; state: EditorProps['state']}

/** Renders any block in the editor. The open block is highlighted as a white card. */
export const BlockEditor = memo(function BlockEditor({block, edit, state}: Props) {
  if (!isKnownBlock(block)) return null
  // TypeScript can't see that the editor belongs to the type of this block.
  const Editor = editors[block.type] as ComponentType<EditorProps> | null
  if (!Editor) return <BlockView item={block} />
  return (
    <EditorCard isOpen={state === 'open'}>
      <Editor item={block} edit={edit} state={state} />
    </EditorCard>
  )
})
