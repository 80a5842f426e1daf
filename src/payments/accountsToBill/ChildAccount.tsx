import {StyleSheet, View} from 'react-native'
import {fullName, wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {PaymentMethod} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import {PaymentMethodIcon} from '#/money/PaymentMethodIcon'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'
import {AccountRow} from './AccountRow'

type Props = {
  child: Child
  /** Undefined while loading. */
  classrooms?: string
  payer?: ListedMember
  /** The payer's payment method. Null if it couldn't be loaded. */
  method?: PaymentMethod | null
  isLoading: boolean
  isSelected: boolean
  onPress: (child: Child) => void
}

/** A child of the connected school, who is billed through a member. */
export function ChildAccount({child, classrooms, isSelected, onPress, ...payerProps}: Props) {
  const {payer, isLoading} = payerProps
  return (
    <AccountRow
      person={child}
      color="#3182CE"
      name={wfFullName(child)}
      isSelected={payer && isSelected}
      disabled={!payer && isLoading}
      onPress={() => onPress(child)}
    >
      {classrooms === undefined ? null : (
        <View style={styles.line}>
          <Icon set="MaterialIcons" name="meeting-room" size={14} color={palette.cardTextMuted} />
          <Text style={styles.classrooms}>{classrooms || 'No classroom'}</Text>
        </View>
      )}
      <PayerStatus {...payerProps} />
    </AccountRow>
  )
}

const green = asTextOnTint(palette.green)
const amber = asTextOnTint('#F59E0B')

function PayerStatus({payer, method, isLoading}: Pick<Props, 'payer' | 'method' | 'isLoading'>) {
  const name = fullName(payer)
  if (payer && method) {
    return (
      <View style={styles.line}>
        <PaymentMethodIcon paymentMethod={method} size={11} color={green} />
        <Text style={[styles.paying, {color: green}]}>{name}</Text>
      </View>
    )
  }
  if (isLoading) return <Skeleton width={90} height={12} />
  if (payer && method === null) return <Text style={styles.classrooms}>{name}</Text>
  return (
    <View style={styles.line}>
      <Icon set="MaterialIcons" name="warning" size={14} color="#F59E0B" />
      <Text style={[styles.paying, {color: amber}]}>
        {payer ? `${name} hasn't added a payment method` : 'No payment profile assigned'}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 4},
  classrooms: {flexShrink: 1, fontSize: 14, color: palette.cardTextMuted},
  paying: {flexShrink: 1, fontSize: 13},
})
