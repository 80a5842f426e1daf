import {useEffect, useRef, useState} from 'react'
import type {AccountToBill, Navigation} from '#/core/routes'
import {sleep} from '#/core/sleep'
import type {Bill, BillingRun} from '#/data/billingRuns'
import {Database} from '#/services/Database'
import {type Billed, billAll, keyed} from './billOne'
import {type Progress, remainingOf} from './remaining'
import {onDay, requestsFor} from './requests'
import {tellOfAll, tellOfOne, tellOfOutdated} from './tellOutcomes'
import type {Draft} from './useComposer'

/** One account in a run over several; `billed` once it is over. */
export type Row = {name: string; account?: AccountToBill; billed?: Billed}

/** Runs that were interrupted, say because the app was closed. */
export type Interrupted = Awaited<ReturnType<typeof Database.unfinishedBillingRuns>>

type Options = {
  navigation: Navigation
  accounts: AccountToBill[]
  setAccounts: (left: AccountToBill[]) => void
  onInvoiceCreated?: (isDone: boolean) => void
  draft: Draft
  /** Puts what is left to bill in place of what was composed. */
  change: (left: Pick<Draft, 'items' | 'coupon'>) => void
}

/** Bills the accounts. Those that fail stay for another try, with what is left to bill there. */
export function useBilling({navigation, accounts, setAccounts, onInvoiceCreated, draft, change}: Options) {
  const [progress, setProgress] = useState(new Map<AccountToBill, Progress>())
  const [hasLostItems, setHasLostItems] = useState(false)
  const [isSubmitting, setIsSubmitting] = useState(false)
  const [rows, setRows] = useState<Row[] | null>(null)
  const run = useRef<BillingRun>(null)
  const isBusy = useRef(false)
  const isGone = useRef(false)
  /** Whether the screen that opened this one has yet to hear of new bills. */
  const hasNews = useRef(false)

  const handBack = (isDone = false) => {
    run.current?.leave()
    if (hasNews.current) onInvoiceCreated?.(isDone)
    hasNews.current = false
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: its opener stays the same.
  useEffect(() => {
    isGone.current = false
    return () => {
      isGone.current = true
      if (!isBusy.current) handBack()
    }
  }, [])

  const begin = (next: Row[] | null) => {
    isBusy.current = true
    setIsSubmitting(true)
    setRows(next)
  }
  const end = () => {
    isBusy.current = false
    setIsSubmitting(false)
  }
  const show = (place: number, billed: Billed) =>
    setRows(latest => latest?.map((row, at) => (at === place ? {...row, billed} : row)) ?? null)

  const billOf = (account: AccountToBill): Bill => {
    const done = progress.get(account)
    const requests = keyed(requestsFor(remainingOf(draft, done), account), done?.unanswered)
    return {userID: account.userID, name: account.name, requests}
  }

  const keepFailed = (outcomes: Billed[]) => {
    const failed = accounts.flatMap((account, place) => {
      const {made = [], failure} = outcomes[place] ?? {}
      const subscription = made.find(({kind}) => kind === 'subscription') ?? progress.get(account)?.subscription
      return failure ? [{account, subscription, unanswered: failure.unanswered}] : []
    })
    const [first] = failed
    const areSubscribed = failed.every(({subscription}) => subscription)
    if (areSubscribed && first) {
      const {items, coupon} = remainingOf(draft, first)
      change({items, coupon})
      setHasLostItems(true)
    }
    setAccounts(failed.map(({account}) => account))
    setProgress(
      new Map(
        failed.map(({account, subscription, unanswered}) => [
          account,
          areSubscribed ? {unanswered} : {subscription, unanswered},
        ]),
      ),
    )
  }

  const bill = async () => {
    if (isBusy.current) return
    const isSingle = accounts.length === 1
    begin(isSingle ? null : accounts.map(account => ({name: account.name, account})))
    run.current ??= Database.billingRun()
    const bills = accounts.map(billOf)
    const outcomes = await billAll(bills, run.current, {tell: show})
    const [one] = outcomes
    if (isSingle && one) {
      tellOfOne(one)
      hasNews.current ||= one.made.length > 0 || one.failure?.unanswered !== undefined
    } else {
      // So that the last account is seen to succeed.
      await sleep(1000)
      tellOfAll(outcomes)
      hasNews.current = true
    }
    tellOfOutdated(bills, outcomes)
    const hasFailed = outcomes.some(({failure}) => failure)
    if (hasFailed && !isGone.current) {
      keepFailed(outcomes)
      end()
      return
    }
    handBack(!hasFailed)
    setRows(null)
    if (!isGone.current && navigation.isFocused()) navigation.goBack()
  }

  /** Does what is left of earlier runs, and finds out how the rest went. */
  const finish = async (interrupted: Interrupted) => {
    if (isBusy.current) return
    begin(interrupted.flatMap(({bills}) => bills.map(({name}) => ({name}))))
    let first = 0
    for (const {place, at, bills} of interrupted) {
      const before = first
      const again = bills.map(bill => ({
        ...bill,
        requests: keyed(
          bill.requests.map(request => onDay(request, at)),
          bill.requests,
        ),
      }))
      const earlier = Database.billingRun(place)
      const outcomes = await billAll(again, earlier, {tell: (at, billed) => show(before + at, billed)})
      earlier.leave()
      tellOfOutdated(bills, outcomes)
      first += bills.length
    }
    hasNews.current = true
    end()
    if (isGone.current) handBack()
  }

  /** Takes back what nobody answered. Tells whether none of it had gone through. */
  const giveUp = async (interrupted: Interrupted) => {
    if (isBusy.current) return false
    begin(null)
    const ended: Billed[] = []
    for (const {place, bills} of interrupted) {
      const earlier = Database.billingRun(place)
      const outcomes = await billAll(bills, earlier, {isGivenUp: true})
      earlier.leave()
      tellOfOutdated(bills, outcomes)
      ended.push(...outcomes)
    }
    end()
    const failure = ended.find(billed => billed.failure)
    if (failure) tellOfOne(failure)
    const hasBills = ended.some(({made}) => made.length > 0)
    hasNews.current ||= hasBills
    if (isGone.current) handBack()
    return !failure && !hasBills
  }

  return {progress, hasLostItems, isSubmitting, rows, closeRows: () => setRows(null), bill, finish, giveUp}
}
