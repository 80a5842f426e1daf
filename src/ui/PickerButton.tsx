import {StyleSheet, View} from 'react-native'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {text: string; label?: string; icon: string; color?: string; onPress: () => void}

/** Shows the selected value and opens its picker. */
export const PickerButton = ({text, label, icon, color = 'black', onPress}: Props) => (
  <View style={styles.row}>
    <Touchable style={styles.button} accessibilityLabel={label ? `${label}: ${text}` : text} onPress={onPress}>
      <Text style={[styles.text, {color}]}>{text}</Text>
      <Icon icon={icon} size={20} color="gray" />
    </Touchable>
  </View>
)

const styles = StyleSheet.create({
  // Makes the button only as wide as its text.
  row: {flexDirection: 'row'},
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: '#e0e0e0',
    borderRadius: 8,
    backgroundColor: 'white',
  },
  text: {fontSize: 16},
})
