import {isDeepStrictEqual} from 'node:util'
import type {NewPurchase} from '../api/payments/processor.ts'
import {RefusedError} from '../records.ts'
import {secondsNow, secondsPerDay} from '../seconds.ts'
import {createCustomer, newMethod} from './customers.ts'
import {newCharge} from './invoices.ts'
import {pageURL} from './pageURLs.ts'
import {orderReply} from './replies.ts'
import {
  type AccountContext,
  customerIn,
  newID,
  recordIn,
  type StoredOrder,
  type StoredSession,
  saveRecord,
  updateAccount,
} from './store.ts'
import {beginSubscription} from './subscriptions.ts'

/** Begins a purchase and returns the URL of its checkout page. */
export function beginPurchase(seller: AccountContext, {product: productID, ...details}: NewPurchase) {
  const {account} = seller
  const product = recordIn(account.products, productID)
  if (!product?.active || !account.charges_enabled) throw new RefusedError('This can’t be bought at the moment.')
  const now = secondsNow(seller)
  // Avoids a second payment by mistake: if a signed-in buyer has bought the same product with the same answers within
  // the last day but hasn't seen the confirmation, the URL leads to that confirmation.
  const unseenPurchase = Object.values(account.sessions ?? {}).find(
    ({order, userID, product: {id}, metadata, created}) =>
      order?.isUnseen &&
      userID !== undefined &&
      isDeepStrictEqual([userID, id, metadata], [details.userID, productID, details.metadata]) &&
      created + secondsPerDay > now,
  )
  const session: StoredSession = unseenPurchase ?? {...details, product, id: newID(seller, 'cs'), created: now}
  if (!unseenPurchase) saveRecord(seller, 'sessions', session)
  // A purchase keeps its price even if the seller changes the product. So its URL expires after a day.
  return pageURL(seller, {page: 'checkout', id: session.id}, session.created + secondsPerDay)
}

type Payment = Pick<StoredOrder, 'quantity' | 'customer_details' | 'shipping_details'> & {
  /** The price of one item, in cents. */
  price: number
  card: 'card' | 'refusedCard'
  /** The current day of the month in the buyer's time zone. */
  day?: number | undefined
}

/** Charges the card and turns the checkout session into an order. Nothing is bought if the card is refused. */
export function completePurchase(
  seller: AccountContext,
  session: StoredSession,
  {price, card, day, ...details}: Payment,
) {
  const {product} = session
  const method = newMethod(seller, card)
  if (method.refusal) throw new RefusedError(`${method.refusal} Please try another card.`)

  // A buyer can enter any e-mail address, so it isn't used to find an existing customer.
  const customer = session.customer
    ? customerIn(seller, session.customer)
    : createCustomer(seller, details.customer_details)
  const metadata = {checkoutSessionID: session.id, productName: product.name}
  const amount = price * details.quantity
  const order: StoredOrder = {
    ...details,
    created: secondsNow(seller),
    isUnseen: true,
    amount,
    customer: customer.id,
  }
  if (product.default_price.recurring) {
    // The same card pays the later periods, so it is stored.
    updateAccount(seller, {[`customers/${customer.id}/methods/${method.id}`]: method})
    const item = {price: product.default_price, productID: product.id, quantity: details.quantity}
    const terms = {
      collection_method: 'charge_automatically',
      method: method.id,
      isPurchase: true,
      anchor_day: day,
    } as const
    const {subscription, invoice} = beginSubscription(
      seller,
      {customer, method},
      {...terms, items: [item], chargeMetadata: metadata},
    )
    order.subscription = subscription.id
    order.charge = invoice?.payment_intent?.latest_charge
  } else if (amount > 0) {
    const charge = newCharge(seller, customer, {method, amount, description: product.name, metadata})
    saveRecord(seller, 'charges', charge)
    order.charge = charge.id
  }
  saveRecord(seller, 'sessions', {...session, order})
  seller.api.onPurchase(seller.account.appID, session, orderReply(seller, order))
}
