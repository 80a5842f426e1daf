import {idIn, isMap, mapIn} from './body.ts'
import {type Endpoint, type Endpoints, Refusal} from './contract.ts'
import {checkout} from './payments/checkout.ts'
import {coupons} from './payments/coupons.ts'
import {products} from './payments/products.ts'
import {mustBeStaff} from './rights.ts'
import {shop} from './shop.ts'

const refuse = () => {
  throw new Refusal('Payments are not connected here yet.')
}
const toCome = [
  'stripe-connected-account-calculate-transaction-fees',
  'stripe-connected-account-cancel-invoice',
  'stripe-connected-account-cancel-subscription',
  'stripe-connected-account-create-account-session',
  'stripe-connected-account-create-customer-portal-session',
  'stripe-connected-account-create-invoice',
  'stripe-connected-account-create-subscription',
  'stripe-connected-account-fetch-charges-analytics',
  'stripe-connected-account-fetch-customer',
  'stripe-connected-account-fetch-customers-default-payment-methods',
  'stripe-connected-account-fetch-invoice',
  'stripe-connected-account-fetch-invoice-analytics',
  'stripe-connected-account-fetch-invoices',
  'stripe-connected-account-fetch-payment-history',
  'stripe-connected-account-fetch-subscription',
  'stripe-connected-account-fetch-subscriptions',
  'stripe-connected-account-fetch-upcoming-invoice',
  'stripe-connected-account-mark-invoice-paid',
  'stripe-connected-account-pay-invoice',
  'stripe-connected-account-update-subscription-child',
  'stripe-connected-account-update-subscription-collection-method',
  'stripe-connected-account-update-transaction-service-fees-and-discounts',
  'stripe-create-connected-account',
  'stripe-create-connected-account-link',
]

/** Missing fees stay missing: an overall share of 0 means something else than none. */
function fee(value: unknown, most = Number.MAX_VALUE) {
  if (value == null) return null
  if (typeof value !== 'number' || !(value >= 0 && value <= most)) {
    throw new Refusal('A fee is a number from 0 up, and no share is larger than the whole.')
  }
  return value
}
const share = (value: unknown) => fee(value, 1)

export const payments: Endpoints = {
  ...Object.fromEntries(toCome.map((name): [string, Endpoint] => [name, {who: 'signed in', run: refuse}])),
  ...shop,
  ...products,
  ...coupons,
  ...checkout,
  'update-commerce-vantilo-fees': {
    who: 'signed in',
    run(call) {
      const appID = idIn(call, 'databaseAppID')
      mustBeStaff(call)
      const {overallPercent, ...others} = mapIn(call, 'vantiloFees')
      const [card, ach] = [others.card, others.ach].map(fees => (isMap(fees) ? fees : {}))
      call.records.update({
        [`/apps/${appID}/commerce/config/vantiloFees`]: {
          overallPercent: share(overallPercent),
          card: {percent: share(card?.percent), centsPerTransaction: fee(card?.centsPerTransaction)},
          ach: {
            percentCombinedWithStripe: share(ach?.percentCombinedWithStripe),
            maxFeeCentsCombinedWithStripe: fee(ach?.maxFeeCentsCombinedWithStripe),
          },
        },
      })
      return {success: true}
    },
  },
}
