import dayjs from 'dayjs'
import type {SubscriptionDetails} from '#/core/paymentRecords'
import {Database} from '#/services/Database'

export type Payment = NonNullable<SubscriptionDetails['charges']>[number]

/** Unix seconds of an order's time, which is a text or a number of milliseconds. */
export const secondsOf = (time?: string | number | null) => (time ? dayjs(time).unix() : undefined)

/**
 * A subscription with its successful payments, oldest first. If it can't be loaded, `previous` is used: the result of
 * an earlier call. Without one, there are no payments.
 */
export async function fetchSubscriptionWithPayments(subscriptionID: string, previous: SubscriptionDetails = {}) {
  const details: SubscriptionDetails = await Database.fetchStripeConnectedAccountSubscriptionDetails(
    subscriptionID,
  ).catch(error => {
    console.log('The payments of a subscription are missing:', error)
    return previous
  })
  const paid = (details.charges ?? []).filter(({status}) => status === 'paid')
  return {...details, payments: paid.sort((a, b) => dayjs(a.date).diff(b.date))}
}
