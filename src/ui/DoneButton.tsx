import {StyleSheet} from 'react-native'
import {appColorOnWhite} from './appColors'
import {blackOrWhiteOn} from './readable'
import {Text} from './Text'
import {Touchable} from './Touchable'

/** A round button that ends editing a text. */
export function DoneButton({label, onPress}: {label: string; onPress: () => void}) {
  const backgroundColor = appColorOnWhite()
  return (
    <Touchable accessibilityLabel={label} style={[styles.circle, {backgroundColor}]} onPress={onPress}>
      <Text style={[styles.check, {color: blackOrWhiteOn(backgroundColor)}]}>✓</Text>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  circle: {width: 36, height: 36, margin: 10, borderRadius: 18, alignItems: 'center', justifyContent: 'center'},
  check: {fontSize: 18, fontWeight: 'bold'},
})
