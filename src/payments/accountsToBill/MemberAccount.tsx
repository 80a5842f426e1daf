import {memo} from 'react'
import {StyleSheet} from 'react-native'
import {fullName} from '#/core/names'
import type {PaymentMethod} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import {PaymentMethodIcon} from '#/money/PaymentMethodIcon'
import {Rex} from '#/services/Rex'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {AccountRow} from './AccountRow'

type Props = {
  member: ListedMember
  method?: PaymentMethod
  isSelected: boolean
  onPress: (member: ListedMember) => void
}

export const MemberAccount = memo(function MemberAccount({member, method, isSelected, onPress}: Props) {
  const {firstName, lastName, email} = member
  const {background, button} = Rex.getConfig()?.colors ?? {}
  return (
    <AccountRow
      person={{first_name: firstName, last_name: lastName}}
      color={background || button}
      name={fullName(member)}
      badge={<PaymentMethodIcon paymentMethod={method} size={14} />}
      isSelected={isSelected}
      onPress={() => onPress(member)}
    >
      <Text style={styles.email}>{email}</Text>
    </AccountRow>
  )
})

const styles = StyleSheet.create({email: {fontSize: 14, color: palette.cardTextMuted}})
