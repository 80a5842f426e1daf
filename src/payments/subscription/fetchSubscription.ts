import type {Subscription} from '#/core/paymentRecords'
import {customerOf} from '#/money/purchases'
import {Database} from '#/services/Database'

/** The current state of a subscription. Undefined if it has ended. */
export async function fetchSubscription(subscription: Subscription) {
  const stripeCustomerID = customerOf(subscription)?.id
  const {subscriptions} = await Database.stripeConnectedAccountFetchSubscriptions({stripeCustomerID})
  return subscriptions.find(({id}) => id === subscription.id)
}
