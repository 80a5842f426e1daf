import dayjs from 'dayjs'
import type {OwnOrder, SubscriptionDetails} from '#/core/paymentRecords'
import {centsToDollarString} from '#/money/amounts'
import {dayAndTimeOf} from '#/money/dates'
import {answersIn} from '../charge/purchase'
import {fetchSubscriptionWithPayments, secondsOf} from './subscriptionPayments'

/** A row in the member's own list of orders: an order, or a later payment of its subscription. */
export type OwnOrderEntry = OwnOrder & {
  isSubscriptionCharge?: boolean
  canceledAt?: string | number | null
}

/** Subscriptions by id, as they were last loaded. */
type LoadedSubscriptions = Map<string, SubscriptionDetails>

/** An order with the later payments of its subscription. The first payment is the order itself. */
async function entriesOf(order: OwnOrder, loaded: LoadedSubscriptions): Promise<OwnOrderEntry[]> {
  const {mode, subscriptionID} = order
  if (mode !== 'subscription' || !subscriptionID) return [order]
  const subscription = await fetchSubscriptionWithPayments(subscriptionID, loaded.get(subscriptionID))
  loaded.set(subscriptionID, subscription)
  const {payments, canceledAt} = subscription
  const later = payments.slice(1).map(({id, date, amount, receiptUrl}) => ({
    // The list identifies its rows by this field.
    sessionID: id,
    timestamp: date,
    totalPrice: amount,
    lineItems: order.lineItems,
    isSubscriptionCharge: true,
    receiptUrl,
  }))
  return [{...order, canceledAt}, ...later]
}

/**
 * Adds the later payments of subscriptions to the list of orders, and sorts it by time, newest first. A list without
 * subscriptions is returned unchanged.
 *
 * Pass the same `loaded` at each reload, so that payments don't disappear from the list while there is no connection.
 */
export async function withSubscriptionPayments(
  orders: OwnOrder[],
  loaded: LoadedSubscriptions = new Map(),
): Promise<OwnOrderEntry[]> {
  if (!orders.some(({mode, subscriptionID}) => mode === 'subscription' && subscriptionID)) return orders
  const entries = (await Promise.all(orders.map(order => entriesOf(order, loaded)))).flat()
  return entries.sort((a, b) => dayjs(b.timestamp).diff(a.timestamp))
}

export const answersOf = ({lineItems}: OwnOrder) => answersIn(lineItems?.[0]?.questionResponses)

export const orderSearchTexts = (entry: OwnOrderEntry) => {
  const products = (entry.lineItems ?? []).map(({product}) => product)
  return [
    dayAndTimeOf(secondsOf(entry.timestamp)),
    centsToDollarString(entry.totalPrice),
    ...products.map(product => product?.name),
    ...products.map(product => product?.description),
    ...answersOf(entry).map(([question, answer]) => `${question}: ${answer}`),
  ]
}
