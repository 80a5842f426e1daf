import type {PendingAccount} from '#/core/billing'
import {counted} from '#/core/text'
import {Util} from '#/services/Util'
import {showToast} from '#/ui/Toast'
import type {Billed} from './billingRun'

// Messages to the admin about the outcome of billing.

export function alertOutcome({failure, outdated, isRefused}: Billed) {
  if (failure) {
    showToast(failure.unanswered ? 'info' : 'error', failure.unanswered ? 'Did it work? 🤔' : 'Error', failure.message)
  } else if (outdated.length === 0) {
    if (isRefused) showToast('info', 'Invoice created', 'The payment was refused')
    else showToast('success', 'Success!', 'Invoice created')
  }
}

export function alertOutcomes(outcomes: Billed[]) {
  const done = outcomes.filter(({failure}) => !failure)
  const before = done.filter(({outdated}) => outdated.length > 0).length
  const unanswered = outcomes.filter(({failure}) => failure?.unanswered).length
  const refused = outcomes.filter(({isRefused}) => isRefused).length
  const isAllWell = done.length === outcomes.length && before + refused === 0
  const kind = done.length + unanswered === 0 ? 'error' : isAllWell ? 'success' : 'info'
  const notes = [
    `Created invoices for ${done.length - before} accounts`,
    ...(before > 0 ? [`${before} had been billed before`] : []),
    ...(refused > 0 ? [`${counted(refused, 'payment')} refused`] : []),
    ...(unanswered > 0 ? [`We don't know yet whether ${unanswered} more were created`] : []),
  ]
  showToast(kind, 'Processing Complete', notes.join('. '))
}

/** Lists what was billed and to whom, like "Camp, $900.00 for Tess Novak, Ivy Whitfield". */
export function billsInWords(bills: PendingAccount[]) {
  const accounts = new Map<string, string[]>()
  for (const {account, unanswered = []} of bills) {
    for (const {about} of unanswered) accounts.set(about, [...(accounts.get(about) ?? []), account.name])
  }
  return Array.from(accounts, ([about, names]) => `${about} for ${names.join(', ')}`).join('\n')
}

/** Alerts the admin that they corrected or gave up an invoice too late: an earlier version had already been created. */
export function alertOutdated(bills: PendingAccount[], outcomes: Billed[]) {
  const words = billsInWords(bills.map(({account}, index) => ({account, unanswered: outcomes[index]?.outdated})))
  if (words) Util.alert('Billed Already', `What you sent first had already gone through:\n\n${words}`)
}
