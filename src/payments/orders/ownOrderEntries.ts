import dayjs from 'dayjs'
import type {OwnOrder} from '#/core/paymentRecords'
import {centsToDollarString} from '#/money/amounts'
import {dayAndTimeOf} from '#/money/dates'
import {answersIn} from '../charge/purchase'
import {fetchSubscriptionWithPayments, secondsOf} from './subscriptionPayments'

/** A row in the member's own list of orders: an order, or a later payment of its subscription. */
export type OwnOrderEntry = OwnOrder & {
  isSubscriptionCharge?: boolean
  canceledAt?: string | number | null
}

/** An order with the later payments of its subscription. The first payment is the order itself. */
async function entriesOf(order: OwnOrder): Promise<OwnOrderEntry[]> {
  if (order.mode !== 'subscription' || !order.subscriptionID) return [order]
  const {payments, canceledAt} = await fetchSubscriptionWithPayments(order.subscriptionID)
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
 */
export async function withSubscriptionPayments(orders: OwnOrder[]): Promise<OwnOrderEntry[]> {
  if (!orders.some(({mode, subscriptionID}) => mode === 'subscription' && subscriptionID)) return orders
  const entries = (await Promise.all(orders.map(entriesOf))).flat()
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
