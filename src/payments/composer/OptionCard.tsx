/*
 * Draws one choice as a card with a title, an explanation and a ring that is filled when it is
 * selected. The card keeps no state: the parent says whether it is selected and reacts to the
 * press.
 */
import {StyleSheet, View} from 'react-native'
import {getTranslucentColor} from '#/core/colors'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint, visibleColorOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {composerAccent} from './accent'

/**
 * Without an icon, the padding and the title are smaller too.
 */
type Props = {title: string; text: string; icon?: string; isSelected: boolean; onPress: () => void}

/** A radio button with an explanation. It is smaller without an icon. */
export function OptionCard({title, text, icon, isSelected, onPress}: Props) {
  const accent = composerAccent()
  // Two variants of the accent are needed: this one has to stand out as a border and a dot, the
  // next one has to be readable as text on the tint.
  const borderColor = visibleColorOn('white', accent)
  const selectedColor = asTextOnTint(accent)
  return (
    <Touchable
      accessibilityRole="radio"
      aria-checked={isSelected}
      accessibilityLabel={title}
      style={[
        styles.card,
        !icon && styles.small,
        isSelected && {borderColor, backgroundColor: getTranslucentColor(accent, 0.06)},
      ]}
      onPress={onPress}
    >
      {icon ? (
        <Icon set="MaterialIcons" name={icon} size={26} color={isSelected ? selectedColor : palette.gray} />
      ) : null}
      <View style={styles.words}>
        <Text style={[styles.title, !icon && styles.smallTitle, isSelected && {color: selectedColor}]}>{title}</Text>
        <Text style={styles.text}>{text}</Text>
      </View>
      <View style={[styles.ring, isSelected && {borderColor}]}>
        {isSelected ? <View style={[styles.dot, {backgroundColor: borderColor}]} /> : null}
      </View>
    </Touchable>
  )
}

/**
 * The border is 2 wide in both states, so selecting a card changes its color but not its layout.
 * The ring of 22 has 18 left inside its border, which leaves 3 around the dot of 12.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 14,
    borderWidth: 2,
    borderColor: palette.border,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  small: {padding: 10},
  words: {flex: 1, gap: 2},
  title: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  smallTitle: {fontSize: 15},
  text: {fontSize: 13, lineHeight: 18, color: palette.cardTextMuted},
  ring: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: palette.iconPale,
    borderRadius: 11,
  },
  dot: {width: 12, height: 12, borderRadius: 6},
})
