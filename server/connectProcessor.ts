import {type PaymentWorld, paymentEvents} from './api/payments/events.ts'
import {practiceProcessor} from './processor/calls.ts'
import {collectDue} from './processor/invoices.ts'
import {processorPages} from './processor/pages.ts'
import type {Books} from './processor/store.ts'
import {renewDue} from './processor/subscriptions.ts'

/** Puts the API and the payment processor for practice together. Whoever has a real one names that here. */
export function connectProcessor(world: PaymentWorld, origin: string) {
  const {records, now} = world
  const books: Books = {records, now, origin, api: paymentEvents(world)}
  const background = [renewDue, collectDue].map(job => (until?: number) => job(books, until))
  return {
    books,
    processor: practiceProcessor(books),
    pages: processorPages(books),
    background,
    /** Does at once what has become due. */
    goOn() {
      for (const job of background) job()
    },
  }
}
