/*
 * Renders a subscription's facts as rows of label and value, and separately a red notice about its
 * end. Both components work only from the props they get: they load nothing and keep no state, so
 * they show a change when the parent passes a newer record. The words of the status are derived
 * here, but its color comes from the caller, who must choose it for the same record so that the
 * two agree.
 */
import {StyleSheet, View} from 'react-native'
import type {Subscription} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'
import {dayOf} from '#/money/dates'
import {billingIntervalOf, frequencyText, priceOf, productText} from '#/money/purchases'
import {neverBegins} from '#/money/states'
import {Icon} from '#/ui/icons/Icon'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {DetailRow} from '../details/DetailRow'
import {statusText} from './statusText'

type Props = {
  subscription: Subscription
  /** Color of the status. */
  color: string
}

/** Status, products and price of a subscription, for admins and payers. */
export const SubscriptionRows = ({subscription, color}: Props) => (
  <>
    <DetailRow label="Status">
      <View style={styles.status}>
        <View style={[styles.dot, {backgroundColor: color}]} />
        <Text style={[styles.word, {color: asTextOnWhite(color)}]}>{statusText(subscription)}</Text>
      </View>
    </DetailRow>
    <DetailRow
      label={(subscription.items?.data?.length ?? 0) > 1 ? 'Products' : 'Product'}
      value={productText(subscription)}
    />
    <DetailRow
      label="Price"
      value={`${formatCents(priceOf(subscription))} ${frequencyText(billingIntervalOf(subscription))}`}
    />
  </>
)

/** Says when the subscription ends, or that it was canceled before it began. Hidden if the subscription has no end. */
export function EndNotice({subscription}: {subscription: Subscription}) {
  const {cancel_at, cancel_at_period_end, current_period_end} = subscription
  // Either field alone is enough for a notice. A cancel_at that is missing, null or 0 counts as
  // not set.
  if (!cancel_at && !cancel_at_period_end) return null
  // A fixed end date wins over the flag: if both are set, the notice names the day of cancel_at.
  // In the other branch the flag must be set, because of the return above, and the subscription
  // runs until its current period ends.
  const end = cancel_at ? `will end on ${dayOf(cancel_at)}` : `will not renew after ${dayOf(current_period_end)}`
  // If the subscription never begins, the text about the cancellation replaces the computed end,
  // so no date is shown.
  return (
    <View style={styles.notice}>
      <Icon set="MaterialIcons" name="info-outline" size={20} color="#E53E3E" />
      <Text
        style={styles.noticeText}
      >{`This subscription ${neverBegins(subscription) ? 'was canceled before its first invoice' : end}`}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  status: {flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 8},
  dot: {width: 8, height: 8, borderRadius: 4},
  word: {flexShrink: 1, fontSize: 15, fontWeight: '500', textAlign: 'right'},
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginTop: 4,
    padding: 12,
    borderRadius: 10,
    backgroundColor: '#FFF5F5',
  },
  noticeText: {flex: 1, fontSize: 14, lineHeight: 20, color: '#C53030'},
})
