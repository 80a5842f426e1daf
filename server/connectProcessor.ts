import {type PaymentContext, processorCallbacks} from './api/payments/events.ts'
import {fakeProcessor} from './processor/fakeProcessor.ts'
import {retryRefusedPayments} from './processor/invoices.ts'
import {processorPages} from './processor/pages.ts'
import type {ProcessorContext} from './processor/store.ts'
import {renewDueSubscriptions} from './processor/subscriptions.ts'

/** Connects the API to the fake payment processor. A real one would be configured here. */
export function connectProcessor(context: PaymentContext, origin: string) {
  const {records, now} = context
  const processorContext: ProcessorContext = {records, now, origin, api: processorCallbacks(context)}
  // Each job stops at the time `until` (by `performance.now()`), and the next call continues.
  const background = [renewDueSubscriptions, retryRefusedPayments].map(
    job => (until?: number) => job(processorContext, until),
  )
  return {
    processorContext,
    processor: fakeProcessor(processorContext),
    pages: processorPages(processorContext),
    background,
    /** For tests and seeds: processes everything that has become due, without waiting for the background jobs. */
    runDueJobs() {
      for (const job of background) job()
    },
  }
}
