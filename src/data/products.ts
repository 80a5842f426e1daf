import type {CheckoutSession, Coupon, CustomQuestion, Interval, Product, ShopOrder} from '#/core/paymentRecords'
import {answered, apiActForApp, apiPostForAppUnauthenticated, apiRead, type Reply} from './cloud'
import {getUser} from './signIn'

/** Of a product that is there already, what is missing stays as it was. */
export type ProductRequest = {
  name?: string
  description?: string
  shippable?: boolean
  price?: number
  adjustableQuantity?: boolean
  customerSetsPrice?: boolean
  /** Null ends the subscription for new buyers. */
  subscriptionInterval?: Interval | null
  subscriptionIntervalCount?: number
  customQuestions?: CustomQuestion[]
  /** False archives it. */
  active?: boolean
}

export const fetchStripeConnectedAccountProducts = () =>
  apiRead<{data: Product[]}>('stripe-connected-account-fetch-products')

export const fetchStripeConnectedAccountProduct = (productID: string) =>
  answered(apiPostForAppUnauthenticated<Product>('stripe-connected-account-fetch-product', {productID}))

export const stripeConnectedAccountCreateProduct = (product: ProductRequest, once?: string) =>
  apiActForApp('stripe-connected-account-create-product', {product}, once)

export const stripeConnectedAccountEditProduct = (productID: string, product: ProductRequest, once?: string) =>
  apiActForApp('stripe-connected-account-edit-product', {product, productID}, once)

// Buying one

export function stripeConnectedAccountCreateCheckoutSession(
  productID: string,
  questionResponses?: Record<string, unknown>,
  once?: string,
) {
  type Session = {checkoutSessionURL: string}
  const purchase = {productID, questionResponses}
  return getUser()
    ? apiActForApp<Session>('stripe-connected-account-create-checkout-session', purchase, once)
    : apiActForApp<Session>('stripe-connected-account-create-checkout-session-unauthenticated', purchase, once, false)
}

export const stripeConnectedAccountFetchCheckoutSession = ({checkoutSessionID}: {checkoutSessionID: string}) =>
  apiRead<{session: CheckoutSession}>('stripe-connected-account-fetch-checkout-session', {checkoutSessionID})

/** The reply is a bare list; anything else but a refusal means that there are none. */
export async function fetchStripeConnectedAccountOrders() {
  const orders: unknown = await apiRead('stripe-connected-account-fetch-orders')
  return Array.isArray(orders) ? (orders as ShopOrder[]) : []
}

// Discounts

export type CouponRequest = {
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

/** These endpoints may tell their reason under another name than all others. */
async function explained(acting: Promise<Reply<{error: unknown}>>) {
  const reply = await acting
  return {...reply, message: typeof reply.error === 'string' ? reply.error : reply.message}
}

export const stripeConnectedAccountCreateCoupon = (couponData: CouponRequest, once?: string) =>
  explained(apiActForApp('stripe-connected-account-create-coupon', {couponData}, once))

export const stripeConnectedAccountFetchCoupons = (filters: {active?: boolean} = {}) =>
  apiRead<{coupons: {data: Coupon[]}}>('stripe-connected-account-fetch-coupons', filters)

export const stripeConnectedAccountDeleteCoupon = (couponId: string, once?: string) =>
  explained(apiActForApp('stripe-connected-account-delete-coupon', {couponId}, once))
