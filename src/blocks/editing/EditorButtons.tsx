import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {FloatingActionButton} from '#/ui/FloatingActionButton'
import {Icon} from '#/ui/icons/Icon'
import {build} from '#build/build'
import type {Conversation} from './ai/useConversation'

type Props = {
  conversation: Conversation
  hasAI: boolean
  /** True while a block is being edited. */
  isHidden: boolean
  onAdd: () => void
}

const {width, fullWidth} = Glob.get('dimensions')
const color = Glob.get('vantiloColor')

/** The floating buttons of the screen editor: add a block, Vantilo AI and help. */
export function EditorButtons({conversation, hasAI, isHidden, onAdd}: Props) {
  const [isHelpOpen, setIsHelpOpen] = useState(false)
  if (isHelpOpen) return <BottomSheetModal url={build.screenEditingHelpURL} onClose={() => setIsHelpOpen(false)} />
  if (isHidden) return null

  const {isOpen, isBusy, toggle} = conversation
  return (
    <>
      {isBusy ? null : (
        <FloatingActionButton
          label="Add a block"
          icon={<Icon icon="plus" size={40} color={color} />}
          style={styles.add}
          onPress={() => {
            Analytics.logEvent('touch_dynamic_addItemFloatingActionButton')
            onAdd()
          }}
        />
      )}
      {hasAI && !isBusy ? (
        <FloatingActionButton
          label={isOpen ? 'Close Vantilo AI' : 'Vantilo AI'}
          icon={
            <Icon
              set="MaterialCommunityIcons"
              name={isOpen ? 'robot-off-outline' : 'robot-happy-outline'}
              size={26}
              color={color}
            />
          }
          style={styles.ai}
          onPress={toggle}
        />
      ) : null}
      <FloatingActionButton
        label="Help"
        icon={<Icon set="MaterialIcons" name="question-mark" size={26} />}
        style={styles.help}
        onPress={() => {
          Analytics.logEvent('touch_dynamic_helpFloatingActionButton')
          setIsHelpOpen(true)
        }}
      />
    </>
  )
}

/** The space on each side of the blocks, which are a centred column in wide windows. */
const margin = (fullWidth - width) / 2

const styles = StyleSheet.create({
  add: {left: 30 + margin, backgroundColor: 'white'},
  ai: {left: 120 + margin, width: 50, height: 50, backgroundColor: 'white'},
  help: {right: 30 + margin, width: 50, height: 50, backgroundColor: color},
})
