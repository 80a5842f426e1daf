/*
 * Draws one row of the payer's list from texts that the caller has already prepared. It hands them
 * to EntryRow together with the press handler, and nests a child's chip inside the row if the
 * entry is for one of the payer's own children.
 */
import {StyleSheet, View} from 'react-native'
import {actionColor} from '#/money/actionColor'
import {EntryRow, type EntryTexts} from '#/money/EntryRow'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {ChildChip, type ChildrenByID} from '../ChildChip'

/**
 * `childID` is absent for entries that concern no child. An id that `ownChildren` doesn't contain
 * is treated the same way, so no chip appears.
 */
type Props = {texts: EntryTexts; childID?: string; ownChildren: ChildrenByID; onPress: () => void}

/** A bill, a subscription or a payment on the payer's own list. Only their own children are named. */
export function PayerItem({texts, childID, ownChildren, onPress}: Props) {
  return (
    <EntryRow {...texts} onPress={onPress}>
      {childID && ownChildren[childID] ? (
        <ChildChip childID={childID} childrenByID={ownChildren} color={actionColor()} />
      ) : null}
      {texts.isLate ? (
        <View style={styles.badge}>
          <Icon set="MaterialIcons" name="warning" size={14} color={palette.red} />
          <Text style={styles.badgeText}>Overdue</Text>
        </View>
      ) : null}
    </EntryRow>
  )
}

const styles = StyleSheet.create({
  badge: {flexDirection: 'row', alignItems: 'center', gap: 4},
  badgeText: {fontSize: 13, fontWeight: '600', color: palette.red},
})
