/*
 * Prepares orders for the seller's list and its search. fetchOrders loads them and attaches the
 * paid subscription payments. withSearchText then flattens an order into one lower-case text, with
 * the buyer resolved through buyerOf, so the text has to be built again when `members` changes.
 */
import {fullName} from '#/core/names'
import type {ShopOrder} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import {centsToDollarString} from '#/money/amounts'
import {dayAndTimeOf} from '#/money/dates'
import {Database} from '#/services/Database'
import {answersIn} from '../charge/purchase'
import {fetchSubscriptionWithPayments, type Payment, secondsOf} from './subscriptionPayments'

export type ListedOrder = ShopOrder & {
  /** The successful payments of the subscription, including the first one. */
  payments: Payment[]
}

export async function fetchOrders(): Promise<ListedOrder[]> {
  const orders = await Database.fetchStripeConnectedAccountOrders()
  // Subscriptions load side by side, and the result keeps the order of `orders`. One that fails
  // yields an empty payment list instead of rejecting the whole call.
  return Promise.all(
    orders.map(async order => {
      const {isSubscription, subscriptionID} = order
      const payments =
        isSubscription && subscriptionID ? (await fetchSubscriptionWithPayments(subscriptionID)).payments : []
      return {...order, payments}
    }),
  )
}

export type Members = ReadonlyMap<string, ListedMember>

/** The buyer's name and e-mail address. A member's own record takes precedence over the input at checkout. */
export function buyerOf({metadata, customerDetails}: ShopOrder, members: Members) {
  // Without a record, name and e-mail come from checkout. Each falls back on its own, so a member
  // without an e-mail address keeps their recorded name.
  const member = members.get(metadata?.userID ?? '')
  return {
    member,
    name: fullName(member) || customerDetails?.name,
    email: member?.email || customerDetails?.email,
  }
}

export const answersOf = ({metadata}: ShopOrder) => answersIn(metadata?.questionResponses)

/** An order with the text that a search looks through. */
export function withSearchText(order: ListedOrder, members: Members) {
  const {name, email} = buyerOf(order, members)
  const products = order.products ?? []
  const texts = [
    name,
    email,
    dayAndTimeOf(secondsOf(order.timestamp)),
    centsToDollarString(order.price),
    ...products.map(({name}) => name),
    ...products.map(({description}) => description),
    ...answersOf(order).map(([question, answer]) => `${question}: ${answer}`),
  ]
  // `join` writes undefined as nothing, so a missing name or e-mail leaves no stray word to match.
  return {...order, searchableText: texts.join(' ').toLowerCase()}
}
