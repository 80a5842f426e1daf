import type {Member} from '#/core/records'
import {productText} from '#/money/purchases'
import {isBilledAfterLeaving} from '#/money/states'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'

/**
 * Alerts an admin who has removed a member if the member's subscriptions are still billed. Only admins who manage
 * payments can cancel these.
 */
export async function alertIfStillBilled({firstName = 'This person', commerce}: Member) {
  const stripeCustomerID = commerce?.stripeCustomerID
  if (!stripeCustomerID) return
  const reading = Database.stripeConnectedAccountFetchSubscriptions({stripeCustomerID})
  // Admins who manage members may still lack the privilege to see payments.
  const subscriptionsLeft = await reading.then(
    ({subscriptions}) => subscriptions.filter(isBilledAfterLeaving),
    () => undefined,
  )
  if (!subscriptionsLeft) {
    Util.alert(
      'Subscriptions may go on',
      `If ${firstName} has a subscription, it goes on until an admin who manages payments cancels it under "Billing".`,
    )
  } else if (subscriptionsLeft.length > 0) {
    Util.alert(
      'Subscriptions go on',
      `${firstName} is still billed for: ${subscriptionsLeft.map(productText).join(', ')}. To end that, open "Billing" among your superpowers, tap the subscription and cancel it.`,
    )
  }
}
