import type {Subscription} from '#/core/paymentRecords'
import {customerOf} from '#/money/purchases'
import {Database} from '#/services/Database'

/** The same subscription as it stands now; nothing once it has ended. */
export async function refetched(subscription: Subscription) {
  const stripeCustomerID = customerOf(subscription)?.id
  const {subscriptions} = await Database.stripeConnectedAccountFetchSubscriptions({stripeCustomerID})
  return subscriptions.find(({id}) => id === subscription.id)
}
