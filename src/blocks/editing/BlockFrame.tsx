import {memo, useMemo} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Block, ListedBlock} from '#/core/blocks'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {PostSkeleton} from '#/ui/PostSkeleton'
import {shadow} from '#/ui/Style'
import {Touchable} from '#/ui/Touchable'
import {BlockEditor} from './BlockEditor'
import {BlockMenu} from './BlockMenu'
import type {ListAction} from './blockListReducer'
import {applyChange, type EditActions, type EditorProps} from './editorProps'

/**
 * The list's callbacks for its blocks. This object must have a stable identity, or each change would re-render all
 * blocks.
 */
export type FrameActions = {
  dispatch: (action: ListAction) => void
  /** Shows the buttons of the open block above the keyboard. */
  showTools: EditActions['showTools']
  /** Opens the menu for new blocks, to insert one below the block with this index. */
  openAddMenu: (index: number) => void
  onHeight: (key: string, height: number) => void
}

type Props = {
  block: ListedBlock
  index: number
  state: EditorProps['state']
  isDragged: boolean
  /** True if the next new block will be inserted below this one. */
  isInsertionPoint: boolean
  actions: FrameActions
}

const color = Glob.get('vantiloColor')

/** A block in the editor, with its menu and a button to insert another one below. */
export const BlockFrame = memo(function BlockFrame({block, index, state, isDragged, isInsertionPoint, actions}: Props) {
  const {key} = block
  const {dispatch, showTools, openAddMenu, onHeight} = actions
  const edit = useMemo(
    (): EditActions => ({
      open: () => dispatch({type: 'open', key}),
      close: () => dispatch({type: 'close', key}),
      showTools,
      change: change =>
        dispatch({
          type: 'change',
          key,
          // Keeps the block's key, and fields that this version of the program doesn't know.
          change: previous => ({...applyChange(previous as unknown as Block, change), key}),
        }),
    }),
    [key, dispatch, showTools],
  )
  const isClosed = state === 'closed'
  return (
    <View onLayout={({nativeEvent}) => onHeight(key, nativeEvent.layout.height)}>
      <View style={[styles.row, isDragged && styles.raised]}>
        <View style={styles.block}>
          <BlockEditor block={block} edit={edit} state={state} />
        </View>
        <BlockMenu block={block} index={index} state={state} isDragged={isDragged} dispatch={dispatch} />
      </View>
      {isClosed && !isDragged ? (
        <View style={styles.insertion}>
          <View style={styles.line} />
          <Touchable
            accessibilityLabel="Add below"
            hitSlop={6}
            style={styles.plus}
            onPress={() => {
              Analytics.logEvent('touch_editableItemWrapper_addItemLowerButton')
              openAddMenu(index)
            }}
          >
            <Icon icon="plus" size={18} />
          </Touchable>
          <View style={styles.line} />
        </View>
      ) : (
        <View style={styles.gap} />
      )}
      {isInsertionPoint ? (
        <View style={styles.next}>
          <PostSkeleton />
        </View>
      ) : null}
    </View>
  )
})

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center'},
  raised: {backgroundColor: 'white', borderRadius: 10, ...shadow(0.2, 10)},
  block: {flex: 1},
  insertion: {height: 28, flexDirection: 'row', alignItems: 'center'},
  line: {flex: 1, height: 1, backgroundColor: color},
  plus: {
    width: 40,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color,
    ...shadow(0.2, 5),
  },
  gap: {height: 28},
  next: {width: '100%', paddingTop: 10, backgroundColor: '#e0e7ff'},
})
