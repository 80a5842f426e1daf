import {useRef, useState} from 'react'
import type {AccountToBill, BillingRun, InterruptedRun, InvoiceDraft} from '#/core/billing'
import type {Routes} from '#/core/routes'
import {sleep} from '#/core/sleep'
import {Database} from '#/services/Database'
import {alertOutcome, alertOutcomes, alertOutdated} from './alertOutcomes'
import {type Billed, remainingRun, withCancellations, withNewRequests} from './billingRun'
import {billAll} from './billOne'

/** An account in a billing run over several, with its result once it is known. */
export type Row = {account: AccountToBill; billed?: Billed}

type Options = Routes['commerceCreateInvoice'] & {onDone: () => void}

/** Bills the accounts. Those that fail stay for another attempt, with the items that are left to bill. */
export function useBilling({selectedAccounts, interrupted, onInvoiceCreated, onDone}: Options) {
  const [left, setLeft] = useState<Omit<BillingRun, 'draft'>>(
    interrupted ?? {bills: selectedAccounts.map(account => ({account}))},
  )
  const [rows, setRows] = useState<Row[] | null>(null)
  const [isSubmitting, setIsSubmitting] = useState(false)
  const [ownStorage] = useState(() => Database.billingRun(interrupted))
  // A ref, since a second tap may come before the first one has caused a render.
  const isBusy = useRef(false)

  const setBusy = (is: boolean) => {
    isBusy.current = is
    setIsSubmitting(is)
  }
  const send = async (run: BillingRun, storage = ownStorage) => {
    setBusy(true)
    await storage.begin(run)
    const outcomes = await billAll(storage.databaseAppID, run.bills, (index, billed) =>
      setRows(latest => latest?.map((row, at) => (at === index ? {...row, billed} : row)) ?? null),
    )
    const rest = remainingRun(run, outcomes)
    await storage.end(rest)
    return {outcomes, rest}
  }

  return {
    ...left,
    isSubmitting,
    rows,
    closeRows: () => setRows(null),

    /** Returns what is left of the draft if an account failed. */
    async bill(draft: InvoiceDraft) {
      if (isBusy.current) return
      const run = withNewRequests({...left, draft})
      const isSingle = run.bills.length === 1
      setRows(isSingle ? null : run.bills.map(({account}) => ({account})))
      const {outcomes, rest} = await send(run)
      const [one] = outcomes
      if (isSingle && one) {
        alertOutcome(one)
      } else {
        // Lets the admin see the last account's result.
        await sleep(1000)
        alertOutcomes(outcomes)
      }
      alertOutdated(run.bills, outcomes)
      const isDone = rest.bills.length === 0
      const billed = run.bills.flatMap(({account}, index) => (outcomes[index]?.failure ? [] : [account]))
      if (!isSingle || one?.made.length || one?.failure?.unanswered) onInvoiceCreated?.(billed, isDone)
      if (isDone) {
        setRows(null)
        return onDone()
      }
      setLeft(rest)
      setBusy(false)
      return rest.draft
    },

    /** Takes back the unanswered requests of an earlier run. Returns whether none of them had been carried out. */
    async giveUp(earlier: InterruptedRun) {
      if (isBusy.current) return false
      const run = withCancellations(earlier)
      const {outcomes} = await send(run, Database.billingRun(earlier))
      setBusy(false)
      alertOutdated(run.bills, outcomes)
      const failure = outcomes.find(billed => billed.failure)
      if (failure) alertOutcome(failure)
      const hasBills = outcomes.some(({made}) => made.length > 0)
      if (hasBills) onInvoiceCreated?.([], false)
      return !failure && !hasBills
    },

    /** Earlier runs whose outcome is unknown. The current run is included once it is too old to be finished safely. */
    earlierRuns: async () =>
      (await Database.unfinishedBillingRuns()).filter(
        ({storageKey, isTooOld}) => isTooOld || storageKey !== ownStorage.storageKey,
      ),
  }
}
