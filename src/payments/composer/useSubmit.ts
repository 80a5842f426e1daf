import {useEffect, useState} from 'react'
import type {AccountToBill} from '#/core/routes'
import {counted} from '#/core/text'
import {isAmount} from '#/money/amounts'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import type {AlertContent} from '#/ui/AlertModal'
import {notify} from '#/ui/Notice'
import {palette} from '#/ui/palette'
import {isComplete, isOneTime, isRecurring} from './items'
import {remainingOf} from './remaining'
import {calculateDiscountedTotal, calculateTotal} from './totals'
import type {useBilling} from './useBilling'
import type {Composer} from './useComposer'

type Options = {
  composer: Composer
  accounts: AccountToBill[]
  /** Whom the texts name. */
  name: string
  billing: ReturnType<typeof useBilling>
}

const cancel = {text: 'Cancel', color: palette.pale}

const log = (event: string, details: object) => Analytics.logEvent(`touch_commerceCreateInvoice_${event}`, details)

/** What the create button does: it checks, asks where that is needed, and bills. */
export function useSubmit({composer, accounts, name, billing}: Options) {
  const [alert, setAlert] = useState<AlertContent | null>(null)
  const {draft, keepMethod} = composer
  const {items, coupon, toBePaidOutOfBand} = draft
  const count = accounts.length
  const total = calculateDiscountedTotal(items, coupon)
  const isMixed = items.some(isRecurring) && items.some(isOneTime)

  /** Whoever bills the same accounts again after a closed tab would bill some of them twice. */
  const asksToFinish = async () => {
    const interrupted = await Database.unfinishedBillingRuns()
    if (interrupted.length === 0) return false
    const missing = counted(interrupted.flatMap(({bills}) => bills).length, 'account')
    setAlert({
      title: 'Finish Your Last Billing Run?',
      message: `It was interrupted before it was known how it went for ${missing}. Finish it first, and nobody is billed twice.`,
      confirm: {text: 'Finish', onPress: () => void billing.finish(interrupted)},
      cancel: {...cancel, text: 'Not Now'},
    })
    return true
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: it asks when the screen opens.
  useEffect(() => void asksToFinish(), [])

  const bill = () => {
    // What was true of all payers may not be of those who stay for another try.
    keepMethod()
    void billing.bill()
  }
  const billOne = () => {
    log('processInvoiceItems', {hasMixedItemTypes: isMixed, hasDiscount: coupon !== null})
    bill()
  }
  const billAll = () => {
    log('processAllInvoices', {accountCount: count, total: (Number(total) * count).toFixed(2)})
    bill()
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
    if (await asksToFinish()) return
    if (count > 1) {
      const sums = accounts.map(account => {
        const left = remainingOf(draft, billing.standings.get(account))
        return Number(calculateDiscountedTotal(left.items, left.coupon))
      })
      const sum = sums.reduce((all, one) => all + one, 0).toFixed(2)
      return setAlert({
        title: 'Bill Multiple Accounts',
        message: `You are about to bill ${count} accounts for a total of $${sum} ($${total} each).\n\nEach account will receive the same invoice items.`,
        confirm: {text: `Bill ${count} accounts`, onPress: billAll},
        cancel,
      })
    }
    if (!isMixed) return billOne()
    const applied = coupon ? ` Discount has been applied: Original $${calculateTotal(items)} → Final $${total}` : ''
    setAlert({
      title: 'Mixed Item Types',
      message: `Just so you know, your invoice contains both subscription and one-time items. This will automatically create 2 invoices that will be processed as separate transactions.${applied}`,
      confirm: {text: `Bill ${name} $${total}`, onPress: billOne},
      cancel,
    })
  }

  return {alert, setAlert, submit}
}
