import dayjs from 'dayjs'
import type {AccountToBill, InterruptedRun} from '#/core/billing'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {showToast} from '#/ui/Toast'
import {useNavigation} from '#/ui/useNavigation'
import {useWhen} from '#/ui/useWhen'
import {billsText} from './billingMessages'
import {remainingDraft} from './billingRun'
import {isComplete, isItemAmount, isOneTime, isRecurring} from './items'
import {calculateDiscountedTotal, calculateTotal} from './totals'
import type {useBilling} from './useBilling'
import type {Composer} from './useComposer'

type Options = Pick<ScreenProps<'commerceCreateInvoice'>, 'route'> & {
  composer: Composer
  billing: ReturnType<typeof useBilling>
  /** Name of the payer, used if there is only one account. */
  name: string
  /** The payers have loaded, so the form is visible. */
  isReady: boolean
}

const cancel = {text: 'Cancel', color: palette.iconPale}

const log = (event: string, details: object) => Analytics.logEvent(`touch_commerceCreateInvoice_${event}`, details)

/** Submits the form: validates it, asks for confirmation where necessary, and bills the accounts. */
export function useSubmitOrResumeBilling({route, composer, billing, name, isReady}: Options) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {interrupted, onInvoiceCreated} = route?.params ?? {}
  const {draft, change, keepMethod} = composer
  const {items, coupon, toBePaidOutOfBand} = draft
  const {bills} = billing
  const count = bills.length
  const total = calculateDiscountedTotal(items, coupon)
  const isMixed = items.some(isRecurring) && items.some(isOneTime)

  const bill = async () => {
    if (count > 1) log('processAllInvoices', {accountCount: count, total: (Number(total) * count).toFixed(2)})
    else log('processInvoiceItems', {hasMixedItemTypes: isMixed, hasDiscount: coupon !== null})
    // Accounts that couldn't be billed stay in the form for another attempt. The billed ones disappear, which could
    // change the default collection method.
    keepMethod()
    const remaining = await billing.bill(draft)
    if (remaining) change({items: remaining.items, coupon: remaining.coupon})
  }

  const giveUp = async (run: InterruptedRun, onGivenUp?: () => unknown) => {
    // Closes the dialog: only its standard buttons do that themselves.
    showDialog(null)
    if (!(await billing.giveUp(run))) return
    showToast('success', 'Given Up', 'Nobody was billed.')
    void onGivenUp?.()
  }
  /**
   * Offers to finish or give up an interrupted run. After giving up, `onGivenUp` continues with what the admin wanted
   * to do.
   */
  const askToFinish = (run: InterruptedRun, onGivenUp?: () => unknown) =>
    showDialog({
      title: 'Finish Your Last Billing Run?',
      message: `It was interrupted before it was known how it went:\n\n${billsText(run.bills)}\n\nFinish it, and whoever has this bill already gets no second one. Bill them again only for something new. Give it up if it was wrong, or if somebody else has billed them since.`,
      customView: <Button text="Give Up" outline noMargin onPress={() => void giveUp(run, onGivenUp)} />,
      confirm: {
        text: 'Finish',
        onPress: () =>
          navigation.push('commerceCreateInvoice', {
            selectedAccounts: run.bills.map(({account}) => account),
            // The previous screen keeps its selection, since those accounts still need the current invoice.
            onInvoiceCreated: () => onInvoiceCreated?.([], false),
            interrupted: run,
          }),
      },
      cancel: {...cancel, text: 'Not Now'},
    })
  /**
   * Reports a run that is too old to be finished. Billing doesn't continue afterwards: the admin first has to check who
   * was billed.
   */
  const showLostRun = (run: InterruptedRun) =>
    showDialog({
      title: 'Who Was Billed?',
      message: `A billing run was interrupted on ${dayjs(run.at).format('MMMM D')}, and we don't know whether these bills were made:\n\n${billsText(run.bills)}\n\nIt's too long ago to finish it safely. Please look at what they were billed, and bill whoever was left out.`,
      confirm: {text: 'Got It', onPress: () => void Database.removeBillingRun(run)},
      cancel: {...cancel, text: 'Not Now'},
    })
  const showRun = (run: InterruptedRun, onGivenUp?: () => unknown) =>
    run.isTooOld ? showLostRun(run) : askToFinish(run, onGivenUp)
  useWhen(isReady, async () => {
    // The admin has already confirmed that this run should be finished.
    if (interrupted) return bill()
    const [run] = await billing.earlierRuns()
    if (run) showRun(run)
  })

  /** An earlier run that contains some of these accounts: they might be billed twice. */
  const findUnfinished = async () => {
    const isBilledNow = ({userID, name}: AccountToBill) =>
      bills.some(({account}) => account.userID === userID && account.name === name)
    return (await billing.earlierRuns()).find(run => run.bills.some(({account}) => isBilledNow(account)))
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
    if (items.length === 0) return showToast('error', 'No Items', 'Please add at least one item to the invoice')
    if (!items.every(item => isComplete(item) && (item.type === 'product' || isItemAmount(item.amount)))) {
      return showToast('error', 'Invalid Items', 'Please complete all custom item fields')
    }
    const unfinished = await findUnfinished()
    if (unfinished) return showRun(unfinished, submit)
    if (count > 1) {
      const sums = bills.map(pending => {
        const remaining = remainingDraft(draft, pending)
        return Number(calculateDiscountedTotal(remaining.items, remaining.coupon))
      })
      const sum = sums.reduce((all, one) => all + one, 0).toFixed(2)
      // After an attempt that partly failed, some accounts may already have their subscription.
      const details = sums.every(one => one === sums[0])
        ? ` ($${total} each).\n\nEach account will receive the same invoice items.`
        : '.\n\nAccounts that already have their subscription will only receive the remaining items.'
      return showDialog({
        title: 'Bill Multiple Accounts',
        message: `You are about to bill ${count} accounts for a total of $${sum}${details}`,
        confirm: {text: `Bill ${count} accounts`, onPress: bill},
        cancel,
      })
    }
    if (!isMixed) return bill()
    const discountText = coupon
      ? ` Discount has been applied: Original $${calculateTotal(items)} → Final $${total}`
      : ''
    showDialog({
      title: 'Mixed Item Types',
      message: `Just so you know, your invoice contains both subscription and one-time items. This will automatically create 2 invoices that will be processed as separate transactions.${discountText}`,
      confirm: {text: `Bill ${name} $${total}`, onPress: bill},
      cancel,
    })
  }

  return {submit}
}
