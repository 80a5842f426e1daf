import type {FieldsOf} from '#/core/endpoints'
import type {FeeOrDiscount, VantiloFees} from '#/core/paymentRequests'
import {apiAct, apiRead} from './cloud'
import {inApp, ofMember} from './paths'
import {live, read, replace} from './records'

// Percentages are stored as fractions: 0.03 is 3 %. Amounts are in cents, except for `thresholdDollarValue`.

/** How an app takes payments. Only the server writes this. */
export type CommerceConfig = {
  stripeConnect?: {accountID?: string}
  serviceFee?: FeeOrDiscount
  achDiscount?: FeeOrDiscount
  vantiloFees?: VantiloFees
}

export type Commerce = {config?: CommerceConfig}

const commerce = () => inApp('commerce')

export const fetchCommerce = () => read<Commerce>(commerce())

export const [subscribeToCommerce, unsubscribeFromCommerce] = live<Commerce>(commerce)

// The app's own account at the payment processor

/** Returns the existing account if there is one. */
export const createStripeConnectedAccount = () => apiAct('stripe-create-connected-account', {}, null)

export const createStripeConnectedAccountLink = () => apiAct('stripe-create-connected-account-link', {}, null)

export const stripeConnectedAccountSessionClientSecret = () =>
  apiRead('stripe-connected-account-create-account-session')

export const fetchStripeConnectedAccount = () => apiRead('stripe-fetch-connected-account')

// Fees

export const stripeConnectedAccountUpdateServiceFeesAndDiscounts = (
  changes: FieldsOf<'stripe-connected-account-update-transaction-service-fees-and-discounts'>,
) =>
  apiAct(
    'stripe-connected-account-update-transaction-service-fees-and-discounts',
    // For an empty fee or discount, the server keeps the stored one.
    {achDiscount: {}, serviceFee: {}, ...changes},
    {last: 'fees and discounts'},
  )

export const stripeConnectedAccountUpdateVantiloFees = (vantiloFees: VantiloFees = {}) =>
  apiAct('update-commerce-vantilo-fees', {vantiloFees}, {last: 'Vantilo fees'})

export const stripeConnectedAccountCalculateTransactionFees = (amount: number) =>
  apiRead('stripe-connected-account-calculate-transaction-fees', {
    amount,
  })

// The filters that an admin used last in the billing table

export type BillingFilters = {
  /** "all", "card", "bank" or "not_set". */
  paymentMethod?: string
  /** "all", or a classroom's id as text. */
  classroom?: string
  /** "all", "current", "incoming" or "left". */
  childStatus?: string
  overdueOnly?: boolean
  noPaymentProfile?: boolean
  billableOnly?: boolean
}

const billingFilters = () => ofMember('personalization/admin/billing/filters')

export const fetchBillingFilters = () => read<BillingFilters>(billingFilters())

export const setBillingFilters = (filters: BillingFilters) => replace(billingFilters(), filters)
