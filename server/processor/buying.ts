import {Refusal} from '../api/contract.ts'
import {memberOf} from '../api/rights.ts'
import {charge} from './charging.ts'
import {joinedCustomer, newCustomer, newMethod} from './customers.ts'
import {buyersOrder} from './orders.ts'
import {type Books, keeping, plain, type Shop, type StoredSession, secondsNow} from './store.ts'
import {buySubscription} from './subscriptions.ts'

type Order = Required<StoredSession>['order']

type Purchase = Pick<Order, 'quantity' | 'customer_details' | 'shipping_details'> & {
  /** In cents, of one piece. */
  price: number
  card: 'card' | 'refusedCard'
}

/** Charges the card and turns the session into an order. With a card that is refused, nothing is bought. */
export function buy(books: Books & {origin: string}, shop: Shop, session: StoredSession, purchase: Purchase) {
  const {records, origin} = books
  const {appID, accountID} = shop
  const {id, userID, product} = session
  const {price, card, ...given} = purchase
  const method = newMethod(records, card)
  if (method.refusal) throw new Refusal(`${method.refusal} Please try another card.`)

  const isMember = userID !== undefined && memberOf(records, appID, userID) !== null
  const customer = isMember
    ? joinedCustomer(books, shop, userID)
    : newCustomer(books, accountID, given.customer_details)
  const payment = {
    customerID: customer.id,
    method,
    metadata: {checkoutSessionID: id, productName: product.name},
  }
  const amount = price * given.quantity
  const {charge: paid, subscription} = product.default_price.recurring
    ? buySubscription(books, accountID, {
        ...payment,
        productID: product.id,
        price: product.default_price,
        quantity: given.quantity,
      })
    : {charge: amount > 0 ? charge(books, accountID, {...payment, amount, description: product.name}) : undefined}

  const order: Order = {
    ...given,
    created: secondsNow(books),
    isUnseen: true,
    amount,
    customer: customer.id,
    ...(paid && {charge: paid.id}),
    ...(subscription && {subscription: subscription.id}),
  }
  const bought = {...session, order}
  const place = {records, origin, accountID}
  records.update({
    ...keeping(accountID, 'sessions', bought),
    // Whoever has an account finds the purchase again in the app.
    ...(userID &&
      records.get(`/users/${userID}`) && {
        [`/users/${userID}/commerce/orders/${id}`]: plain(buyersOrder(place, appID, bought, customer)),
      }),
  })
}
