/*
 * Turns a subscription into one short phrase: its start date while it is upcoming, otherwise a
 * capitalized word.
 */
import type {Subscription} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {dayOf} from '#/money/dates'
import {subscriptionState} from '#/money/states'

/** Status of a subscription, as its screens show it. */
export function statusText(subscription: Subscription, now?: number) {
  const state = subscriptionState(subscription, now)
  if (state === 'upcoming') return `Starts on ${dayOf(subscription.trial_end)}`
  // Only a derived cancellation replaces the stored status: a future trial with
  // cancel_at_period_end reads "Canceled", not "Trialing".
  return capitalize((state === 'canceled' ? state : subscription.status) ?? '')
}
