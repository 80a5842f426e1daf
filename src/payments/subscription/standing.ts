import type {Invoice, Subscription} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {dayOf, nearDayOf} from '#/money/dates'
import {isOverdue} from '#/money/states'
import {palette} from '#/ui/palette'

/** How a subscription stands, as its pages say it. */
export function standingOf({status = '', trial_end}: Subscription, now = Date.now()) {
  const isAhead = status === 'trialing' && trial_end && trial_end * 1000 > now
  return isAhead ? `Starts on ${dayOf(trial_end)}` : capitalize(status)
}

export const isEnding = ({cancel_at, cancel_at_period_end}: Subscription) => Boolean(cancel_at || cancel_at_period_end)

// The bills that it made

/** The processor writes a paid bill over nothing for a time on trial: nobody looks for those. */
export const isOfTrial = ({status, amount_due, total, lines}: Invoice) =>
  status === 'paid' &&
  (!amount_due || !total) &&
  (lines?.data ?? []).some(({description}) => description?.startsWith('Trial period for'))

export function billState(bill: Invoice, now = Date.now()) {
  const {status, due_date} = bill
  if (status === 'paid') return {word: 'Paid', color: '#10b981', isLate: false}
  if (status === 'open' && isOverdue(bill, now)) return {word: 'Overdue', color: '#ef4444', isLate: true}
  const word = due_date ? `Due ${nearDayOf(due_date, now)}` : status === 'open' ? 'Due now' : (status ?? '')
  return {word, color: palette.gray, isLate: false}
}
