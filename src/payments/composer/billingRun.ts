import type {BillingRun, BillRequest, Draft, KeyedRequest, OpenBill} from '#/core/billing'
import type {Coupon} from '#/core/paymentRecords'
import {firstPress, nextPress} from '#/core/presses'
import {isOneTime} from './items'
import {requestsFor} from './requests'

// How a run goes on: what is asked of the server for each account, and what is left once it has answered.

/** What became of the requests for one account. */
export type Billed = {
  /** What the account has now. */
  made: KeyedRequest[]
  /** What of it is an earlier version: its later changes weren't carried out. */
  outdated: KeyedRequest[]
  /** Something of it was to be charged at once, and was refused. */
  isRefused: boolean
  failure?: {
    message: string
    /** Nobody knows whether these were carried out. */
    unanswered?: KeyedRequest[]
  }
}

const nextVersion = ({earlier = [], ...sent}: KeyedRequest, next: BillRequest): KeyedRequest => ({
  ...next,
  key: nextPress(sent.key),
  earlier: [...earlier, sent],
})

/**
 * Gives each request its key. It takes the place of what nobody answered yet. What isn't wanted any more is taken back:
 * without items nothing is made, and the server says whether it had been.
 */
export function keyed(requests: BillRequest[], unanswered: KeyedRequest[] = []): KeyedRequest[] {
  const dropped = unanswered.filter(({kind}) => !requests.some(request => request.kind === kind))
  return [
    ...dropped.map(request => nextVersion(request, {...request, items: []})),
    ...requests.map(request => {
      const sent = unanswered.find(({kind}) => kind === request.kind)
      return sent ? nextVersion(sent, request) : {...request, key: firstPress()}
    }),
  ]
}

const isUsedUp = (coupon: Coupon | null, {options}: KeyedRequest) =>
  !coupon?.percent_off && Boolean(options.discounts?.some(({coupon: id}) => id === coupon?.id))

/** What an account is still to be billed: no subscription is made twice, and no fixed discount comes off twice. */
export const remainingOf = (draft: Draft, {subscription}: Pick<OpenBill, 'subscription'>): Draft =>
  subscription
    ? {
        ...draft,
        items: draft.items.filter(isOneTime),
        coupon: isUsedUp(draft.coupon, subscription) ? null : draft.coupon,
      }
    : draft

/** The run with what is sent now. Until the server answers, nobody knows whether that was carried out. */
export const asked = ({draft, bills, ...run}: BillingRun, now = new Date()): BillingRun => ({
  ...run,
  draft,
  bills: bills.map(bill => ({
    ...bill,
    unanswered: keyed(requestsFor(remainingOf(draft, bill), bill.account, now), bill.unanswered),
  })),
})

/** The same, to take back whatever of it wasn't carried out. */
export const takenBack = ({bills, ...run}: BillingRun): BillingRun => ({
  ...run,
  bills: bills.map(bill => ({...bill, unanswered: keyed([], bill.unanswered)})),
})

/** What is left of a run: the accounts that failed. Where all of them have the subscription, the draft is the rest. */
export function answered({draft, bills, isRest}: BillingRun, outcomes: Billed[]): BillingRun {
  const left = bills.flatMap(({account, subscription}, place) => {
    const {made = [], failure} = outcomes[place] ?? {}
    const plan = made.find(({kind}) => kind === 'subscription') ?? subscription
    return failure ? [{account, subscription: plan, unanswered: failure.unanswered}] : []
  })
  const [first] = left
  if (!first || !left.every(({subscription}) => subscription)) return {draft, bills: left, isRest}
  const rest = left.map(({account, unanswered}) => ({account, unanswered}))
  return {draft: remainingOf(draft, first), bills: rest, isRest: true}
}
