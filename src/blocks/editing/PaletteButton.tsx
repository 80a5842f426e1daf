import {type DimensionValue, StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {FitText} from '#/ui/FitText'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'

type Props = {text: string; icon?: string; width: DimensionValue; isPlain?: boolean; onPress: () => void}

const color = Glob.get('vantiloColor')

/** One of many things to add: small, and outlined unless it is plain. */
export const PaletteButton = ({text, icon, width, isPlain, onPress}: Props) => (
  <Touchable style={[styles.button, {width}, isPlain && {backgroundColor: color}]} onPress={onPress}>
    {icon ? <Icon icon={icon} size={18} color={color} /> : null}
    <FitText style={[styles.text, isPlain && {color: 'white'}]}>{text}</FitText>
  </Touchable>
)

const styles = StyleSheet.create({
  button: {
    minHeight: 44,
    margin: 4,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: color,
    borderRadius: 22,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  text: {flexShrink: 1, fontSize: 14, color},
})
