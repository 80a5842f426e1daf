import {counted} from '#/core/text'
import type {Bill} from '#/data/billingRuns'
import {Util} from '#/services/Util'
import {notify} from '#/ui/Notice'
import type {Billed} from './billOne'
import {billsInWords} from './billsInWords'

// What the office hears once bills are made, or aren't.

export function tellOfOne({failure, outdated, isRefused}: Billed) {
  if (failure) {
    notify(failure.unanswered ? 'info' : 'error', failure.unanswered ? 'Did it work? 🤔' : 'Error', failure.message)
  } else if (outdated.length === 0) {
    if (isRefused) notify('info', 'Invoice created', 'The payment was refused')
    else notify('success', 'Success!', 'Invoice created')
  }
}

export function tellOfAll(outcomes: Billed[]) {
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
  notify(kind, 'Processing Complete', notes.join('. '))
}

/** Somebody corrected a bill or gave it up, but the first version had gone through. */
export function tellOfOutdated(bills: Bill[], outcomes: Billed[]) {
  const words = billsInWords(bills.map(({name}, place) => ({name, requests: outcomes[place]?.outdated ?? []})))
  if (words) Util.alert('Billed Already', `What you sent first had already gone through:\n\n${words}`)
}
