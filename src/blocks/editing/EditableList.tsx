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
import {ScrollsAway} from '#/ui/floating'
import {KeyboardToolbar} from '#/ui/KeyboardToolbar'
import {upload} from '#/ui/uploads'
import {useNavigation} from '#/ui/useNavigation'
import {ShopContext} from '../product/Shop'
import {AIImageGenerationModal} from './ai/AIImageGenerationModal'
import {AIPanel} from './ai/AIPanel'
import type {Conversation} from './ai/useConversation'
import {BlockFrame, type FrameActions} from './BlockFrame'
import type {EditedList, ListAction} from './blockListReducer'
import {contentItemTemplates} from './contentItemTemplates'
import {EditorButtons} from './EditorButtons'
import {Palette} from './Palette'
import {aim, useInsertionIndex} from './useInsertionIndex'
import {useKeepInView} from './useKeepInView'

type Props = {
  list: EditedList
  dispatch: Dispatch<ListAction>
  conversation: Conversation
  isForm: boolean
  /** The scroll offset, which is restored after a preview. */
  scrolled: RefObject<number>
  editAsText: () => void
}

const {height, width, fullWidth} = Glob.get('dimensions')
const color = Glob.get('vantiloColor')

/** The blocks of a screen in the editor, with everything that can be added to them. */
export function EditableList({list, dispatch, conversation, isForm, scrolled, editAsText}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {blocks, open} = list
  const {products} = use(ShopContext)
  const [isPicking, setIsPicking] = useState(false)
  const [isDrawing, setIsDrawing] = useState(false)
  const [tools, setTools] = useState<ReactNode[]>([])

  const {insertAfter, setInsertAfter, find, follow, heights, isScrolling} = useInsertionIndex(
    blocks,
    isPicking,
    scrolled,
  )
  const {scroller, comeBack, showNew, goOn} = useKeepInView(list, heights, scrolled)
  const actions = useMemo(
    (): FrameActions => ({
      dispatch,
      showTools: setTools,
      add: index => {
        Analytics.logEvent('touch_dynamic_addItem')
        haptics.selection()
        setInsertAfter(index)
        setIsPicking(true)
      },
      measure: (key, measured) => void heights.set(key, measured),
    }),
    [dispatch, heights, setInsertAfter],
  )
  const isBusy = open !== null || isPicking
  // Renders the opened block first and locks the others in a deferred render. Meanwhile, `blockListReducer` refuses to
  // open a second block.
  const isLocked = useDeferredValue(isBusy) && isBusy
  const renderItem = useCallback(
    ({item, isActive, index}: {item: ListedBlock; isActive: boolean; index: number}) => (
      <BlockFrame
        block={item}
        index={index}
        state={item.key === open ? 'open' : isLocked ? 'locked' : 'closed'}
        isActive={isActive}
        isBeforeNew={isPicking && index === insertAfter}
        actions={actions}
      />
    ),
    [open, isLocked, isPicking, insertAfter, actions],
  )

  const insert = (at: number, ...added: StoredBlock[]) => {
    dispatch({do: 'insert', at, blocks: added})
    setIsPicking(false)
    showNew(at)
  }
  const add = (template: keyof ReturnType<typeof contentItemTemplates>, fields?: object) => {
    Analytics.logEvent('touch_dynamic_addNewItem', {type: template})
    const id = template === 'form_question' ? {id: Util.generateRandomCode(10)} : null
    insert(insertAfter + 1, {...contentItemTemplates()[template], ...fields, ...id})
  }
  const addFile = (type: 'image' | 'video', file: string, more?: {isAIGenerated: true; aiPrompt: string}) => {
    upload(file, {noun: type === 'image' ? 'picture' : 'file', title: more && `AI: ${more.aiPrompt}`})
    add(type, {[type]: file, mediaToUpload: file, ...more})
  }
  const pick = async (type: 'image' | 'video', takeNew = false) => {
    Analytics.logEvent('touch_dynamic_uploadMedia', {type, takeNew})
    const uri = await Util.pickMedia({type, takeNew}).catch(() => null)
    if (uri === null) return showDialog({title: 'Enable camera permissions to continue'})
    Analytics.logEvent('action_dynamic_uploadedMedia', {type, takeNew, uri})
    addFile(type, uri)
  }
  const suggestComputer = (what: string) => {
    if (isDesktop) return
    const message = `${what} is way easier on your computer. Consider using the web version of Vantilo for this.`
    showDialog({title: 'Heads up!', message})
  }
  const addFeed = () => {
    suggestComputer('Adding a data feed')
    const {data_source_start, data_source_example_text, data_source_end} = contentItemTemplates()
    insert(blocks.length, data_source_start, data_source_example_text, data_source_end)
  }

  const hasAI = !isForm && !Rex.getConfig()?.aiDisabled
  const pointer = [styles.pointer, {opacity: isScrolling ? 1 : 0}]
  return (
    <>
      {/* Hidden while the palette is open, which would cover it. */}
      {hasAI && conversation.isOpen && !isPicking ? <AIPanel conversation={conversation} /> : null}
      <View style={styles.list}>
        <DraggableList
          list={scroller}
          data={blocks}
          renderItem={renderItem}
          showDropIndicator
          disabled={isBusy}
          onDragEnd={({data}) => dispatch({do: 'arrange', keys: data.map(({key}) => key)})}
          scroll={{
            onScroll: follow,
            onContentSizeChange: comeBack,
            contentContainerStyle: styles.content,
            keyboardShouldPersistTaps: 'always',
            showsVerticalScrollIndicator: false,
          }}
        />
        <View style={[pointer, styles.left]} />
        <View style={[pointer, styles.right]} />
      </View>
      <ScrollsAway value={false}>
        <KeyboardToolbar components={tools} />
        <EditorButtons
          conversation={conversation}
          hasAI={hasAI}
          // The buttons stay behind the sheet, since the focus returns to the one that opened it.
          isHidden={open !== null}
          add={() => {
            goOn()
            find()
            setIsPicking(true)
          }}
        />
        {isPicking ? (
          <BottomSheetModal
            onClose={() => setIsPicking(false)}
            content={
              <Palette
                isForm={isForm}
                hasProducts={products.length > 0}
                add={add}
                addFeed={addFeed}
                addHTML={() => {
                  suggestComputer('Embedding HTML')
                  add('html')
                }}
                pick={(type, takeNew) => void pick(type, takeNew)}
                drawWithAI={() => {
                  setIsPicking(false)
                  setIsDrawing(true)
                }}
                askForHelp={() => navigation.push('help')}
                editAsText={editAsText}
              />
            }
          />
        ) : null}
        <AIImageGenerationModal
          visible={isDrawing}
          onClose={() => setIsDrawing(false)}
          onImageGenerated={(image, aiPrompt) => addFile('image', image, {isAIGenerated: true, aiPrompt})}
        />
      </ScrollsAway>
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
    top: aim - 12,
    borderTopWidth: 12,
    borderBottomWidth: 12,
    borderColor: 'transparent',
    pointerEvents: 'none',
  },
  left: {left: 3 + margin, borderLeftWidth: 16, borderLeftColor: color},
  right: {right: 3 + margin, borderRightWidth: 16, borderRightColor: color},
})
