/*
 * Shows how a family pays: an icon, a text of two lines for cards, bank accounts and Link, and a
 * badge if paying from a bank account earns a discount.
 */
import {StyleSheet, View} from 'react-native'
import type {PaymentMethod} from '#/core/paymentRecords'
import {PaymentMethodIcon} from '#/money/PaymentMethodIcon'
import {appColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'

/**
 * The line break puts the brand or bank above the last four digits, so a Visa card reads "VISA"
 * over "••••4242". Missing details become empty text instead of "undefined", and types not handled
 * here give a dash.
 */
export function methodText({type, card, us_bank_account: account}: PaymentMethod) {
  if (type === 'card') return `${card?.brand?.toUpperCase() ?? ''}\n••••${card?.last4 ?? ''}`
  if (type === 'us_bank_account') return `${account?.bank_name ?? ''}\n••••${account?.last4 ?? ''}`
  return type === 'link' ? 'LINK\n(via Stripe)' : '—'
}

type Props = {
  method: PaymentMethod
  /** The discount for payments from a bank account, as a fraction. */
  bankDiscount: number
}

/**
 * Returns a fragment, so the icon and the words are laid out by the parent's style. A
 * `bankDiscount` of 0.05 is shown as "5% ACH Discount", and 0 hides the badge.
 */
export function PaymentMethodCell({method, bankDiscount}: Props) {
  const color = asTextOnWhite(appColorOnWhite())
  return (
    <>
      <PaymentMethodIcon paymentMethod={method} size={24} color={color} />
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.text}>
          {methodText(method)}
        </Text>
        {method.type === 'us_bank_account' && bankDiscount > 0 ? (
          <Text style={[styles.pill, {color, borderColor: color}]}>{Math.round(100 * bankDiscount)}% ACH Discount</Text>
        ) : null}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  words: {flex: 1, alignItems: 'flex-start', gap: 3},
  text: {fontSize: 13, lineHeight: 17, color: palette.cardTitle},
  pill: {
    paddingHorizontal: 6,
    borderWidth: 1,
    borderRadius: 10,
    fontSize: 9,
    lineHeight: 15,
    fontWeight: '600',
    textTransform: 'uppercase',
  },
})
