import {useState} from 'react'
import {type Failure, outcomeOf} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {haptics} from '#/device/haptics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'

function tell({ending, message}: Failure) {
  if (ending === 'unknown') Util.alert('Did it work? 🤔', message)
  else if (ending === 'unsent') Util.alert('Payment Error', message)
  else Util.alert('Payment Failed', message || 'There was an error processing your payment.')
}

/** Whether the bill is paid by now, whoever did it. */
const isPaidNow = (invoiceID: string) =>
  Database.stripeConnectedAccountFetchInvoice(invoiceID).then(
    ({invoice}) => invoice.status === 'paid',
    () => false,
  )

/** Pays one bill, also when its screen is closed meanwhile. */
export function usePayment(invoice: Invoice, onPaymentSuccess?: () => void) {
  const [status, setStatus] = useState(invoice.status)
  const [isPaying, setIsPaying] = useState(false)
  const [isCelebrating, setIsCelebrating] = useState(false)

  const celebrate = () => {
    haptics.success()
    setIsCelebrating(true)
    setTimeout(() => setIsCelebrating(false), 3000)
  }
  /** Settles when it is known how it went. */
  const pay = async () => {
    setIsPaying(true)
    const outcome = await outcomeOf(Database.stripeConnectedAccountPayInvoice({invoiceId: invoice.id}))
    const isPaid = outcome.isDone || (outcome.ending !== 'unsent' && (await isPaidNow(invoice.id)))
    setIsPaying(false)
    if (isPaid) {
      setStatus('paid')
      onPaymentSuccess?.()
    }
    // What the server can tell now needs no guess, but somebody else may have been first.
    if (outcome.isDone || (isPaid && outcome.ending === 'unknown')) celebrate()
    else tell(outcome)
  }
  return {status, isPaying, isCelebrating, pay}
}
