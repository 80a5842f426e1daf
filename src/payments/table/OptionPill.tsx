/*
 * Draws a filter as a pill that turns into a bordered box of radio buttons when it is open. It
 * keeps no state: the parent passes the selected key and whether the box is open, and learns of
 * presses through `onSelect` and `onToggle`. Choosing an option calls only `onSelect`, so the
 * parent must also close the box then.
 */
import {StyleSheet, View} from 'react-native'
import {appColorOnWhite} from '#/ui/appColors'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {pillStyles} from './pillStyles'

/** The first option has the key `all`, and switches the filter off. */
export type Options = readonly {key: string; text: string}[]

type Props = {
  label: string
  options: Options
  /** More options are still loading. */
  isLoading: boolean
  /**
   * Key of the chosen option, or `all` if the filter is off.
   */
  selected: string
  isOpen: boolean
  /**
   * Receives the wanted state: true from the closed pill, false from the close button.
   */
  onToggle: (isOpen: boolean) => void
  onSelect: (value: string) => void
}

/** Shows the chosen option, and expands in place to all of them. */
export function OptionPill({label, options, isLoading, selected, isOpen, onToggle, onSelect}: Props) {
  const accent = appColorOnWhite()
  // Text and icons on the accent color switch between black and white, so that they stay legible
  // whatever the app's color is.
  const color = blackOrWhiteOn(accent)
  if (isOpen) {
    return (
      <View role="radiogroup" accessibilityLabel={label} style={[styles.box, {borderColor: accent}]}>
        {options.map(({key, text}) => {
          const isSelected = key === selected
          return (
            <Touchable
              key={key}
              accessibilityRole="radio"
              aria-checked={isSelected}
              style={[pillStyles.pill, isSelected && {backgroundColor: accent}]}
              onPress={() => onSelect(key)}
            >
              {isSelected ? <Icon set="MaterialIcons" name="check" size={16} color={color} /> : null}
              <Text style={[pillStyles.text, isSelected && {color}]}>{text}</Text>
            </Touchable>
          )
        })}
        <Touchable accessibilityLabel="Close" hitSlop={8} style={styles.close} onPress={() => onToggle(false)}>
          <Icon set="MaterialIcons" name="close" size={18} color={palette.cardTextMuted} />
        </Touchable>
      </View>
    )
  }
  const isActive = selected !== 'all'
  // The selected key can be absent from `options`, for example while they are still being loaded.
  // The pill then says "Loading...", or shows its plain label once loading is over, but stays
  // highlighted because the filter is still on.
  const selectedText = options.find(({key}) => key === selected)?.text ?? (isLoading ? 'Loading...' : label)
  return (
    <Touchable
      aria-expanded={false}
      style={[pillStyles.pill, isActive && {backgroundColor: accent}]}
      onPress={() => onToggle(true)}
    >
      <Text style={[pillStyles.text, isActive && {color}]}>{isActive ? selectedText : label}</Text>
      <Icon set="MaterialIcons" name="chevron-right" size={18} color={isActive ? color : palette.cardText} />
    </Touchable>
  )
}

/**
 * The right padding of 40 keeps the options clear of the close button, which takes up 36: an
 * offset of 10, the icon's 18 and twice 4 of padding.
 */
const styles = StyleSheet.create({
  box: {
    width: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 8,
    padding: 12,
    paddingRight: 40,
    borderWidth: 1,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  close: {position: 'absolute', top: 10, right: 10, padding: 4},
})
