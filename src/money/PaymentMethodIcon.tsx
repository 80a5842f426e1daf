/*
 * Maps the type of a payment method to an icon and a matching label for screen readers, in the
 * app's button color unless the caller passes another.
 */
import {View} from 'react-native'
import type {PaymentMethod} from '#/core/paymentRecords'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {asTextOnWhite} from '#/ui/readable'

type Props = {
  paymentMethod?: PaymentMethod | null
  size?: number
  color?: string
}

/** Shows whether a payment method is a card or a bank account. Hidden if there is none. */
export function PaymentMethodIcon({
  paymentMethod,
  size = 20,
  color = asTextOnWhite(Rex.getConfig()?.colors?.button),
}: Props) {
  // Covers a missing method, null and a method without a type.
  if (!paymentMethod?.type) return null
  const isBank = paymentMethod.type === 'us_bank_account'
  // The box grows with the icon and centers it: size 20 gives a box of 28 by 28.
  return (
    <View
      role="img"
      accessibilityLabel={isBank ? 'Pays from a bank account' : 'Pays by card'}
      style={{width: 1.4 * size, height: 1.4 * size, alignItems: 'center', justifyContent: 'center'}}
    >
      <Icon set="MaterialCommunityIcons" name={isBank ? 'bank-check' : 'credit-card-check'} size={size} color={color} />
    </View>
  )
}
