/*
 * Lays out one entry in two columns: the title with its details on the left, the amount with its
 * note on the right. The caller passes finished texts, and both small lines go through
 * `SmallText`.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

/**
 * Without a color, the muted card color is used for both the dot and the text.
 */
type Note = {text: string; color?: string; hasDot?: boolean}

export type EntryTexts = {
  title: string
  /** Shown below the title. */
  detail?: Note
  /**
   * Already formatted, with its currency sign; the row prints it unchanged.
   */
  amount: string
  /** Shown below the amount. */
  note?: Note
  /**
   * Changes only the look of the row and the amount. Any wording about it has to come in `detail`
   * or `note`.
   */
  isOverdue?: boolean
}

type Props = EntryTexts & {
  onPress: () => void
  /** Shown between the title and `detail`. */
  children?: ReactNode
}

/** A row for an invoice, subscription or payment, in a card that lists several. */
export const EntryRow = ({title, detail, amount, note, isOverdue, onPress, children}: Props) => (
  <Touchable style={[styles.row, isOverdue && styles.overdue]} onPress={onPress}>
    <View style={styles.words}>
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      {children}
      {detail ? <SmallText {...detail} /> : null}
    </View>
    <View style={styles.sum}>
      <Text style={[styles.amount, isOverdue && styles.overdueAmount]}>{amount}</Text>
      {note ? <SmallText {...note} /> : null}
    </View>
  </Touchable>
)

/**
 * The dot has the exact color, while the text gets a version adjusted for reading on white, so the
 * two can differ slightly.
 */
const SmallText = ({text, color = palette.cardTextMuted, hasDot}: Note) => (
  <View style={styles.note}>
    {hasDot ? <View style={[styles.dot, {backgroundColor: color}]} /> : null}
    <Text style={[styles.text, {color: asTextOnWhite(color)}]}>{text}</Text>
  </View>
)

/**
 * The negative margin of `row` cancels its padding, so texts line up with the card's content while
 * the background reaches 8 further out. `overdue` must follow `row` in the style array and keeps
 * that alignment: 3 of border plus 5 of padding again make 8.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 14,
    marginHorizontal: -8,
    paddingVertical: 12,
    paddingHorizontal: 8,
    borderTopWidth: 1,
    borderTopColor: palette.borderLight,
  },
  overdue: {paddingLeft: 5, borderLeftWidth: 3, borderLeftColor: '#EF4444', backgroundColor: '#FEF2F2'},
  words: {flex: 1, gap: 3},
  title: {fontSize: 15, fontWeight: '500', color: palette.cardTitle},
  sum: {alignItems: 'flex-end', gap: 3},
  amount: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  overdueAmount: {color: palette.red},
  note: {flexDirection: 'row', alignItems: 'center', gap: 6},
  text: {flexShrink: 1, fontSize: 13},
  dot: {width: 8, height: 8, borderRadius: 4},
})
