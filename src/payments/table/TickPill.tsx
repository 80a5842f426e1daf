import {accentColor} from '#/ui/accentColor'
import {readableOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {pillStyles} from './pillStyles'
import {TickBox} from './TickBox'

type Props = {label: string; isOn: boolean; onPress: () => void}

/** A filter that is on or off. */
export function TickPill({label, isOn, onPress}: Props) {
  const accent = accentColor()
  const color = readableOn(accent)
  return (
    <Touchable
      accessibilityRole="checkbox"
      aria-checked={isOn}
      style={[pillStyles.pill, isOn && {backgroundColor: accent}]}
      onPress={onPress}
    >
      <TickBox isTicked={isOn} size={18} color={accent} edge={isOn ? color : undefined} />
      <Text style={[pillStyles.text, isOn && {color}]}>{label}</Text>
    </Touchable>
  )
}
