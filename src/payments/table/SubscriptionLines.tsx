/*
 * Lists the subscriptions of one table row, each with its product, price, billing period and
 * state, and passes a pressed one to `onPress`. A warning is added if the customer has left, or
 * else if somebody other than the row's payer is billed; the first takes precedence. The height of
 * the panel can be calculated from the number of subscriptions without rendering it, which relies
 * on the fixed sizes in the styles.
 */
import {StyleSheet, View} from 'react-native'
import type {Subscription} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'
import {dayOf} from '#/money/dates'
import {billingIntervalOf, customerOf, periodText, priceOf, productText} from '#/money/purchases'
import {endText, isBilledAfterLeaving, neverBegins} from '#/money/states'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {columnWidths, contentWidth} from './layout'

/**
 * A trial is presented as a subscription that starts when the trial ends. Other statuses, such as
 * `past_due`, are shown as they are. The caller leaves this text out for a subscription that never
 * begins.
 */
function stateOf({status, trial_end}: Subscription) {
  if (status === 'active') return 'Active'
  return status === 'trialing' ? `Starts on ${dayOf(trial_end)}` : status
}

export type SubscriptionsProps = {
  subscriptions: Subscription[]
  /** Name of the customer who is billed for the subscription, if that isn't the payer whom the row shows. */
  otherPayerOf: (subscription: Subscription) => string | undefined
}

type Props = SubscriptionsProps & {onPress: (subscription: Subscription) => void}

/**
 * The subscriptions of an expanded row. They are placed below the cell that was pressed, since the other columns can be
 * outside a phone's screen.
 */
export const SubscriptionLines = ({subscriptions, otherPayerOf, onPress}: Props) => (
  <View style={styles.panel}>
    {subscriptions.map(subscription => (
      <Touchable key={subscription.id} style={styles.line} onPress={() => onPress(subscription)}>
        <View
          style={[styles.dot, {backgroundColor: subscription.status === 'active' ? palette.green : palette.iconPale}]}
        />
        <View style={{flex: 1}}>
          <Text numberOfLines={1} style={styles.text}>
            {productText(subscription)} - {formatCents(priceOf(subscription))}/
            {periodText(billingIntervalOf(subscription))}
          </Text>
          <Text numberOfLines={1} style={styles.state}>
            {[!neverBegins(subscription) && `(${stateOf(subscription)})`, endText(subscription)]
              .filter(Boolean)
              .join(' ')}
            {isBilledAfterLeaving(subscription) ? (
              <Text style={styles.warning}> {customerOf(subscription)?.name} is no longer a member</Text>
            ) : otherPayerOf(subscription) ? (
              <Text style={styles.warning}> billed to {otherPayerOf(subscription)}</Text>
            ) : null}
          </Text>
        </View>
      </Touchable>
    ))}
  </View>
)

/**
 * Fixed, so that `heightOfLines` is right for every line. Both texts of a line are therefore
 * limited to one row each.
 */
const lineHeight = 52

/**
 * The 20 is the panel's vertical padding, twice 4, plus its bottom margin of 12. Three
 * subscriptions need 3 * 52 + 20 = 176. Change it together with `styles.panel`.
 */
export const heightOfLines = (count: number) => count * lineHeight + 20

const {select, account, paymentProfile, paymentMethod, subscriptions, outstanding, overdue} = columnWidths

/**
 * The left margin is the width of the columns before "Subscriptions", which puts the panel right
 * below that cell. It spans the remaining columns, but is never wider than `contentWidth`, less
 * 16.
 */
const styles = StyleSheet.create({
  panel: {
    width: Math.min(subscriptions + outstanding + overdue, contentWidth) - 16,
    marginLeft: select + account + paymentProfile + paymentMethod,
    marginBottom: 12,
    paddingVertical: 4,
    borderRadius: 10,
    backgroundColor: palette.paleBackground,
  },
  line: {height: lineHeight, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 12},
  dot: {width: 8, height: 8, borderRadius: 4},
  text: {fontSize: 14, fontWeight: '500', color: palette.cardTitle},
  state: {fontSize: 12, color: palette.cardTextMuted},
  warning: {fontWeight: '600', color: asTextOnTint(palette.orange)},
})
