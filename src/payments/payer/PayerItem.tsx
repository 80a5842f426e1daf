import {StyleSheet, View} from 'react-native'
import {actionColor} from '#/money/actionColor'
import {ChildChip, type ChildrenByID} from '#/money/ChildChip'
import {EntryRow, lateColor} from '#/money/EntryRow'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'
import type {PayerRow} from './payerRows'

type Props = {row: PayerRow; childID?: string; ownChildren: ChildrenByID; onPress: () => void}

/** A bill, a subscription or a payment on the payer's own list. Only the own children are named. */
export function PayerItem({row, childID, ownChildren, onPress}: Props) {
  const {title, amount, note, color, date, isLate} = row
  return (
    <EntryRow
      title={title}
      detail={date ? {text: date} : undefined}
      amount={amount}
      note={{text: note, color: isLate ? lateColor : color, hasDot: Boolean(color)}}
      isLate={isLate}
      onPress={onPress}
    >
      {childID && ownChildren[childID] ? (
        <ChildChip childID={childID} childrenByID={ownChildren} color={actionColor()} />
      ) : null}
      {isLate ? (
        <View style={styles.badge}>
          <Icon set="MaterialIcons" name="warning" size={14} color={lateColor} />
          <Text style={styles.badgeText}>Overdue</Text>
        </View>
      ) : null}
    </EntryRow>
  )
}

const styles = StyleSheet.create({
  badge: {flexDirection: 'row', alignItems: 'center', gap: 4},
  badgeText: {fontSize: 13, fontWeight: '600', color: lateColor},
})
