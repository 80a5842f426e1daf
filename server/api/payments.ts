import type {Endpoints} from './contract.ts'
import {checkout} from './payments/checkout.ts'
import {coupons} from './payments/coupons.ts'
import {customers} from './payments/customers.ts'
import {fees} from './payments/fees.ts'
import {history} from './payments/history.ts'
import {invoices} from './payments/invoices.ts'
import {onboarding} from './payments/onboarding.ts'
import {products} from './payments/products.ts'
import {subscriptions} from './payments/subscriptions.ts'

/** What the app asks of the payment processor. */
export const payments = {
  ...onboarding,
  ...fees,
  ...customers,
  ...products,
  ...coupons,
  ...checkout,
  ...invoices,
  ...subscriptions,
  ...history,
} satisfies Endpoints
