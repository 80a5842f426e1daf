import {useEffect} from 'react'
import type {AccountToBill} from '#/core/routes'
import type {Bill} from '#/data/billingRuns'
import {isAmount} from '#/money/amounts'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {showDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {notify} from '#/ui/Notice'
import {palette} from '#/ui/palette'
import {billsInWords} from './billsInWords'
import {isComplete, isOneTime, isRecurring} from './items'
import {remainingOf} from './remaining'
import {calculateDiscountedTotal, calculateTotal} from './totals'
import type {Interrupted, useBilling} from './useBilling'
import type {Composer} from './useComposer'

type Options = {
  composer: Composer
  accounts: AccountToBill[]
  /** The payer's, where there is one account. */
  name: string
  billing: ReturnType<typeof useBilling>
}

const cancel = {text: 'Cancel', color: palette.pale}

const log = (event: string, details: object) => Analytics.logEvent(`touch_commerceCreateInvoice_${event}`, details)

/** What the create button does: it checks, asks where that is needed, and bills. */
export function useSubmit({composer, accounts, name, billing}: Options) {
  const {draft, keepMethod} = composer
  const {items, coupon, toBePaidOutOfBand} = draft
  const count = accounts.length
  const total = calculateDiscountedTotal(items, coupon)
  const isMixed = items.some(isRecurring) && items.some(isOneTime)

  const giveUp = async (interrupted: Interrupted, goOn?: () => unknown) => {
    showDialog(null)
    if (!(await billing.giveUp(interrupted))) return
    notify('success', 'Given Up', 'Nobody was billed.')
    void goOn?.()
  }
  /** `goOn` takes up what somebody was about to do. */
  const askToFinish = (interrupted: Interrupted, goOn?: () => unknown) =>
    showDialog({
      title: 'Finish Your Last Billing Run?',
      message: `It was interrupted before it was known how it went:\n\n${billsInWords(interrupted.flatMap(({bills}) => bills))}\n\nFinish it, and whoever has this bill already gets no second one. Give it up if it was wrong, or if somebody else has billed them since.`,
      customView: <Button text="Give Up" outline noMargin onPress={() => void giveUp(interrupted, goOn)} />,
      confirm: {text: 'Finish', onPress: () => void billing.finish(interrupted)},
      cancel: {...cancel, text: 'Not Now'},
    })
  // biome-ignore lint/correctness/useExhaustiveDependencies: it asks when the screen opens.
  useEffect(() => {
    void Database.unfinishedBillingRuns().then(interrupted => {
      if (interrupted.length > 0) askToFinish(interrupted)
    })
  }, [])

  /** Earlier runs with some of these accounts, which might be billed twice. */
  const unfinished = async () => {
    const isChosen = ({userID, name}: Bill) =>
      accounts.some(account => account.userID === userID && account.name === name)
    return (await Database.unfinishedBillingRuns()).filter(({bills}) => bills.some(isChosen))
  }

  const bill = () => {
    if (count > 1) log('processAllInvoices', {accountCount: count, total: (Number(total) * count).toFixed(2)})
    else log('processInvoiceItems', {hasMixedItemTypes: isMixed, hasDiscount: coupon !== null})
    // Accounts that fail stay for another try. How they pay mustn't change then, only because the others are gone.
    keepMethod()
    void billing.bill()
  }

  const submit = async () => {
    log('createInvoice', {
      itemCount: items.length,
      total,
      hasSubscriptions: items.some(isRecurring),
      discountsApplied: coupon !== null,
      accountCount: count,
      toBePaidOutOfBand,
    })
    if (items.length === 0) return notify('error', 'No Items', 'Please add at least one item to the invoice')
    if (!items.every(item => isComplete(item) && (item.type === 'product' || isAmount(item.amount)))) {
      return notify('error', 'Invalid Items', 'Please complete all custom item fields')
    }
    const interrupted = await unfinished()
    if (interrupted.length > 0) return askToFinish(interrupted, submit)
    if (count > 1) {
      const sums = accounts.map(account => {
        const left = remainingOf(draft, billing.progress.get(account))
        return Number(calculateDiscountedTotal(left.items, left.coupon))
      })
      const sum = sums.reduce((all, one) => all + one, 0).toFixed(2)
      return showDialog({
        title: 'Bill Multiple Accounts',
        message: `You are about to bill ${count} accounts for a total of $${sum} ($${total} each).\n\nEach account will receive the same invoice items.`,
        confirm: {text: `Bill ${count} accounts`, onPress: bill},
        cancel,
      })
    }
    if (!isMixed) return bill()
    const applied = coupon ? ` Discount has been applied: Original $${calculateTotal(items)} → Final $${total}` : ''
    showDialog({
      title: 'Mixed Item Types',
      message: `Just so you know, your invoice contains both subscription and one-time items. This will automatically create 2 invoices that will be processed as separate transactions.${applied}`,
      confirm: {text: `Bill ${name} $${total}`, onPress: bill},
      cancel,
    })
  }

  return {submit}
}
