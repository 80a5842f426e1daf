import {type ReactNode, useId} from 'react'
import {ActivityIndicator, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {buttonColor} from './accentColor'
import {FitText} from './FitText'
import {useAccent, useFill} from './ground'
import {Icon} from './icons/Icon'
import {markedNew, NotificationPulse} from './NotificationPulse'
import {readableOn} from './readable'
import {Style} from './Style'
import {Text} from './Text'
import {Touchable} from './Touchable'

/** What a button says and does, however it is drawn. */
export type ButtonBody = {
  text?: ReactNode
  /** The button's name for screen readers, where the text may be missing. */
  accessibilityLabel?: string
  onPress?: () => void
  disabled?: boolean
  isBusy?: boolean
  showError?: boolean
  errorMessage?: string
}

export type ButtonLook = {
  /** A catalogue id, or a font and the name of a glyph in it. */
  icon?: string | {set: string; name: string}
  color?: string
  small?: boolean
  flat?: boolean
  outline?: boolean
  /** Faint and disabled, since something is still missing. */
  asleep?: boolean
  align?: 'left' | 'right'
  noMargin?: boolean
  flexibleWidth?: boolean
  multiline?: boolean
  showNotification?: boolean
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/** Width by size of the widest icon, so that the labels of a list of buttons begin below each other. */
const widestIcon = 1.25
/** Letters beside an icon, for which the narrowest phones have less room. */
const longLabel = Glob.get('dimensions').width < 360 ? 18 : 20
/** Makes a flat button 44 points high for a finger; the next one begins beyond it. */
const flatReach = {top: 8, bottom: 8}

/** A button in its colour, or with a border in it. `alignLeft`: its label begins at the left. */
export function FilledButton({
  text,
  accessibilityLabel,
  onPress,
  disabled,
  asleep,
  isBusy,
  alignLeft,
  icon,
  color: given,
  small,
  flat,
  outline,
  align,
  noMargin,
  flexibleWidth,
  multiline,
  showError,
  errorMessage,
  showNotification,
  style,
  textStyle,
}: ButtonBody & ButtonLook & {alignLeft?: boolean}) {
  const id = useId()
  const {backgroundColor, boxShadow} = StyleSheet.flatten(style) ?? {}
  const color = String(given || backgroundColor || buttonColor())
  const fill = useFill(color)
  const accent = useAccent(color)
  const labelColor = outline ? accent : readableOn(color)
  const iconColor = StyleSheet.flatten(textStyle)?.color ?? labelColor
  const Label = multiline ? Text : FitText
  const iconMargin = {marginHorizontal: small ? 10 : 15}
  const iconSize = small ? 18 : 24
  // A long label needs the room itself.
  const isLong = alignLeft || (typeof text === 'string' && text.length > (small ? 13 : longLabel))

  return (
    <Touchable
      accessibilityLabel={accessibilityLabel}
      {...(showNotification && markedNew(id))}
      onPress={onPress}
      disabled={disabled}
      aria-busy={isBusy}
      hitSlop={flat ? flatReach : undefined}
      style={[
        Style.get('button'),
        // A shadow sets it off well enough.
        boxShadow ? {backgroundColor: color} : fill,
        align && {alignSelf: align === 'left' ? 'flex-start' : 'flex-end', marginHorizontal: noMargin ? 0 : 15},
        small && {width: '20%', minWidth: 180},
        flat && {minHeight: 25},
        outline && {backgroundColor: 'transparent', borderWidth: 1, borderColor: accent},
        flexibleWidth && {flex: 1, minWidth: 0},
        style,
        asleep && {opacity: 0.3},
        showError && {borderColor: 'red', borderWidth: 3, marginBottom: 30},
      ]}
    >
      <View style={styles.content}>
        {icon || isBusy ? (
          <View style={[iconMargin, alignLeft && {minWidth: widestIcon * iconSize, alignItems: 'center'}]}>
            {isBusy ? (
              <ActivityIndicator aria-hidden size="small" color={iconColor} />
            ) : (
              <Icon
                {...(typeof icon === 'string' ? {icon} : icon)}
                size={iconSize}
                color={iconColor ? String(iconColor) : undefined}
              />
            )}
          </View>
        ) : null}
        {text ? (
          <Label
            style={[
              Style.get('normalButtonText'),
              alignLeft && {textAlign: 'left'},
              {color: labelColor},
              small && {fontSize: 16},
              flat && {fontSize: 14},
              textStyle,
            ]}
          >
            {text}
          </Label>
        ) : null}
        {text && (icon || isBusy) ? <View style={isLong ? styles.edge : styles.counterweight} /> : null}
      </View>
      {showError && errorMessage ? <Text style={[styles.error, {top: flat ? 35 : 50}]}>{errorMessage}</Text> : null}
      {showNotification ? <NotificationPulse id={id} size={small ? 30 : 40} offset={small ? 8 : 12} /> : null}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  content: {width: '100%', flexDirection: 'row', alignItems: 'center', justifyContent: 'center'},
  counterweight: {marginHorizontal: 15},
  edge: {width: 8},
  error: {position: 'absolute', color: 'red'},
})
