/*
 * Draws one record of a list as a tappable card. The component knows nothing about the record's
 * type: `rowOf` turns the record into texts, colours and flags, and the layout uses only those.
 * Words stand on the left, the amount on the right, and the date and state below.
 */
import {StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import {appColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'
import {asTextOnTint, asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {ChildChip, type LoadableChildren} from '../ChildChip'
import type {Row} from './rows'

type Props<Entry> = {
  entry: Entry
  /**
   * Must belong to the same kind as `entry`. It runs on each render, so it should stay cheap and
   * free of side effects.
   */
  rowOf: (entry: Entry) => Row
  childrenByID: LoadableChildren
  onPress: () => void
}

/** An invoice, payment or subscription in a list. */
export function RecordRow<Entry>({entry, rowOf, childrenByID, onPress}: Props<Entry>) {
  // `name`, `email`, `warning` and `purchase` are left out when empty, so they take no space. The
  // amount, date and state are drawn in any case.
  const {name, email, warning, amount, purchase, date, state, isDiscounted, childID} = rowOf(entry)
  // Purple, if the app has no button colour.
  const accent = appColorOnWhite('#805AD5')
  return (
    <Touchable activeOpacity={0.7} style={styles.card} onPress={onPress}>
      <View style={styles.header}>
        <View style={styles.words}>
          {name ? <Text style={styles.name}>{name}</Text> : null}
          {email ? <Text style={styles.detail}>{email}</Text> : null}
          {warning ? <Text style={styles.warning}>{warning}</Text> : null}
          <ChildChip childID={childID} childrenByID={childrenByID} color={accent} />
          {purchase ? <Text style={styles.purchase}>{purchase}</Text> : null}
        </View>
        <View style={styles.sums}>
          {isDiscounted ? <Pill text="Discounted" color={accent} /> : null}
          <Text style={styles.amount}>{amount}</Text>
        </View>
      </View>
      <View style={styles.footer}>
        <Text style={styles.date}>{date}</Text>
        <Pill text={state.word} color={state.color} hasEdge />
      </View>
    </Touchable>
  )
}

/**
 * The border is transparent rather than absent without `hasEdge`. Its width still counts, so pills
 * with and without an edge have the same height.
 */
const Pill = ({text, color, hasEdge}: {text: string; color: string; hasEdge?: boolean}) => (
  <View
    style={[styles.pill, {backgroundColor: getSuperLightColor(color), borderColor: hasEdge ? color : 'transparent'}]}
  >
    <Text style={[styles.pillText, {color: asTextOnTint(color)}]}>{text}</Text>
  </View>
)

/**
 * `marginLeft: 'auto'` in `sums` keeps the amount at the right edge, even when it has wrapped
 * below the words.
 */
const styles = StyleSheet.create({
  card: {
    width: '100%',
    marginBottom: 12,
    padding: 14,
    gap: 10,
    borderWidth: 1,
    borderColor: palette.border,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  header: {flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 4},
  // With large text on a narrow phone, the amount wraps below.
  words: {flexGrow: 1, flexShrink: 1, flexBasis: 120},
  name: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
  detail: {fontSize: 14, color: palette.textMuted},
  warning: {fontSize: 14, fontWeight: '600', color: asTextOnWhite(palette.orange)},
  purchase: {marginTop: 4, fontSize: 14, color: palette.cardText},
  sums: {marginLeft: 'auto', alignItems: 'flex-end', gap: 6},
  amount: {fontSize: 18, fontWeight: 'bold', color: palette.cardTitle},
  footer: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12},
  date: {flexShrink: 1, fontSize: 13, color: palette.textMuted},
  pill: {paddingHorizontal: 10, paddingVertical: 3, borderWidth: 1, borderRadius: 20},
  pillText: {fontSize: 12, fontWeight: '600'},
})
