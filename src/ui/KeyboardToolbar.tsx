import {type ReactNode, useEffect, useState} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {useInsetBelowKeyboard} from '#/device/insets'
import {keepFocusProps, listenToKeyboard} from '#/device/keyboard'
import {DoneButton} from './DoneButton'
import {ToolRow} from './ToolRow'

/** Editing buttons directly above the keyboard. Hidden in browsers, which don't report the height of their keyboard. */
export function KeyboardToolbar({components}: {components?: ReactNode[] | null}) {
  const [keyboardHeight, setKeyboardHeight] = useState<number | null>(null)
  useEffect(() => listenToKeyboard(setKeyboardHeight), [])
  const inset = useInsetBelowKeyboard()

  if (!keyboardHeight || !components?.length) return null

  return (
    <View style={[styles.bar, {bottom: keyboardHeight + inset}]} role="toolbar" {...keepFocusProps}>
      <ToolRow scrollIndicatorInsets={{right: 1}}>{components}</ToolRow>
      <DoneButton label="Hide keyboard" onPress={Keyboard.dismiss} />
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: 'white',
  },
})
