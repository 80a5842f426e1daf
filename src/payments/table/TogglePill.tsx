import {appColorOnWhite} from '#/ui/appColors'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {CheckboxIcon} from './CheckboxIcon'
import {pillStyles} from './pillStyles'

type Props = {label: string; isOn: boolean; onPress: () => void}

/** A filter that is on or off. */
export function TogglePill({label, isOn, onPress}: Props) {
  const accent = appColorOnWhite()
  const color = blackOrWhiteOn(accent)
  return (
    <Touchable
      accessibilityRole="checkbox"
      aria-checked={isOn}
      style={[pillStyles.pill, isOn && {backgroundColor: accent}]}
      onPress={onPress}
    >
      <CheckboxIcon isChecked={isOn} size={18} color={accent} borderColor={isOn ? color : undefined} />
      <Text style={[pillStyles.text, isOn && {color}]}>{label}</Text>
    </Touchable>
  )
}
