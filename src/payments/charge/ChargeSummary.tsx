import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import type {Charge, CheckoutSession} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {formatCents} from '#/money/amounts'
import {dayOf} from '#/money/dates'
import {paymentState} from '#/money/states'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {DetailCard} from '../details/DetailCard'
import {DetailRow} from '../details/DetailRow'
import {paidWith, purchaseName} from './purchase'

type Props = {
  charge: Charge
  /** The checkout session of a purchase, once it has loaded. */
  session?: CheckoutSession
  payer?: ReactNode
  /** More rows, or actions. */
  children?: ReactNode
}

/** Amount, purpose, date and payment method of a charge. */
export function ChargeSummary({charge, session, payer, children}: Props) {
  const {status = '', amount, created, payment_method_details} = charge
  const isPaid = paymentState(charge) === 'paid'
  const color = isPaid ? palette.green : palette.orange
  return (
    <DetailCard
      title="Payment Summary"
      icon={<Icon set="MaterialIcons" name="payment" size={22} color={palette.cardTextMuted} />}
    >
      <View style={styles.head}>
        <View style={[styles.badge, {backgroundColor: getSuperLightColor(color, 0.8)}]}>
          <View style={[styles.dot, {backgroundColor: color}]} />
          <Text style={styles.state}>{isPaid ? 'Paid' : capitalize(status)}</Text>
        </View>
        {payer}
        <Text style={styles.amount}>{formatCents(amount)}</Text>
        <Text style={styles.purchase}>{purchaseName(charge, session)}</Text>
      </View>
      <DetailRow icon="event" label="Date" value={dayOf(created)} />
      <DetailRow icon="credit-card" label="Payment Method" value={paidWith(payment_method_details)} />
      {children}
    </DetailCard>
  )
}

const styles = StyleSheet.create({
  head: {alignItems: 'center', paddingBottom: 20},
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginBottom: 12,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: 20,
  },
  dot: {width: 8, height: 8, borderRadius: 4},
  state: {fontSize: 14, fontWeight: '600', color: palette.cardTitle},
  amount: {marginTop: 4, fontSize: 36, fontWeight: 'bold', textAlign: 'center', color: palette.cardTitle},
  purchase: {fontSize: 16, textAlign: 'center', color: palette.cardTextMuted},
})
