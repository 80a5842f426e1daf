import {StyleSheet, View} from 'react-native'
import {ChildChip, type ChildrenByID} from '#/money/ChildChip'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import type {PayerRow} from './payerRows'

type Props = {row: PayerRow; childID?: string; ownChildren: ChildrenByID; onPress: () => void}

/** A bill, a subscription or a payment on the payer's own list. Only the own children are named. */
export function PayerItem({row, childID, ownChildren, onPress}: Props) {
  const {title, amount, note, color, date, isLate} = row
  return (
    <Touchable style={[styles.row, isLate && styles.late]} onPress={onPress}>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {childID && ownChildren[childID] ? (
          <ChildChip
            childID={childID}
            childrenByID={ownChildren}
            color={Rex.getConfig()?.colors?.button || '#4299E1'}
          />
        ) : null}
        {date ? <Text style={styles.detail}>{date}</Text> : null}
        {isLate ? (
          <View style={styles.badge}>
            <Icon set="MaterialIcons" name="warning" size={14} color={red} />
            <Text style={styles.badgeText}>Overdue</Text>
          </View>
        ) : null}
      </View>
      <View style={styles.sum}>
        <Text style={[styles.amount, isLate && styles.lateText]}>{amount}</Text>
        <View style={styles.note}>
          {color ? <View style={[styles.dot, {backgroundColor: color}]} /> : null}
          <Text style={[styles.detail, color ? {color: asTextOnWhite(color)} : null, isLate && styles.lateText]}>
            {note}
          </Text>
        </View>
      </View>
    </Touchable>
  )
}

const red = '#B91C1C'

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 14,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: '#EDF2F7',
  },
  late: {
    marginHorizontal: -8,
    marginBottom: 8,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderTopColor: '#F5B5B5',
    borderColor: '#F5B5B5',
    borderRadius: 10,
    backgroundColor: '#FEF2F2',
  },
  words: {flex: 1, gap: 3},
  title: {fontSize: 15, fontWeight: '500', color: '#2D3748'},
  detail: {fontSize: 13, color: '#5D6B7E'},
  badge: {flexDirection: 'row', alignItems: 'center', gap: 4},
  badgeText: {fontSize: 13, fontWeight: '600', color: red},
  sum: {alignItems: 'flex-end', gap: 3},
  amount: {fontSize: 15, fontWeight: '600', color: '#2D3748'},
  note: {flexDirection: 'row', alignItems: 'center', gap: 6},
  dot: {width: 8, height: 8, borderRadius: 4},
  lateText: {color: red},
})
