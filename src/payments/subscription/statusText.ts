import type {Subscription} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {dayOf} from '#/money/dates'
import {subscriptionState} from '#/money/states'

/** How a subscription stands, as its pages say it. */
export const statusText = (subscription: Subscription, now?: number) =>
  subscriptionState(subscription, now) === 'ahead'
    ? `Starts on ${dayOf(subscription.trial_end)}`
    : capitalize(subscription.status ?? '')
