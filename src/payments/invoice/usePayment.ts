import {useRef, useState} from 'react'
import {type Failure, outcomeOf} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {haptics} from '#/device/haptics'
import {isPaid} from '#/money/states'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {failureOf} from './failureOf'

function alertFailure({ending, message}: Failure) {
  if (ending === 'unknown') Util.alert('Did it work? 🤔', message)
  else if (ending === 'notSent') Util.alert('Payment Error', message)
  else Util.alert('Payment Failed', message || 'There was an error processing your payment.')
}

/** Pays an invoice. The payment continues if its screen is closed. */
export function usePayment(invoice: Invoice, onPaymentSuccess?: () => void) {
  const [currentInvoice, setCurrentInvoice] = useState(invoice)
  const [isPaying, setIsPaying] = useState(false)
  const [isCelebrating, setIsCelebrating] = useState(false)
  const hasBeenPaid = useRef(isPaid(invoice))
  const invoiceBeforePayment = useRef<Promise<Invoice | undefined>>(undefined)

  const update = (next: Invoice) => {
    // A late response may be older than the payment.
    if (hasBeenPaid.current) return
    setCurrentInvoice(next)
    hasBeenPaid.current = isPaid(next)
    if (hasBeenPaid.current) onPaymentSuccess?.()
  }
  /** Reloads the invoice: it may have been paid or canceled elsewhere, or charged automatically. */
  const reload = async () => {
    const {invoice: reloadedInvoice} = await Database.stripeConnectedAccountFetchInvoice(invoice.id)
    update(reloadedInvoice)
    return reloadedInvoice
  }
  /**
   * Call this before the payer confirms. It loads the invoice, so that earlier refusals aren't mistaken for a new one.
   */
  const prepare = () => {
    invoiceBeforePayment.current = reload().catch(() => undefined)
  }

  const celebrate = () => {
    haptics.success()
    setIsCelebrating(true)
    setTimeout(() => setIsCelebrating(false), 3000)
  }
  const findReason = async (failure: Failure) => {
    if (failure.ending === 'notSent') return failure
    const previousInvoice = await invoiceBeforePayment.current
    return failureOf(failure, previousInvoice, await reload().catch(() => undefined))
  }
  /** Resolves once the outcome is known. */
  const pay = async () => {
    setIsPaying(true)
    const {id: invoiceId, amount_due: amount} = currentInvoice
    const outcome = await outcomeOf(Database.stripeConnectedAccountPayInvoice({invoiceId, amount}))
    if (outcome.isDone) update({...currentInvoice, status: 'paid', amount_paid: amount})
    const failure = outcome.isDone ? undefined : await findReason(outcome)
    setIsPaying(false)
    // If the invoice is paid although this payment was refused, another payment came first. The screen shows that.
    if (!failure || (hasBeenPaid.current && failure.ending === 'unknown')) celebrate()
    else if (!hasBeenPaid.current) alertFailure(failure)
  }
  return {
    /** The invoice as it was last loaded. */
    invoice: currentInvoice,
    isPaying,
    isCelebrating,
    prepare,
    pay,
    reload,
  }
}
