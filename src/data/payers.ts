import {apiPostForApp} from './cloud'
import {getUserID} from './signIn'

export type PaymentMethod = {
  /** "card", "us_bank_account" or another kind, such as "link". */
  type?: string
  card?: {brand?: string; funding?: string; last4?: string; exp_month?: number; exp_year?: number}
  us_bank_account?: {bank_name?: string; account_type?: string; last4?: string; routing_number?: string}
  billing_details?: {name?: string; address?: {postal_code?: string}}
}

/** A member as the payment processor knows them. */
export type StripeCustomer = {
  id: string
  name?: string
  email?: string
  phone?: string
  address?: {postal_code?: string}
  /** Only an id unless it was asked to be expanded. */
  invoice_settings?: {default_payment_method?: PaymentMethod | string | null}
  stripeURL?: string
}

/** `success` is false, and there is no id, when the member has none. */
export const stripeConnectedAccountFetchCustomer = ({
  userID = getUserID(),
  createCustomerIfDoesntExist = false,
  expandDefaultPaymentMethod = false,
} = {}) =>
  apiPostForApp<StripeCustomer>('stripe-connected-account-fetch-customer', {
    userID,
    createCustomerIfDoesntExist,
    expandDefaultPaymentMethod,
  })

/** By the processor's customer id. */
export const stripeConnectedAccountFetchCustomersDefaultPaymentMethods = () =>
  apiPostForApp<{customers: Record<string, PaymentMethod>}>(
    'stripe-connected-account-fetch-customers-default-payment-methods',
  )

type PortalSession = {stripeCustomerID?: string | null; flowType?: 'payment_method_update' | null}

/** The processor's page on which a payer manages their own data: for the signed-in member unless told otherwise. */
export const stripeConnectedAccountCreateCustomerPortalSession = ({
  stripeCustomerID = null,
  flowType = null,
}: PortalSession = {}) =>
  apiPostForApp<{customerPortalSessionURL: string}>('stripe-connected-account-create-customer-portal-session', {
    stripeCustomerID,
    flowType,
  })
