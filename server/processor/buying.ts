import {isDeepStrictEqual} from 'node:util'
import type {NewPurchase} from '../api/payments/processor.ts'
import {Refusal} from '../records.ts'
import {day, secondsNow} from '../seconds.ts'
import {addressOf} from './addresses.ts'
import {newCustomer, newMethod} from './customers.ts'
import {newCharge} from './invoices.ts'
import {orderReply} from './replies.ts'
import {change, customerIn, keep, newID, recordIn, type Seller, type StoredOrder, type StoredSession} from './store.ts'
import {begin} from './subscriptions.ts'

/** The page on which somebody pays for what they wish. */
export function checkOut(seller: Seller, {product: productID, ...wish}: NewPurchase) {
  const {account} = seller
  const product = recordIn(account.products, productID)
  if (!product?.active || !account.charges_enabled) throw new Refusal('This can’t be bought at the moment.')
  const now = secondsNow(seller)
  // Paid today by somebody who never read that it was: they would pay once more.
  const paidUnseen = Object.values(account.sessions ?? {}).find(
    ({order, userID, product: {id}, metadata, created}) =>
      order?.isUnseen &&
      userID !== undefined &&
      isDeepStrictEqual([userID, id, metadata], [wish.userID, productID, wish.metadata]) &&
      created + day > now,
  )
  const session: StoredSession = paidUnseen ?? {...wish, product, id: newID(seller, 'cs'), created: now}
  if (!paidUnseen) keep(seller, 'sessions', session)
  // The price is that of today, so it can't be kept for next year.
  return addressOf(seller, {page: 'checkout', id: session.id}, session.created + day)
}

type Payment = Pick<StoredOrder, 'quantity' | 'customer_details' | 'shipping_details'> & {
  /** In cents, of one piece. */
  price: number
  card: 'card' | 'refusedCard'
  /** Of the month, by the buyer's calendar. */
  day?: number | undefined
}

/** Charges the card and turns the session into an order. With a card that is refused, nothing is bought. */
export function buy(seller: Seller, session: StoredSession, {price, card, day, ...given}: Payment) {
  const {product} = session
  const method = newMethod(seller, card)
  if (method.refusal) throw new Refusal(`${method.refusal} Please try another card.`)

  // An address that somebody typed proves nothing, so it never leads to a customer who is there already.
  const customer = session.customer ? customerIn(seller, session.customer) : newCustomer(seller, given.customer_details)
  const metadata = {checkoutSessionID: session.id, productName: product.name}
  const amount = price * given.quantity
  const order: StoredOrder = {
    ...given,
    created: secondsNow(seller),
    isUnseen: true,
    amount,
    customer: customer.id,
  }
  if (product.default_price.recurring) {
    // The same card pays the later periods.
    change(seller, {[`customers/${customer.id}/methods/${method.id}`]: method})
    const item = {price: product.default_price, productID: product.id, quantity: given.quantity}
    const terms = {
      collection_method: 'charge_automatically',
      method: method.id,
      isPurchase: true,
      anchor_day: day,
    } as const
    const {subscription, invoice} = begin(seller, {customer, method}, {...terms, items: [item], bought: metadata})
    order.subscription = subscription.id
    order.charge = invoice?.payment_intent?.latest_charge
  } else if (amount > 0) {
    const charge = newCharge(seller, customer, {method, amount, description: product.name, metadata})
    keep(seller, 'charges', charge)
    order.charge = charge.id
  }
  keep(seller, 'sessions', {...session, order})
  seller.api.bought(seller.account.appID, session, orderReply(seller, order))
}
