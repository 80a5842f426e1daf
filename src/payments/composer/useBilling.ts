import {useRef, useState} from 'react'
import type {AccountToBill, BillingRun, InterruptedRun, InvoiceDraft} from '#/core/billing'
import type {Routes} from '#/core/routes'
import {sleep} from '#/core/sleep'
import {Database} from '#/services/Database'
import {billAccounts} from './billAccounts'
import {alertIfEarlierVersionBilled, showResultToast, showSummaryToast} from './billingMessages'
import {type BillingResult, remainingRun, withCancellations, withNewRequests} from './billingRun'

/** One of several accounts that are billed together, with its result once it is known. */
export type Row = {account: AccountToBill; result?: BillingResult}

type Options = Routes['commerceCreateInvoice'] & {onDone: () => void}

/** Bills the accounts. Those that fail stay on the screen, with the items that are left to bill. */
export function useBilling({selectedAccounts, interrupted, onInvoiceCreated, onDone}: Options) {
  const [remaining, setRemaining] = useState<Omit<BillingRun, 'draft'>>(
    interrupted ?? {bills: selectedAccounts.map(account => ({account}))},
  )
  const [rows, setRows] = useState<Row[] | null>(null)
  const [isSubmitting, setIsSubmitting] = useState(false)
  const [ownStorage] = useState(() => Database.storageForBillingRun(interrupted))
  // A ref, since a second tap may come before the first one has caused a render.
  const isBusy = useRef(false)

  const setBusy = (isSending: boolean) => {
    isBusy.current = isSending
    setIsSubmitting(isSending)
  }
  const send = async (run: BillingRun, storage = ownStorage) => {
    setBusy(true)
    await storage.begin(run)
    const results = await billAccounts(storage.databaseAppID, run.bills, (index, result) =>
      setRows(previous => previous?.map((row, rowIndex) => (rowIndex === index ? {...row, result} : row)) ?? null),
    )
    const rest = remainingRun(run, results)
    await storage.end(rest)
    return {results, rest}
  }

  return {
    ...remaining,
    isSubmitting,
    rows,
    closeRows: () => setRows(null),

    /** Bills all accounts. If some of them fail, returns the draft with the items that are left. */
    async bill(draft: InvoiceDraft) {
      if (isBusy.current) return
      const run = withNewRequests({...remaining, draft})
      const isSingle = run.bills.length === 1
      setRows(isSingle ? null : run.bills.map(({account}) => ({account})))
      const {results, rest} = await send(run)
      const [firstResult] = results
      if (isSingle && firstResult) {
        showResultToast(firstResult)
      } else {
        // Lets the admin see the last account's result.
        await sleep(1000)
        showSummaryToast(results)
      }
      // The admin may have changed an invoice after its request got no response, although the server had created it.
      alertIfEarlierVersionBilled(run.bills, results)
      const isDone = rest.bills.length === 0
      const billedAccounts = run.bills.flatMap(({account}, index) => (results[index]?.failure ? [] : [account]))
      // If a single account was refused, no invoice was created, and the previous screen has nothing to reload.
      if (!isSingle || firstResult?.created.length || firstResult?.failure?.unanswered)
        onInvoiceCreated?.(billedAccounts, isDone)
      if (isDone) {
        // `isSubmitting` stays true, so that leaving the screen needs no confirmation.
        setRows(null)
        return onDone()
      }
      setRemaining(rest)
      setBusy(false)
      return rest.draft
    },

    /**
     * Cancels the unanswered requests of an earlier run. Returns true if this succeeded and none of them had been
     * carried out.
     */
    async giveUp(earlier: InterruptedRun) {
      if (isBusy.current) return false
      const run = withCancellations(earlier)
      const {results} = await send(run, Database.storageForBillingRun(earlier))
      setBusy(false)
      alertIfEarlierVersionBilled(run.bills, results)
      const failedResult = results.find(({failure}) => failure)
      if (failedResult) showResultToast(failedResult)
      const hasBills = results.some(({created}) => created.length > 0)
      if (hasBills) onInvoiceCreated?.([], false)
      return !failedResult && !hasBills
    },

    /**
     * Earlier runs whose outcome is unknown. The current run is among them if it is so old that sending its requests
     * again could bill people twice.
     */
    earlierRuns: async () =>
      (await Database.unfinishedBillingRuns()).filter(
        ({storageKey, isTooOld}) => isTooOld || storageKey !== ownStorage.storageKey,
      ),
  }
}
