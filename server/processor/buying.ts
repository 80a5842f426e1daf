import {isDeepStrictEqual} from 'node:util'
import {Refusal} from '../api/contract.ts'
import type {Purchase} from '../api/payments/processor.ts'
import {day, secondsNow} from '../seconds.ts'
import {addressOf} from './addresses.ts'
import {newCustomer, newMethod} from './customers.ts'
import {newCharge} from './invoices.ts'
import {orderReply} from './replies.ts'
import {accountPath, type Books, customerIn, keep, newID, recordIn, type Shop, type StoredSession} from './store.ts'
import {begin} from './subscriptions.ts'

export type Order = NonNullable<StoredSession['order']>

type Wish = Pick<Purchase, 'userID' | 'customer' | 'metadata'> & {product: string}

/** The page on which somebody pays for what they wish. */
export function checkOut(books: Books, shop: Shop, {product: productID, ...wish}: Wish) {
  const {account, accountID} = shop
  const product = recordIn(account.products, productID)
  if (!product?.active || !account.charges_enabled) throw new Refusal('This can’t be bought at the moment.')
  const now = secondsNow(books)
  // Paid today by somebody who never read that it was: they would pay once more.
  const paidUnseen = Object.values(account.sessions ?? {}).find(
    ({order, userID, product: {id}, metadata, created}) =>
      order?.isUnseen &&
      userID !== undefined &&
      isDeepStrictEqual([userID, id, metadata], [wish.userID, productID, wish.metadata]) &&
      created + day > now,
  )
  const session: StoredSession = paidUnseen ?? {...wish, product, id: newID(books, 'cs'), created: now}
  if (!paidUnseen) keep(books, shop, 'sessions', session)
  // The price is that of today, so it can't be kept for next year.
  return addressOf(books, {page: 'checkout', accountID, id: session.id}, session.created + day)
}

type Payment = Pick<Order, 'quantity' | 'customer_details' | 'shipping_details'> & {
  /** In cents, of one piece. */
  price: number
  card: 'card' | 'refusedCard'
}

/** Charges the card and turns the session into an order. With a card that is refused, nothing is bought. */
export function buy(books: Books, shop: Shop, session: StoredSession, {price, card, ...given}: Payment) {
  const {product} = session
  const method = newMethod(books, card)
  if (method.refusal) throw new Refusal(`${method.refusal} Please try another card.`)

  // An address that somebody typed proves nothing, so it never leads to a customer who is there already.
  const customer = session.customer
    ? customerIn(shop, session.customer)
    : newCustomer(books, shop, given.customer_details)
  const metadata = {checkoutSessionID: session.id, productName: product.name}
  const amount = price * given.quantity
  const order: Order = {
    ...given,
    created: secondsNow(books),
    isUnseen: true,
    amount,
    customer: customer.id,
  }
  if (product.default_price.recurring) {
    // The same card pays the later periods.
    books.records.update({[`${accountPath(shop.accountID)}/customers/${customer.id}/methods/${method.id}`]: method})
    const item = {price: product.default_price, productID: product.id, quantity: given.quantity}
    const terms = {collection_method: 'charge_automatically', method: method.id, isPurchase: true} as const
    const {subscription, invoice} = begin(books, shop, {customer, method}, {...terms, items: [item], bought: metadata})
    order.subscription = subscription.id
    order.charge = invoice?.payment_intent?.latest_charge
  } else if (amount > 0) {
    const charge = newCharge(books, customer, {method, amount, description: product.name, metadata})
    keep(books, shop, 'charges', charge)
    order.charge = charge.id
  }
  keep(books, shop, 'sessions', {...session, order})
  books.api.bought(shop.account.appID, session, orderReply(books, shop, order))
}
