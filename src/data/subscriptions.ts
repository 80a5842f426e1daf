import {apiPostForApp} from './cloud'
import type {BillingNotes, CollectionMethod, Invoice, InvoiceOptions, ProductItem} from './invoices'
import type {StripeCustomer} from './payers'
import type {Price} from './products'

// Amounts are cents, times unix seconds.

export type Subscription = {
  id: string
  /** "active", "trialing", "past_due", "canceled", "incomplete_expired", "unpaid" or another state. */
  status?: string
  items?: {data?: {price?: Price; quantity?: number}[]}
  customer?: StripeCustomer | string
  collection_method?: CollectionMethod
  created?: number
  trial_end?: number | null
  current_period_end?: number
  cancel_at?: number | null
  cancel_at_period_end?: boolean
  discounts?: unknown[]
  metadata?: BillingNotes & {desired_start_date?: string}
  stripeURL?: string
}

type SubscriptionFilters = {
  statuses?: string[]
  limit?: number
  wfChildID?: string | number
  stripeCustomerID?: string
}

export const stripeConnectedAccountFetchSubscriptions = (filters: SubscriptionFilters = {}) =>
  apiPostForApp<{subscriptions: Subscription[]}>('stripe-connected-account-fetch-subscriptions', {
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
  apiPostForApp<SubscriptionDetails>('stripe-connected-account-fetch-subscription', {subscriptionID})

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
) =>
  apiPostForApp<{subscription: Subscription; subscriptions: Subscription[]}>(
    'stripe-connected-account-create-subscription',
    {userID, subscriptionItems, ...options},
  )

export const stripeConnectedAccountUpdateSubscriptionChild = (subscriptionId: string, wfChildID: string | number) =>
  apiPostForApp('stripe-connected-account-update-subscription-child', {subscriptionId, wfChildID})

export const stripeConnectedAccountUpdateSubscriptionCollectionMethod = (
  subscriptionID: string,
  collectionMethod: CollectionMethod,
  daysUntilDue: number | null = null,
) =>
  apiPostForApp('stripe-connected-account-update-subscription-collection-method', {
    subscriptionID,
    collectionMethod,
    daysUntilDue: daysUntilDue || undefined,
  })

/** It ends with its current period. */
export const stripeConnectedAccountCancelSubscription = (subscriptionID: string) =>
  apiPostForApp('stripe-connected-account-cancel-subscription', {subscriptionID})
