import {useRef, useState} from 'react'
import {type Failure, outcomeOf} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {haptics} from '#/device/haptics'
import {isPaid} from '#/money/states'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {withReasonFromInvoice} from './withReasonFromInvoice'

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
    // After the payment, all later responses are ignored, since they may still contain the unpaid invoice.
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
   * Loads the invoice before the payer confirms. If `pay` gets no response, it compares the invoice with this state, so
   * that an earlier refusal isn't mistaken for a new one.
   */
  const reloadBeforePayment = () => {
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
    return withReasonFromInvoice(failure, previousInvoice, await reload().catch(() => undefined))
  }
  /** Pays the invoice and tells the payer the result, also if that is unknown because there was no response. */
  const pay = async () => {
    setIsPaying(true)
    const {id: invoiceId, amount_due: amount} = currentInvoice
    const outcome = await outcomeOf(Database.stripeConnectedAccountPayInvoice({invoiceId, amount}))
    if (outcome.isDone) update({...currentInvoice, status: 'paid', amount_paid: amount})
    const failure = outcome.isDone ? undefined : await findReason(outcome)
    setIsPaying(false)
    // If there was no response but the invoice is paid, the payment has succeeded. If the payment was refused and the
    // invoice is paid, another payment came first: no message is necessary, since the screen shows it as paid.
    if (!failure || (hasBeenPaid.current && failure.ending === 'unknown')) celebrate()
    else if (!hasBeenPaid.current) alertFailure(failure)
  }
  return {
    /** The invoice as it was last loaded or paid. */
    invoice: currentInvoice,
    isPaying,
    isCelebrating,
    reloadBeforePayment,
    pay,
    reload,
  }
}
