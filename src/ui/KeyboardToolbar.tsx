import {Children, type ReactNode, useEffect, useState} from 'react'
import {Keyboard, ScrollView, StyleSheet, View} from 'react-native'
import {keepsFocus, listenToKeyboard} from '#/device/keyboard'
import {Rex} from '#/services/Rex'
import {readableOn} from './readable'
import {Text} from './Text'
import {Touchable} from './Touchable'

/** Editing buttons on top of the keyboard, while there are any. */
export function KeyboardToolbar({components}: {components?: ReactNode[] | null}) {
  const [keyboardHeight, setKeyboardHeight] = useState<number | null>(null)
  useEffect(() => listenToKeyboard(setKeyboardHeight), [])

  if (keyboardHeight === null || !components?.length) return null

  const backgroundColor = Rex.getConfig()?.colors?.button
  return (
    <View style={[styles.bar, {bottom: keyboardHeight}]} role="toolbar" {...keepsFocus}>
      <ScrollView
        horizontal
        keyboardShouldPersistTaps="always"
        scrollIndicatorInsets={{right: 1}}
        contentContainerStyle={styles.buttons}
      >
        {Children.toArray(components)}
      </ScrollView>
      <Touchable accessibilityLabel="Hide keyboard" style={[styles.done, {backgroundColor}]} onPress={Keyboard.dismiss}>
        <Text style={[styles.check, {color: readableOn(backgroundColor)}]}>✓</Text>
      </Touchable>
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
  buttons: {alignItems: 'center'},
  done: {width: 36, height: 36, margin: 10, borderRadius: 18, alignItems: 'center', justifyContent: 'center'},
  check: {fontSize: 18, fontWeight: 'bold'},
})
