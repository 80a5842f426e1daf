import type {Endpoints} from './contract.ts'
import {accounts} from './payments/accounts.ts'
import {checkout} from './payments/checkout.ts'
import {coupons} from './payments/coupons.ts'
import {customers} from './payments/customers.ts'
import {history} from './payments/history.ts'
import {invoices} from './payments/invoices.ts'
import {products} from './payments/products.ts'
import {subscriptions} from './payments/subscriptions.ts'

/** What the app asks of the payment processor. */
export const payments = {
  ...accounts,
  ...customers,
  ...products,
  ...coupons,
  ...checkout,
  ...invoices,
  ...subscriptions,
  ...history,
} satisfies Endpoints
