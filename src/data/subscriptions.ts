import type {CollectionMethod, Invoice, Subscription} from '#/core/paymentRecords'
import {apiActForApp, apiPostForApp, apiRead} from './cloud'
import type {InvoiceOptions, ProductItem} from './invoices'
import type {Once} from './unanswered'

// Amounts are cents, times unix seconds.

type SubscriptionFilters = {
  statuses?: string[]
  limit?: number
  wfChildID?: string | number
  stripeCustomerID?: string
}

export const stripeConnectedAccountFetchSubscriptions = (filters: SubscriptionFilters = {}) =>
  apiRead<{subscriptions: Subscription[]}>('stripe-connected-account-fetch-subscriptions', {
    statuses: filters.statuses || undefined,
    limit: filters.limit || undefined,
    wfChildID: filters.wfChildID || undefined,
    stripeCustomerID: filters.stripeCustomerID || undefined,
  })

export type SubscriptionDetails = {
  subscriptionID?: string
  canceledAt?: string | number | null
  cancelAtPeriodEnd?: boolean
  currentPeriodEnd?: string | number
  /** "paid" is the status of a settled one. */
  charges?: {
    id: string
    date: string | number
    amount: number
    status?: string
    receiptUrl?: string
    pdfUrl?: string
  }[]
}

export const fetchStripeConnectedAccountSubscriptionDetails = (subscriptionID: string) =>
  apiRead<SubscriptionDetails>('stripe-connected-account-fetch-subscription', {subscriptionID})

/** Preview of the next invoice. */
export type UpcomingInvoice = Pick<Invoice, 'amount_due' | 'collection_method' | 'due_date' | 'lines'> & {
  period_end?: number
}

export const stripeConnectedAccountFetchUpcomingInvoice = ({
  stripeCustomerID = null,
  subscriptionID = null,
}: {
  stripeCustomerID?: string | null
  subscriptionID?: string | null
}) =>
  apiPostForApp<{upcomingInvoice: UpcomingInvoice}>('stripe-connected-account-fetch-upcoming-invoice', {
    stripeCustomerID,
    subscriptionID,
  })

export type SubscriptionOptions = InvoiceOptions & {
  billing_cycle_anchor_day?: number
  trial_period_days?: number
  metadata?: {desired_start_date: string}
  cancel_at?: number
}

export const stripeConnectedAccountCreateSubscription = (
  userID: string,
  subscriptionItems: ProductItem[],
  options: SubscriptionOptions = {},
  once?: Once,
) =>
  apiActForApp<{subscription: Subscription; subscriptions: Subscription[]}>(
    'stripe-connected-account-create-subscription',
    {userID, subscriptionItems, ...options},
    once,
  )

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
