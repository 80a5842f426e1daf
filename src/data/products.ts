import {getDatabaseAppID} from '#/core/currentApp'
import type {CouponRequest, ProductRequest, SeenProduct} from '#/core/paymentRequests'
import {apiAct, apiRead, type Reply, succeedIfDoneEarlier} from './cloud'
import {getUser} from './signIn'

export const fetchStripeConnectedAccountProducts = () => apiRead('stripe-connected-account-fetch-products')

export const fetchStripeConnectedAccountProduct = (productID: string, databaseAppID = getDatabaseAppID()) =>
  apiRead('stripe-connected-account-fetch-product', {databaseAppID, productID}, {isUnauthenticated: true})

export const stripeConnectedAccountCreateProduct = (product: ProductRequest) =>
  apiAct('stripe-connected-account-create-product', {product}, 'new product')

/** `seen` has the values that the editor showed. If somebody else has changed them meanwhile, the server refuses. */
export const stripeConnectedAccountEditProduct = (
  productID: string,
  product: ProductRequest,
  seen?: SeenProduct,
  databaseAppID = getDatabaseAppID(),
) =>
  apiAct(
    'stripe-connected-account-edit-product',
    {databaseAppID, product, productID, seen},
    {last: `product ${productID}`},
  )

// Buying a product

/** The reply contains the URL of a checkout page. Nothing is bought until somebody pays there. */
export function stripeConnectedAccountCreateCheckoutSession(
  productID: string,
  questionResponses?: Record<string, unknown>,
) {
  const purchase = {productID, questionResponses}
  return getUser()
    ? apiAct('stripe-connected-account-create-checkout-session', purchase, null)
    : apiAct('stripe-connected-account-create-checkout-session-unauthenticated', purchase, null, {
        isUnauthenticated: true,
      })
}

export const stripeConnectedAccountFetchCheckoutSession = ({checkoutSessionID}: {checkoutSessionID: string}) =>
  apiRead('stripe-connected-account-fetch-checkout-session', {checkoutSessionID})

/** The reply is a plain list. Anything else means that there are no orders. */
export async function fetchStripeConnectedAccountOrders() {
  const orders = await apiRead('stripe-connected-account-fetch-orders')
  return Array.isArray(orders) ? orders : []
}

// Discounts

/** The endpoints for coupons may give the reason of a refusal as `error` instead of `message`. */
async function withReason(pendingReply: Promise<Reply<{error?: string}>>) {
  const reply = await pendingReply
  return {...reply, message: typeof reply.error === 'string' ? reply.error : reply.message}
}

export const stripeConnectedAccountCreateCoupon = (couponData: CouponRequest) =>
  withReason(apiAct('stripe-connected-account-create-coupon', {couponData}, 'new discount'))

export const stripeConnectedAccountFetchCoupons = (filters: {active?: boolean} = {}) =>
  apiRead('stripe-connected-account-fetch-coupons', filters)

export const stripeConnectedAccountDeleteCoupon = (couponId: string) =>
  withReason(
    succeedIfDoneEarlier(apiAct('stripe-connected-account-delete-coupon', {couponId}, `end of discount ${couponId}`)),
  )
