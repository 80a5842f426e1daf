import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useRestoreFocus} from '#/device/focus'
import {useBottomInset} from '#/device/insets'
import {keepFocusProps, listenToKeyboard} from '#/device/keyboard'
import {Glob} from '#/services/Glob'
import {useAccentColor} from '#/ui/background'
import {Icon} from '#/ui/icons/Icon'
import {TextInput} from '#/ui/TextInput'
import {Touchable} from '#/ui/Touchable'
import {useWarnBeforeUnload} from '#/ui/useAskBeforeLeaving'
import {useRestorableDraft} from '#/ui/useRestorableDraft'

type Props = {
  /** Key of the saved draft, which is restored when the user returns to the chat. */
  draftKey?: string
  placeholder: string
  accent: string
  /** The user has just pressed "Reply", so the field gets the focus. */
  autoFocus: boolean
  onSend: (text: string) => void
}

const iconSize = Glob.deviceHasTabletDimensions() ? 42 : 26

/** The input field of a chat. */
export function Composer({draftKey, placeholder, accent, autoFocus, onSend}: Props) {
  const {draft: text, setDraft: setText} = useRestorableDraft(`chat ${draftKey}`, () => '', {savesUnsent: true})
  useWarnBeforeUnload(text.trim() !== '')
  const [isKeyboardOpen, setIsKeyboardOpen] = useState(false)
  useEffect(() => listenToKeyboard(height => setIsKeyboardOpen(height !== null)), [])
  const inset = useBottomInset()

  const send = () => {
    setText('')
    onSend(text.trim())
  }
  return (
    <View style={[styles.bar, {paddingBottom: 8 + (isKeyboardOpen ? 0 : inset)}]}>
      <View style={styles.field}>
        <TextInput
          autoFocus={autoFocus}
          multiline
          maxLength={10_000}
          numberOfLines={2}
          style={styles.input}
          value={text}
          onChangeText={setText}
          placeholder={placeholder}
          accessibilityLabel={placeholder}
          selectionColor={accent}
        />
        {text.trim() ? <SendButton onPress={send} /> : null}
      </View>
    </View>
  )
}

/** Shown while there is text to send. If it has the focus when it disappears, the focus returns to the field. */
function SendButton({onPress}: {onPress: () => void}) {
  const color = useAccentColor()
  useRestoreFocus()
  return (
    <View {...keepFocusProps}>
      <Touchable accessibilityLabel="Send" style={styles.send} hitSlop={10} onPress={onPress}>
        <Icon set="MaterialCommunityIcons" name="send" size={iconSize} color={color} />
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {paddingTop: 8, paddingHorizontal: 12, backgroundColor: '#404040'},
  field: {flexDirection: 'row', alignItems: 'center', borderRadius: 20, backgroundColor: 'white'},
  input: {
    flex: 1,
    minHeight: 56,
    maxHeight: 140,
    paddingHorizontal: 16,
    paddingVertical: 8,
    fontSize: 16,
    lineHeight: 20,
  },
  send: {paddingRight: 14},
})
