import type {CheckoutSession, Coupon, CustomQuestion, Interval, Product, ShopOrder} from '#/core/paymentRecords'
import {apiPostForApp, apiPostForAppUnauthenticated} from './cloud'
import {getUser} from './signIn'

type ProductRequest = {
  name?: string
  description?: string
  shippable?: boolean
  price?: number
  adjustableQuantity?: boolean
  customerSetsPrice?: boolean
  subscriptionInterval?: Interval
  subscriptionIntervalCount?: number
  customQuestions?: CustomQuestion[]
  /** False archives it. */
  active?: boolean
}

export const fetchStripeConnectedAccountProducts = () =>
  apiPostForApp<{data: Product[]}>('stripe-connected-account-fetch-products')

export const fetchStripeConnectedAccountProduct = (productID: string) =>
  apiPostForAppUnauthenticated<Product>('stripe-connected-account-fetch-product', {productID})

export const stripeConnectedAccountCreateProduct = (product: ProductRequest) =>
  apiPostForApp('stripe-connected-account-create-product', {product})

export const stripeConnectedAccountEditProduct = (productID: string, product: ProductRequest) =>
  apiPostForApp('stripe-connected-account-edit-product', {product, productID})

// Buying one

export function stripeConnectedAccountCreateCheckoutSession(
  productID: string,
  questionResponses?: Record<string, unknown>,
) {
  type Session = {checkoutSessionURL: string}
  const purchase = {productID, questionResponses}
  return getUser()
    ? apiPostForApp<Session>('stripe-connected-account-create-checkout-session', purchase)
    : apiPostForAppUnauthenticated<Session>(
        'stripe-connected-account-create-checkout-session-unauthenticated',
        purchase,
      )
}

export const stripeConnectedAccountFetchCheckoutSession = ({checkoutSessionID}: {checkoutSessionID: string}) =>
  apiPostForApp<{session: CheckoutSession}>('stripe-connected-account-fetch-checkout-session', {checkoutSessionID})

/** The reply is a bare list; anything else means that there are none. */
export async function fetchStripeConnectedAccountOrders() {
  const orders: unknown = await apiPostForApp('stripe-connected-account-fetch-orders')
  return Array.isArray(orders) ? (orders as ShopOrder[]) : []
}

// Discounts

type CouponRequest = {
  name: string
  type: 'percent' | 'amount'
  /** Percentage points, or dollars. */
  value: number
  duration: 'once' | 'repeating' | 'forever'
  duration_in_months?: number
  currency: string
  expires?: number
  max_redemptions?: number
  metadata?: {description?: string}
}

export const stripeConnectedAccountCreateCoupon = (couponData: CouponRequest) =>
  apiPostForApp<{error: unknown}>('stripe-connected-account-create-coupon', {couponData})

export const stripeConnectedAccountFetchCoupons = (filters: {active?: boolean} = {}) =>
  apiPostForApp<{coupons: {data?: Coupon[]}}>('stripe-connected-account-fetch-coupons', filters)

export const stripeConnectedAccountDeleteCoupon = (couponId: string) =>
  apiPostForApp<{error: unknown}>('stripe-connected-account-delete-coupon', {couponId})
