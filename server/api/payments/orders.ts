import type {OwnOrder, ShopOrder} from '#/core/paymentRecords'
import {isoOf} from '../../seconds.ts'
import type {Order, PaymentAccount, Purchase} from './processor.ts'

// A purchase begins when the buyer opens the checkout page. It has an order once it is paid.

/** An order as the seller's list shows it. */
export function shopOrder(
  {subscriptions}: PaymentAccount,
  {id, userID, product, metadata}: Purchase,
  order: Order,
): ShopOrder {
  const canceled = order.subscription && subscriptions.find(order.subscription)?.canceled_at
  return {
    id,
    timestamp: isoOf(order.created),
    price: order.amount,
    isSubscription: order.subscription !== undefined,
    subscriptionID: order.subscription,
    canceledAt: canceled ? isoOf(canceled) : null,
    customerDetails: order.customer_details,
    metadata: {userID, ...metadata},
    products: [{name: product.name, description: product.description, quantity: order.quantity, amount: order.amount}],
    receiptUrl: order.receipt_url,
  }
}

/** An order as it is stored in the buyer's own record. */
export function ownOrder(appID: string, {id, customer, product, metadata}: Purchase, order: Order): OwnOrder {
  const {recurring} = product.default_price
  return {
    appID,
    sessionID: id,
    timestamp: isoOf(order.created),
    totalPrice: order.amount,
    mode: recurring ? 'subscription' : 'payment',
    subscriptionID: order.subscription,
    // Undefined for buyers who aren't members: they can't manage their payments in the app.
    customerID: customer,
    receiptUrl: order.receipt_url,
    lineItems: [
      {
        product: {name: product.name, description: product.description},
        quantity: order.quantity,
        amountTotal: order.amount,
        recurring,
        ...metadata,
      },
    ],
  }
}
