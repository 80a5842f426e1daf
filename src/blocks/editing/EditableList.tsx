import {
  type Dispatch,
  type ReactNode,
  type RefObject,
  use,
  useCallback,
  useDeferredValue,
  useMemo,
  useState,
} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ListedBlock, StoredBlock} from '#/core/blocks'
import {haptics} from '#/device/haptics'
import {isDesktop} from '#/device/isDesktop'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {DraggableList} from '#/ui/DraggableList'
import {KeyboardToolbar} from '#/ui/KeyboardToolbar'
import {upload} from '#/ui/uploads'
import {useNavigation} from '#/ui/useNavigation'
import {ScrollingBodyContext} from '#/ui/useWarnIfInScrollingBody'
import {ShopContext} from '../product/ShopProvider'
import {AddBlockMenu} from './AddBlockMenu'
import {AIImageGenerationModal} from './ai/AIImageGenerationModal'
import {AIPanel} from './ai/AIPanel'
import type {Conversation} from './ai/useConversation'
import {BlockFrame, type FrameActions} from './BlockFrame'
import type {EditedList, ListAction} from './blockListReducer'
import {contentItemTemplates} from './contentItemTemplates'
import {EditorButtons} from './EditorButtons'
import {insertionOffset, useInsertionPoint} from './useInsertionPoint'
import {useKeepInView} from './useKeepInView'

type Props = {
  list: EditedList
  dispatch: Dispatch<ListAction>
  conversation: Conversation
  isForm: boolean
  /** The scroll offset, which is restored after a preview. */
  scrollOffset: RefObject<number>
  onEditAsText: () => void
}

const {height, width, fullWidth} = Glob.get('dimensions')
const color = Glob.get('vantiloColor')

/** The blocks of a screen in the editor, with the menu and the AI panel that add new blocks. */
export function EditableList({list, dispatch, conversation, isForm, scrollOffset, onEditAsText}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {blocks, openKey} = list
  const {products} = use(ShopContext)
  const [isAddMenuOpen, setIsAddMenuOpen] = useState(false)
  const [isImageGeneratorOpen, setIsImageGeneratorOpen] = useState(false)
  const [tools, setTools] = useState<ReactNode[]>([])

  const {insertAfter, setInsertAfter, updateInsertAfter, onScroll, heights, isScrolling} = useInsertionPoint(
    blocks,
    isAddMenuOpen,
    scrollOffset,
  )
  const {listHandle, restoreOffset, showNewBlock, scrollPastClosed} = useKeepInView(list, heights, scrollOffset)
  const actions = useMemo(
    (): FrameActions => ({
      dispatch,
      showTools: setTools,
      openAddMenu: index => {
        Analytics.logEvent('touch_dynamic_addItem')
        haptics.selection()
        setInsertAfter(index)
        setIsAddMenuOpen(true)
      },
      onHeight: (key, newHeight) => void heights.set(key, newHeight),
    }),
    [dispatch, heights, setInsertAfter],
  )
  const isBusy = openKey !== null || isAddMenuOpen
  // Locks the other blocks in a deferred render, so that the opened block appears without a delay. Until they are
  // locked, `blockListReducer` refuses to open a second block.
  const isLocked = useDeferredValue(isBusy) && isBusy
  const renderItem = useCallback(
    ({item, isActive, index}: {item: ListedBlock; isActive: boolean; index: number}) => (
      <BlockFrame
        block={item}
        index={index}
        state={item.key === openKey ? 'open' : isLocked ? 'locked' : 'closed'}
        isDragged={isActive}
        isInsertionPoint={isAddMenuOpen && index === insertAfter}
        actions={actions}
      />
    ),
    [openKey, isLocked, isAddMenuOpen, insertAfter, actions],
  )

  const insert = (index: number, ...newBlocks: StoredBlock[]) => {
    dispatch({type: 'insert', index, blocks: newBlocks})
    setIsAddMenuOpen(false)
    showNewBlock(index)
  }
  const add = (template: keyof ReturnType<typeof contentItemTemplates>, fields?: object) => {
    Analytics.logEvent('touch_dynamic_addNewItem', {type: template})
    const id = template === 'form_question' ? {id: Util.generateRandomCode(10)} : null
    insert(insertAfter + 1, {...contentItemTemplates()[template], ...fields, ...id})
  }
  const addFile = (type: 'image' | 'video', file: string, aiFields?: {isAIGenerated: true; aiPrompt: string}) => {
    upload(file, {noun: type === 'image' ? 'picture' : 'file', title: aiFields && `AI: ${aiFields.aiPrompt}`})
    add(type, {[type]: file, mediaToUpload: file, ...aiFields})
  }
  const pickMedia = async (type: 'image' | 'video', takeNew = false) => {
    Analytics.logEvent('touch_dynamic_uploadMedia', {type, takeNew})
    const uri = await Util.pickMedia({type, takeNew}).catch(() => null)
    if (uri === null) return showDialog({title: 'Enable camera permissions to continue'})
    Analytics.logEvent('action_dynamic_uploadedMedia', {type, takeNew, uri})
    addFile(type, uri)
  }
  const recommendComputer = (task: string) => {
    if (isDesktop) return
    const message = `${task} is way easier on your computer. Consider using the web version of Vantilo for this.`
    showDialog({title: 'Heads up!', message})
  }
  const addDataFeed = () => {
    recommendComputer('Adding a data feed')
    const {data_source_start, data_source_example_text, data_source_end} = contentItemTemplates()
    // Data feeds are added at the end of the screen, since their start and end markers must not be inside another feed.
    insert(blocks.length, data_source_start, data_source_example_text, data_source_end)
  }

  const hasAI = !isForm && !Rex.getConfig()?.aiDisabled
  const pointerStyle = [styles.pointer, {opacity: isScrolling ? 1 : 0}]
  return (
    <>
      {/* While the menu is open, the panel is hidden: the list needs the space above the menu. */}
      {hasAI && conversation.isOpen && !isAddMenuOpen ? <AIPanel conversation={conversation} /> : null}
      <View style={styles.list}>
        <DraggableList
          list={listHandle}
          data={blocks}
          renderItem={renderItem}
          showDropIndicator
          disabled={isBusy}
          onDragEnd={({data}) => dispatch({type: 'reorder', keys: data.map(({key}) => key)})}
          scroll={{
            onScroll,
            onContentSizeChange: restoreOffset,
            contentContainerStyle: styles.content,
            keyboardShouldPersistTaps: 'always',
            showsVerticalScrollIndicator: false,
          }}
        />
        {/* Two arrows that point to the place where the next block will be inserted. */}
        <View style={[pointerStyle, styles.left]} />
        <View style={[pointerStyle, styles.right]} />
      </View>
      {/* The elements below float above the list, and don't scroll with it. */}
      <ScrollingBodyContext value={false}>
        <KeyboardToolbar components={tools} />
        <EditorButtons
          conversation={conversation}
          hasAI={hasAI}
          // Not hidden while the menu is open: when it closes, the focus returns to the button that opened it.
          isHidden={openKey !== null}
          onAdd={() => {
            // The new block is inserted below the one that was closed last, unless the user has scrolled since.
            scrollPastClosed()
            updateInsertAfter()
            setIsAddMenuOpen(true)
          }}
        />
        {isAddMenuOpen ? (
          <BottomSheetModal
            onClose={() => setIsAddMenuOpen(false)}
            content={
              <AddBlockMenu
                isForm={isForm}
                hasProducts={products.length > 0}
                onAdd={add}
                onAddDataFeed={addDataFeed}
                onAddHTML={() => {
                  recommendComputer('Embedding HTML')
                  add('html')
                }}
                onPickMedia={(type, takeNew) => void pickMedia(type, takeNew)}
                onGenerateImage={() => {
                  setIsAddMenuOpen(false)
                  setIsImageGeneratorOpen(true)
                }}
                onRequestHelp={() => navigation.push('help')}
                onEditAsText={onEditAsText}
              />
            }
          />
        ) : null}
        <AIImageGenerationModal
          visible={isImageGeneratorOpen}
          onClose={() => setIsImageGeneratorOpen(false)}
          onImageGenerated={(image, aiPrompt) => addFile('image', image, {isAIGenerated: true, aiPrompt})}
        />
      </ScrollingBodyContext>
    </>
  )
}

/** The space on each side of the column, which is centred in wide windows. */
const margin = (fullWidth - width) / 2

const styles = StyleSheet.create({
  list: {flex: 1},
  content: {flexGrow: 1, paddingTop: 12, paddingBottom: 0.5 * height},
  pointer: {
    position: 'absolute',
    top: insertionOffset - 12,
    borderTopWidth: 12,
    borderBottomWidth: 12,
    borderColor: 'transparent',
    pointerEvents: 'none',
  },
  left: {left: 3 + margin, borderLeftWidth: 16, borderLeftColor: color},
  right: {right: 3 + margin, borderRightWidth: 16, borderRightColor: color},
})
