import type {CollectionMethod} from '#/core/paymentRecords'
import type {ProductItem, SubscriptionOptions} from '#/core/paymentRequests'
import {apiActForApp, apiPostForApp, apiRead} from './cloud'
import type {Once} from './unanswered'

// Amounts are cents, times unix seconds.

type SubscriptionFilters = {
  statuses?: string[]
  limit?: number
  wfChildID?: string | number
  stripeCustomerID?: string
}

export const stripeConnectedAccountFetchSubscriptions = (filters: SubscriptionFilters = {}) =>
  apiRead('stripe-connected-account-fetch-subscriptions', {
    statuses: filters.statuses || undefined,
    limit: filters.limit || undefined,
    wfChildID: filters.wfChildID || undefined,
    stripeCustomerID: filters.stripeCustomerID || undefined,
  })

export const fetchStripeConnectedAccountSubscriptionDetails = (subscriptionID: string) =>
  apiRead('stripe-connected-account-fetch-subscription', {subscriptionID})

export const stripeConnectedAccountFetchUpcomingInvoice = ({
  stripeCustomerID = null,
  subscriptionID = null,
}: {
  stripeCustomerID?: string | null
  subscriptionID?: string | null
}) =>
  apiPostForApp('stripe-connected-account-fetch-upcoming-invoice', {
    stripeCustomerID,
    subscriptionID,
  })

export const stripeConnectedAccountCreateSubscription = (
  userID: string,
  subscriptionItems: ProductItem[],
  options: SubscriptionOptions = {},
  once?: Once,
) => apiActForApp('stripe-connected-account-create-subscription', {userID, subscriptionItems, ...options}, once)

export const stripeConnectedAccountUpdateSubscriptionChild = (
  subscriptionId: string,
  wfChildID: string | number,
  once?: string,
) => apiActForApp('stripe-connected-account-update-subscription-child', {subscriptionId, wfChildID}, once)

export const stripeConnectedAccountUpdateSubscriptionCollectionMethod = (
  subscriptionID: string,
  collectionMethod: CollectionMethod,
  daysUntilDue: number | null = null,
  once?: string,
) =>
  apiActForApp(
    'stripe-connected-account-update-subscription-collection-method',
    {subscriptionID, collectionMethod, daysUntilDue: daysUntilDue || undefined},
    once,
  )

/** It ends with its current period. */
export const stripeConnectedAccountCancelSubscription = (subscriptionID: string, once?: string) =>
  apiActForApp('stripe-connected-account-cancel-subscription', {subscriptionID}, once)
