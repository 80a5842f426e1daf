/*
 * Draws a button with a plus icon, as a compact pill or across the full width.
 */
import {StyleSheet} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {readableOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {accentColor} from './accent'

/**
 * Without a color, the accent is looked up at each render, as default values are evaluated per
 * call.
 */
type Props = {text: string; color?: string; isWide?: boolean; onPress: () => void}

/** Adds something. */
export function SmallButton({text, color = accentColor(), isWide, onPress}: Props) {
  // Derived from the background, so that icon and text stay readable on whatever color the caller
  // passes.
  const textColor = readableOn(color)
  return (
    <Touchable style={[styles.button, {backgroundColor: color}, isWide && styles.wide]} onPress={onPress}>
      <Icon set="MaterialIcons" name="add" size={isWide ? 24 : 18} color={textColor} />
      <Text style={[styles.text, isWide && styles.wideText, {color: textColor}]}>{text}</Text>
    </Touchable>
  )
}

/**
 * The wide styles override the base ones, so they have to come later in the style arrays.
 */
const styles = StyleSheet.create({
  button: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: 18,
  },
  wide: {width: '100%', minHeight: 48, borderRadius: 12},
  text: {fontSize: 14, fontWeight: '600'},
  wideText: {fontSize: 16},
})
