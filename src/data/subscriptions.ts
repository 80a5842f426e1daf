import type {FieldsOf} from '#/core/endpoints'
import type {CollectionMethod} from '#/core/paymentRecords'
import type {OrderedProduct, SubscriptionOptions} from '#/core/paymentRequests'
import {apiAct, apiRead, type DraftName, fetchAnyReply, succeedIfDoneEarlier} from './cloud'

// Amounts are in cents, times in Unix seconds.

export const stripeConnectedAccountFetchSubscriptions = ({
  limit,
  ...filters
}: FieldsOf<'stripe-connected-account-fetch-subscriptions'> = {}) =>
  apiRead('stripe-connected-account-fetch-subscriptions', {...filters, limit: limit || undefined})

export const fetchStripeConnectedAccountSubscriptionDetails = (subscriptionID: string) =>
  apiRead('stripe-connected-account-fetch-subscription', {subscriptionID})

/** Resolves to the whole reply, even if its `success` is false: there may be no upcoming invoice. */
export const stripeConnectedAccountFetchUpcomingInvoice = (
  filters: FieldsOf<'stripe-connected-account-fetch-upcoming-invoice'>,
) =>
  fetchAnyReply('stripe-connected-account-fetch-upcoming-invoice', {
    stripeCustomerID: null,
    subscriptionID: null,
    ...filters,
  })

/**
 * Creates a subscription. If an earlier attempt for the same draft has created it, but its reply was lost, this call
 * succeeds without creating a second one.
 */
export const stripeConnectedAccountCreateSubscription = (
  userID: string,
  subscriptionItems: OrderedProduct[],
  options: SubscriptionOptions,
  draftName: DraftName,
) =>
  succeedIfDoneEarlier(
    apiAct('stripe-connected-account-create-subscription', {userID, subscriptionItems, ...options}, draftName),
  )

export const stripeConnectedAccountUpdateSubscriptionChild = (subscriptionId: string, wfChildID: string | number) =>
  apiAct(
    'stripe-connected-account-update-subscription-child',
    {subscriptionId, wfChildID},
    {last: `child of ${subscriptionId}`},
  )

export const stripeConnectedAccountUpdateSubscriptionCollectionMethod = (
  subscriptionID: string,
  collectionMethod: CollectionMethod,
  daysUntilDue: number | null = null,
) =>
  apiAct(
    'stripe-connected-account-update-subscription-collection-method',
    {subscriptionID, collectionMethod, daysUntilDue: daysUntilDue || undefined},
    {last: `collection of ${subscriptionID}`},
  )

/** Ends the subscription after the current billing period. Repeating this does no harm. */
export const stripeConnectedAccountCancelSubscription = (subscriptionID: string) =>
  apiAct('stripe-connected-account-cancel-subscription', {subscriptionID}, null)
