import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Coupon, Invoice} from '#/core/paymentRecords'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {discountText} from '../coupons'
import {DetailCard} from '../details/DetailCard'

type Props = {
  invoice: Invoice
  /** Text color of a discount's value. */
  color: string
  /** Shown beside each discount. */
  mark?: (coupon?: Coupon) => ReactNode
  /** Shown below the discounts, like their total. */
  children?: ReactNode
}

/** The coupons of an invoice. Hidden if there are none. */
export function InvoiceDiscounts({invoice: {discounts}, color, mark, children}: Props) {
  if (!discounts?.length) return null
  return (
    <DetailCard title="Discounts Applied">
      {discounts.map(({coupon}, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an invoice's discounts never change.
        <View key={index} style={styles.row}>
          <View style={styles.words}>
            <Text style={styles.name}>{coupon?.name || 'Discount'}</Text>
            <Text style={[styles.detail, {color: asTextOnWhite(color)}]}>{discountText(coupon)}</Text>
          </View>
          {mark?.(coupon)}
        </View>
      ))}
      {children}
    </DetailCard>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: palette.borderLight,
  },
  words: {flex: 1, gap: 2},
  name: {fontSize: 15, fontWeight: '500', color: palette.cardTitle},
  detail: {fontSize: 14},
})
