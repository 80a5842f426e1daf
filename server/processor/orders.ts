import type {OwnOrder, ShopOrder} from '#/core/paymentRecords'
import type {Records} from '../api/contract.ts'
import {receiptOf} from './addresses.ts'
import {type Account, type Customer, isoOf, type StoredSession} from './store.ts'

/** A session that is paid. */
export type Paid = StoredSession & Required<Pick<StoredSession, 'order'>>

export const isPaid = (session: StoredSession): session is Paid => session.order !== undefined

type Place = {records: Records; origin: string; accountID: string}

/** As the seller's list shows it. */
export function sellersOrder(place: Place, {subscriptions}: Account, session: Paid): ShopOrder {
  const {id, userID, product, metadata, order} = session
  const canceled = subscriptions?.[order.subscription ?? '']?.canceled_at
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
    receiptUrl: order.charge && receiptOf(place, place.accountID, order.charge),
  }
}

/** As it stands in the buyer's own record. */
export function buyersOrder(place: Place, appID: string, session: Paid, {id: customerID, userID}: Customer): OwnOrder {
  const {id, product, metadata, order} = session
  const {recurring} = product.default_price
  return {
    appID,
    sessionID: id,
    timestamp: isoOf(order.created),
    totalPrice: order.amount,
    mode: recurring ? 'subscription' : 'payment',
    subscriptionID: order.subscription,
    // What others pay in the app, they can't manage there.
    customerID: userID && customerID,
    receiptUrl: order.charge && receiptOf(place, place.accountID, order.charge),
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
