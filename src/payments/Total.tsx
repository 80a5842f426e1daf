import {StyleSheet, View} from 'react-native'
import {formatTotal} from '#/money/amounts'
import {palette} from '#/ui/palette'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'

/** The total above a list. This total may include records that the list doesn't show. */
export const Total = ({label, cents, note}: {label: string; cents?: number; note?: string}) => (
  <View style={styles.box}>
    {cents === undefined ? (
      <Skeleton width={140} height={34} />
    ) : (
      <Text style={styles.amount}>{formatTotal(cents)}</Text>
    )}
    <Text style={styles.label}>{cents === undefined ? `Calculating ${label}...` : label}</Text>
    {note ? <Text style={styles.note}>{note}</Text> : null}
  </View>
)

const styles = StyleSheet.create({
  box: {alignItems: 'center', gap: 4, padding: 16, borderRadius: 12, backgroundColor: palette.paleBackground},
  amount: {fontSize: 28, lineHeight: 34, fontWeight: 'bold', color: palette.cardTitle},
  label: {fontSize: 14, color: palette.cardTextMuted},
  note: {fontSize: 12, textAlign: 'center', color: palette.cardTextMuted},
})
