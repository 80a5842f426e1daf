import {ActivityIndicator, StyleSheet} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useBusy} from '#/ui/useBusy'

type Props = {
  text: string
  /** Name of a material icon. */
  icon: string
  /** Fill color. Without it, the button is outlined. */
  color?: string
  isWide?: boolean
  onPress: () => unknown
}

/** A small button for one section of a screen. */
export function SectionButton({text, icon, color, isWide, onPress}: Props) {
  const {isBusy, run} = useBusy(onPress)
  const textColor = color ? blackOrWhiteOn(color) : palette.cardText
  return (
    <Touchable
      style={[styles.button, color ? {backgroundColor: color} : styles.outlined, isWide && styles.wide]}
      hitSlop={6}
      aria-busy={isBusy}
      disabled={isBusy}
      onPress={run}
    >
      {isBusy ? (
        <ActivityIndicator aria-hidden size="small" color={textColor} />
      ) : (
        <Icon set="MaterialIcons" name={icon} size={isWide ? 24 : 18} color={textColor} />
      )}
      <Text style={[styles.text, isWide && styles.wideText, {color: textColor}]}>{text}</Text>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: 18,
  },
  outlined: {alignSelf: 'flex-start', borderWidth: 1, borderColor: palette.borderStrong},
  wide: {width: '100%', minHeight: 48, borderRadius: 12},
  text: {fontSize: 14, fontWeight: '600'},
  wideText: {fontSize: 16},
})
