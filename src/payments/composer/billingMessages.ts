import type {PendingBill} from '#/core/billing'
import {pluralize} from '#/core/text'
import {Util} from '#/services/Util'
import {showToast} from '#/ui/Toast'
import type {BillingResult} from './billingRun'

// Messages to the admin about the result of billing. If a request gets no response, the admin can change the invoice
// and send it again. If the server had already created the earlier version, that request is in `outdated`, and
// `alertIfEarlierVersionBilled` reports it.

export function showResultToast({failure, outdated, isPaymentRefused}: BillingResult) {
  if (failure) {
    showToast(failure.unanswered ? 'info' : 'error', failure.unanswered ? 'Did it work? 🤔' : 'Error', failure.message)
  } else if (outdated.length === 0) {
    if (isPaymentRefused) showToast('info', 'Invoice created', 'The payment was refused')
    else showToast('success', 'Success!', 'Invoice created')
  }
}

export function showSummaryToast(results: BillingResult[]) {
  const successes = results.filter(({failure}) => !failure)
  const billedBefore = successes.filter(({outdated}) => outdated.length > 0).length
  const unansweredCount = results.filter(({failure}) => failure?.unanswered).length
  const refusedCount = results.filter(({isPaymentRefused}) => isPaymentRefused).length
  const isAllWell = successes.length === results.length && billedBefore + refusedCount === 0
  const kind = successes.length + unansweredCount === 0 ? 'error' : isAllWell ? 'success' : 'info'
  const sentences = [
    `Created invoices for ${successes.length - billedBefore} accounts`,
    ...(billedBefore > 0 ? [`${billedBefore} had been billed before`] : []),
    ...(refusedCount > 0 ? [`${pluralize(refusedCount, 'payment')} refused`] : []),
    ...(unansweredCount > 0 ? [`We don't know yet whether ${unansweredCount} more were created`] : []),
  ]
  showToast(kind, 'Processing Complete', sentences.join('. '))
}

/** Describes the `unanswered` requests and whom they bill, like "Camp, $900.00 for Tess Novak, Ivy Whitfield". */
export function billsText(bills: PendingBill[]) {
  const accounts = new Map<string, string[]>()
  for (const {account, unanswered = []} of bills) {
    for (const {about} of unanswered) accounts.set(about, [...(accounts.get(about) ?? []), account.name])
  }
  return Array.from(accounts, ([about, names]) => `${about} for ${names.join(', ')}`).join('\n')
}

/** Alerts the admin if the server had already created an invoice before the admin changed or canceled it. */
export function alertIfEarlierVersionBilled(bills: PendingBill[], results: BillingResult[]) {
  // `billsText` describes the requests in `unanswered`, so the outdated ones are passed there.
  const text = billsText(bills.map(({account}, index) => ({account, unanswered: results[index]?.outdated})))
  if (text) Util.alert('Billed Already', `What you sent first had already gone through:\n\n${text}`)
}
