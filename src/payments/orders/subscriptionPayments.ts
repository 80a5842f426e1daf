import dayjs from 'dayjs'
import type {SubscriptionDetails} from '#/core/paymentRecords'
import {Database} from '#/services/Database'

export type Payment = NonNullable<SubscriptionDetails['charges']>[number]

/** The times of orders come as texts or in milliseconds. */
export const secondsOf = (time?: string | number | null) => (time ? dayjs(time).unix() : undefined)

/** A subscription with the payments that went through, oldest first. One that can't be looked up has none. */
export async function subscriptionOf(subscriptionID: string) {
  const details: SubscriptionDetails = await Database.fetchStripeConnectedAccountSubscriptionDetails(
    subscriptionID,
  ).catch(error => {
    console.log('The payments of a subscription are missing:', error)
    return {}
  })
  const paid = (details.charges ?? []).filter(({status}) => status === 'paid')
  return {...details, payments: paid.sort((a, b) => dayjs(a.date).diff(b.date))}
}
