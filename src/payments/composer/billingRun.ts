import type {BillingRun, BillRequest, InvoiceDraft, KeyedRequest, PendingBill} from '#/core/billing'
import {newIdempotencyKey, nextAttempt} from '#/core/idempotencyKey'
import type {Coupon} from '#/core/paymentRecords'
import {isOneTime} from './items'
import {requestsFor} from './requests'

// The progress of a billing run: the requests for each account, and what is left after the server's replies.

/** Result of the requests for one account. */
export type BillingResult = {
  /** The requests that were carried out. If several versions of a request were sent, the version that succeeded. */
  created: KeyedRequest[]
  /** The requests in `created` that lack the admin's latest changes, because an earlier version had succeeded. */
  outdated: KeyedRequest[]
  /** Whether an automatic payment was refused. The invoice exists anyway. */
  isPaymentRefused: boolean
  failure?: {
    message: string
    /** Requests without a response. They may have been carried out. */
    unanswered?: KeyedRequest[]
  }
}

const nextVersion = ({earlier = [], ...sent}: KeyedRequest, next: BillRequest): KeyedRequest => ({
  ...next,
  key: nextAttempt(sent.key),
  earlier: [...earlier, sent],
})

/**
 * Gives each request its idempotency key:
 * - Usually, this is a new key.
 * - If an earlier request of the same kind got no response, the new one becomes its next attempt. So the server carries
 *   out only one of them.
 * - An earlier request that got no response and is no longer wanted is sent again without items. That creates nothing,
 *   and the reply tells whether the earlier one was carried out.
 */
export function withIdempotencyKeys(requests: BillRequest[], unanswered: KeyedRequest[] = []): KeyedRequest[] {
  const unwanted = unanswered.filter(({kind}) => !requests.some(request => request.kind === kind))
  return [
    ...unwanted.map(request => nextVersion(request, {...request, items: []})),
    ...requests.map(request => {
      const sent = unanswered.find(({kind}) => kind === request.kind)
      return sent ? nextVersion(sent, request) : {...request, key: newIdempotencyKey()}
    }),
  ]
}

const isUsedUp = (coupon: Coupon | null, {options}: KeyedRequest) =>
  !coupon?.percent_off && Boolean(options.discounts?.some(({coupon: id}) => id === coupon?.id))

/**
 * The part of the draft for which an account hasn't been billed yet. Once its subscription was created, only the
 * one-time items remain. A discount of a fixed amount isn't given again if the subscription already has it.
 */
export const remainingDraft = (draft: InvoiceDraft, {subscription}: Pick<PendingBill, 'subscription'>): InvoiceDraft =>
  subscription
    ? {
        ...draft,
        items: draft.items.filter(isOneTime),
        coupon: isUsedUp(draft.coupon, subscription) ? null : draft.coupon,
      }
    : draft

/** The run with the requests that are sent next. Until the server replies, they count as unanswered. */
export const withNewRequests = ({draft, bills, ...run}: BillingRun, now = new Date()): BillingRun => ({
  ...run,
  draft,
  bills: bills.map(bill => ({
    ...bill,
    unanswered: withIdempotencyKeys(requestsFor(remainingDraft(draft, bill), bill.account, now), bill.unanswered),
  })),
})

/** The run with requests that cancel those without a response. */
export const withCancellations = ({bills, ...run}: BillingRun): BillingRun => ({
  ...run,
  bills: bills.map(bill => ({...bill, unanswered: withIdempotencyKeys([], bill.unanswered)})),
})

/**
 * What is left of a run: the accounts with a failed request. If the subscriptions of all of them were created, the
 * draft contains only the one-time items, and `isRest` is set.
 */
export function remainingRun({draft, bills, isRest}: BillingRun, results: BillingResult[]): BillingRun {
  const failedAccounts = bills.flatMap(({account, subscription}, index) => {
    const {created = [], failure} = results[index] ?? {}
    const createdSubscription = created.find(({kind}) => kind === 'subscription') ?? subscription
    return failure ? [{account, subscription: createdSubscription, unanswered: failure.unanswered}] : []
  })
  const [firstFailed] = failedAccounts
  if (!firstFailed || !failedAccounts.every(({subscription}) => subscription))
    return {draft, bills: failedAccounts, isRest}
  const remainingBills = failedAccounts.map(({account, unanswered}) => ({account, unanswered}))
  return {draft: remainingDraft(draft, firstFailed), bills: remainingBills, isRest: true}
}
