import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ListedBlock} from '#/core/blocks'
import {grabCursor} from '#/device/grabCursor'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {Icon} from '#/ui/icons/Icon'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import type {ListAction} from './blockListReducer'
import {blockName} from './blockName'
import type {EditorProps} from './editorProps'

type Props = {
  block: ListedBlock
  index: number
  state: EditorProps['state']
  isDragged: boolean
  dispatch: (action: ListAction) => void
}

/** The handle of a block: holding it drags the block, and a tap opens a menu to duplicate or delete it. */
export function BlockMenu({block, index, state, isDragged, dispatch}: Props) {
  const {key} = block
  const [menu, setMenu] = useState<'open' | 'confirmDelete' | null>(null)
  // An open block is wider and takes the space of the handle. Locked blocks keep that space empty, so that they don't
  // move while another block is open.
  if (state === 'open') return null
  if (state === 'locked') return <View style={styles.handle} />

  const toggle = () => {
    Analytics.logEvent(`touch_editableItemWrapper_${menu ? 'hide' : 'show'}Menu`)
    setMenu(menu ? null : 'open')
  }
  const duplicate = () => {
    Analytics.logEvent('touch_dynamic_duplicateItem')
    haptics.selection()
    setMenu(null)
    // Only form questions use `copyID`: their answers are stored by the question's id.
    dispatch({type: 'duplicate', key, copyKey: `${key}-${Math.random()}`, copyID: Util.generateRandomCode(10)})
  }
  const remove = () => {
    Analytics.logEvent('touch_dynamic_deleteItem')
    haptics.selection()
    dispatch({type: 'remove', key})
  }

  return (
    <View style={styles.place}>
      {menu ? (
        <View style={styles.menu}>
          {menu === 'open' ? (
            <>
              <Touchable accessibilityLabel="Duplicate" style={[styles.button, styles.copy]} onPress={duplicate}>
                <Icon set="MaterialCommunityIcons" name="content-copy" size={24} color="#2563eb" />
              </Touchable>
              <Touchable
                accessibilityLabel="Delete this block"
                style={[styles.button, styles.trash]}
                onPress={() => setMenu('confirmDelete')}
              >
                <Icon set="FontAwesome" name="trash-o" size={24} color={Glob.get('dangerRed')} />
              </Touchable>
            </>
          ) : (
            <Touchable style={[styles.button, styles.confirm]} onPress={remove}>
              <Text style={styles.delete}>Delete</Text>
            </Touchable>
          )}
        </View>
      ) : null}
      <Touchable
        accessibilityLabel={menu ? 'Close the menu' : `Move, copy or delete ${blockName(block, index)}`}
        aria-expanded={menu !== null}
        // A long press drags the block. Without `onLongPress`, it would also count as a tap.
        delayLongPress={200}
        onLongPress={() => {}}
        onPress={toggle}
        style={[styles.handle, grabCursor(isDragged), !isDragged && styles.shaded]}
      >
        <Icon set="Ionicons" name={menu ? 'close' : 'reorder-three'} size={30} color="gray" />
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  place: {justifyContent: 'center', zIndex: 1},
  handle: {width: 50, height: 44, borderRadius: 10, alignItems: 'center', justifyContent: 'center'},
  shaded: {backgroundColor: 'white', ...shadow(0.1, 6)},
  menu: {position: 'absolute', right: 50, flexDirection: 'row'},
  button: {width: 50, height: 60, alignItems: 'center', justifyContent: 'center', ...shadow(0.15, 6)},
  copy: {backgroundColor: '#dbeafe', borderTopLeftRadius: 10, borderBottomLeftRadius: 10},
  trash: {backgroundColor: '#fee2e2'},
  confirm: {width: 75, borderRadius: 10, backgroundColor: Glob.get('dangerRed')},
  delete: {color: 'white', fontWeight: 'bold'},
})
