import {type ReactNode, useId} from 'react'
import {ActivityIndicator, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle} from 'react-native'
import {glob} from '#/core/glob'
import {Analytics} from '#/services/Analytics'
import {buttonColor} from './accentColor'
import {type ButtonOptions, buttonActions, buttonIcons} from './buttonActions'
import {FitText} from './FitText'
import {useAccent, useFill, useHeadingColor} from './ground'
import {Icon} from './icons/Icon'
import {markedNew, NotificationPulse} from './NotificationPulse'
import {readableOn} from './readable'
import {Style} from './Style'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {useBusy} from './useBusy'

type ButtonProps = {
  text?: ReactNode
  /** Its name for those who can't see it, where the text may be missing. */
  accessibilityLabel?: string
  /** While the promise that it gives is open, the button spins and can't be pressed. */
  onPress?: () => unknown
  /** In place of the text meanwhile; empty where a small button has no room beside the spinner. */
  busyText?: string
  /** What it began elsewhere, such as a dialog, isn't over yet. */
  isBusy?: boolean
  disabled?: boolean
  /** Disabled, and faint for that: something is still missing. */
  asleep?: boolean
  /** Calls, writes an e-mail or a text message by itself, unless `onPress` says otherwise. */
  type?: string
  options?: ButtonOptions & {alignLeft?: boolean}
  /** A catalogue id, or a font and the name of a glyph in it. */
  icon?: string | {set: string; name: string}
  color?: string
  small?: boolean
  flat?: boolean
  outline?: boolean
  align?: 'left' | 'right'
  noMargin?: boolean
  flexibleWidth?: boolean
  multiline?: boolean
  showError?: boolean
  errorMessage?: string
  showNotification?: boolean
  isLinkStyle?: boolean
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

const {dimensions} = glob
/** For its size. In a list of buttons all labels begin below each other. */
const widestIcon = 1.25
/** Makes a flat button 44 points high for a finger; the next one begins beyond it. */
const flatReach = {top: 8, bottom: 8}

export function Button(props: ButtonProps) {
  const {text = 'Submit', busyText = text, type = 'default', options = {}, errorMessage, isLinkStyle} = props
  const act = props.onPress ?? buttonActions[type]?.(options, errorMessage)
  const {isBusy: isActing, run} = useBusy(() => {
    Analytics.logEvent('touch_button', {text, type, options})
    return act?.()
  })
  const isBusy = isActing || Boolean(props.isBusy)
  const Body = isLinkStyle ? LinkRow : Filled
  return (
    <Body
      {...props}
      disabled={props.disabled || props.asleep || isBusy}
      isBusy={isBusy}
      text={isBusy ? busyText : text}
      options={options}
      icon={props.icon || buttonIcons[type]}
      onPress={act && run}
    />
  )
}

type BodyProps = ButtonProps & {options: ButtonOptions & {alignLeft?: boolean}; onPress?: () => void; isBusy: boolean}

function Filled({
  text,
  accessibilityLabel,
  onPress,
  disabled,
  asleep,
  isBusy,
  options,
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
}: BodyProps) {
  const configured = buttonColor()
  const fill = useFill(configured)
  const id = useId()
  const color = given || StyleSheet.flatten(style)?.backgroundColor || configured
  const accent = useAccent(String(color))
  const labelColor = outline ? accent : readableOn(color)
  const iconColor = StyleSheet.flatten(textStyle)?.color ?? labelColor
  const Label = multiline ? Text : FitText
  const iconMargin = {marginHorizontal: small ? 10 : 15}
  const iconSize = small ? 18 : 24
  // A long label needs the room itself.
  const isLong = options.alignLeft || (typeof text === 'string' && text.length > (small ? 13 : 21))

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
        color === configured ? fill : {backgroundColor: color},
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
          <View style={[iconMargin, options.alignLeft && {minWidth: widestIcon * iconSize, alignItems: 'center'}]}>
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
              options.alignLeft && {textAlign: 'left'},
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

/** A row of a list-like menu. */
function LinkRow({text, accessibilityLabel, onPress, disabled, isBusy, showError, errorMessage}: BodyProps) {
  const color = useHeadingColor()
  return (
    <Touchable
      activeOpacity={0.7}
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      disabled={disabled}
      aria-busy={isBusy}
    >
      <View style={styles.link}>
        <Text style={{fontSize: 20, color, marginVertical: 15}}>{text}</Text>
        <View style={styles.chevron}>
          {isBusy ? (
            <ActivityIndicator aria-hidden size="small" color={color} />
          ) : (
            <Icon set="Entypo" name="chevron-thin-right" size={20} color={color} />
          )}
        </View>
      </View>
      <View style={[styles.separator, showError && {backgroundColor: 'red'}]} />
      {showError && errorMessage ? <Text style={[styles.error, styles.errorInRow]}>{errorMessage}</Text> : null}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  content: {width: '100%', flexDirection: 'row', alignItems: 'center', justifyContent: 'center'},
  counterweight: {marginHorizontal: 15},
  edge: {width: 8},
  error: {position: 'absolute', color: 'red'},
  errorInRow: {top: 40, left: 20, fontSize: 11, lineHeight: 13},
  link: {
    width: '90%',
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    alignSelf: 'flex-end',
    marginRight: 20,
  },
  chevron: {
    marginVertical: 15,
    marginRight: 0.04 * dimensions.width,
    height: 0.03 * dimensions.height,
    justifyContent: 'center',
  },
  separator: {
    height: 1,
    width: 0.9 * dimensions.width,
    alignSelf: 'flex-end',
    marginRight: 20,
    backgroundColor: glob['very light gray'],
  },
})
