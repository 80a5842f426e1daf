import {type ReactNode, useId} from 'react'
import {ActivityIndicator, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {buttonColor} from './appColors'
import {useAccentColor, useButtonFill} from './background'
import {FitText} from './FitText'
import {Icon} from './icons/Icon'
import {NotificationPulse, notificationHintProps} from './NotificationPulse'
import {blackOrWhiteOn} from './readable'
import {Style} from './Style'
import {Text} from './Text'
import {Touchable} from './Touchable'

/** Props that all styles of buttons have in common. */
export type CommonButtonProps = {
  text?: ReactNode
  /** Accessible name, if the text may be missing. */
  accessibilityLabel?: string
  onPress?: () => void
  disabled?: boolean
  isBusy?: boolean
  showError?: boolean
  errorMessage?: string
}

export type ButtonLook = {
  /** The id of an icon in the catalogue, or an icon font with the name of a glyph. */
  icon?: string | {set: string; name: string}
  color?: string
  small?: boolean
  flat?: boolean
  outline?: boolean
  /** Makes the button faint, since some input is still missing. */
  isIncomplete?: boolean
  align?: 'left' | 'right'
  noMargin?: boolean
  flexibleWidth?: boolean
  multiline?: boolean
  showNotification?: boolean
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/**
 * Width of the widest icon, relative to the icon size. In a list of buttons, every icon gets this width, so that the
 * labels are aligned.
 */
const widestIcon = 1.25
/** A label beside an icon needs more room if it has more characters than this. The limit is lower on narrow phones. */
const maxShortLabel = Glob.get('dimensions').width < 360 ? 18 : 20
/** Enlarges the touch area of a flat button to 44 points, without overlapping the next one. */
const flatHitSlop = {top: 8, bottom: 8}

/** A filled button, or an outlined one. `alignLeft` aligns its label to the left. */
export function FilledButton({
  text,
  accessibilityLabel,
  onPress,
  disabled,
  isIncomplete,
  isBusy,
  alignLeft,
  icon,
  color: customColor,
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
}: CommonButtonProps & ButtonLook & {alignLeft?: boolean}) {
  const id = useId()
  const {backgroundColor, boxShadow} = StyleSheet.flatten(style) ?? {}
  const color = String(customColor || backgroundColor || buttonColor())
  const fill = useButtonFill(color)
  const accent = useAccentColor(color)
  const labelColor = outline ? accent : blackOrWhiteOn(color)
  const iconColor = StyleSheet.flatten(textStyle)?.color ?? labelColor
  const Label = multiline ? Text : FitText
  const iconMargin = {marginHorizontal: small ? 10 : 15}
  const iconSize = small ? 18 : 24
  // Empty space to the right of the label balances the icon on the left. Long labels get most of this space.
  const needsMoreRoom = alignLeft || (typeof text === 'string' && text.length > (small ? 13 : maxShortLabel))

  return (
    <Touchable
      accessibilityLabel={accessibilityLabel}
      {...(showNotification && notificationHintProps(id))}
      onPress={onPress}
      disabled={disabled}
      aria-busy={isBusy}
      hitSlop={flat ? flatHitSlop : undefined}
      style={[
        Style.get('button'),
        // A button with a shadow needs no border to stand out from the background.
        boxShadow ? {backgroundColor: color} : fill,
        align && {alignSelf: align === 'left' ? 'flex-start' : 'flex-end', marginHorizontal: noMargin ? 0 : 15},
        small && {width: '20%', minWidth: 180},
        flat && {minHeight: 25},
        outline && {backgroundColor: 'transparent', borderWidth: 1, borderColor: accent},
        flexibleWidth && {flex: 1, minWidth: 0},
        style,
        isIncomplete && {opacity: 0.3},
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
        {text && (icon || isBusy) ? <View style={needsMoreRoom ? styles.edge : styles.counterweight} /> : null}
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
