import {StyleSheet} from 'react-native'
import {FitText} from './FitText'
import {blackOrWhiteOn} from './readable'
import {Style} from './Style'
import {Touchable} from './Touchable'

type Props = {text: string; label?: string; color?: string; disabled?: boolean; onPress: () => void}

/** A small button that helps to fill in a field. */
export function FieldButton({text, label, color, disabled, onPress}: Props) {
  return (
    <Touchable
      style={[Style.get('button'), styles.button, color ? {backgroundColor: color} : null]}
      hitSlop={8}
      accessibilityLabel={label}
      disabled={disabled}
      onPress={onPress}
    >
      <FitText
        style={[
          Style.get('normalButtonText'),
          {fontSize: 16},
          color ? {color: blackOrWhiteOn(color), fontWeight: 'bold'} : null,
        ]}
      >
        {text}
      </FitText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  button: {
    width: '50%',
    minHeight: 16,
    marginHorizontal: 0,
    alignSelf: 'flex-start',
    borderRadius: 30,
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.15)',
  },
})
