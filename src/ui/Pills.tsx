import {ScrollView, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {haptics} from '#/device/haptics'
import {horizontalWheelProps} from '#/device/horizontalWheelProps'
import {appColorOnWhite} from './appColors'
import {palette} from './palette'
import {blackOrWhiteOn} from './readable'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props<Key extends string> = {
  pills: readonly {key: Key; text: string}[]
  selected: Key
  onSelect: (key: Key) => void
  /** Accessible name of the group. */
  label?: string
  /** Wraps the pills into several lines instead of scrolling. */
  wraps?: boolean
  /** Background of the pills that aren't selected. */
  color?: string
  style?: StyleProp<ViewStyle>
}

/** A row of filters, one of which is selected. Scrolls if it is too long. */
export function Pills<Key extends string>({
  pills,
  selected,
  onSelect,
  label,
  wraps,
  color = '#f0f0f0',
  style,
}: Props<Key>) {
  const backgroundColor = appColorOnWhite('black')
  const row = pills.map(({key, text}) => (
    <Touchable
      key={key}
      accessibilityRole="radio"
      aria-checked={key === selected}
      style={[styles.pill, {backgroundColor: key === selected ? backgroundColor : color}]}
      onPress={() => {
        haptics.selection()
        onSelect(key)
      }}
    >
      <Text style={[styles.text, key === selected && [styles.selected, {color: blackOrWhiteOn(backgroundColor)}]]}>
        {text}
      </Text>
    </Touchable>
  ))
  if (wraps) {
    return (
      <View role="radiogroup" accessibilityLabel={label} style={[styles.row, styles.wrapping, style]}>
        {row}
      </View>
    )
  }
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      role="radiogroup"
      accessibilityLabel={label}
      {...horizontalWheelProps}
      style={[styles.scroller, style]}
      contentContainerStyle={styles.row}
    >
      {row}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  scroller: {flexGrow: 0},
  row: {gap: 8, paddingHorizontal: 16, paddingVertical: 8},
  wrapping: {flexDirection: 'row', flexWrap: 'wrap'},
  pill: {paddingHorizontal: 14, paddingVertical: 8, borderRadius: 20},
  text: {fontSize: 14, color: palette.textMuted},
  selected: {fontWeight: 'bold'},
})
