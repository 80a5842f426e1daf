import {useRef, useState} from 'react'
import {type Failure, outcomeOf} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {haptics} from '#/device/haptics'
import {chargingOf} from '#/money/states'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'

function tell({ending, message}: Failure) {
  if (ending === 'unknown') Util.alert('Did it work? 🤔', message)
  else if (ending === 'unsent') Util.alert('Payment Error', message)
  else Util.alert('Payment Failed', message || 'There was an error processing your payment.')
}

/** What changes about a bill while its page is open. */
const standingOf = (invoice: Invoice) => ({
  status: invoice.status,
  /** What the bank said, as long as the money is missing. */
  refusal: invoice.status === 'open' ? chargingOf(invoice).failureMessage : undefined,
})

/** Pays one bill, also when its screen is closed meanwhile. */
export function usePayment(invoice: Invoice, onPaymentSuccess?: () => void) {
  const [standing, setStanding] = useState(() => standingOf(invoice))
  const [isPaying, setIsPaying] = useState(false)
  const [isCelebrating, setIsCelebrating] = useState(false)
  const isPaid = useRef(invoice.status === 'paid')

  const show = (next: ReturnType<typeof standingOf>) => {
    setStanding(next)
    if (next.status === 'paid' && !isPaid.current) onPaymentSuccess?.()
    isPaid.current = next.status === 'paid'
  }
  /** It may have been paid or canceled elsewhere, or charged by itself. */
  const look = async () => show(standingOf((await Database.stripeConnectedAccountFetchInvoice(invoice.id)).invoice))

  const celebrate = () => {
    haptics.success()
    setIsCelebrating(true)
    setTimeout(() => setIsCelebrating(false), 3000)
  }
  /** Settles when it is known how it went. */
  const pay = async () => {
    setIsPaying(true)
    const outcome = await outcomeOf(Database.stripeConnectedAccountPayInvoice({invoiceId: invoice.id}))
    if (outcome.isDone) show({status: 'paid', refusal: undefined})
    else if (outcome.ending !== 'unsent') await look().catch(() => {})
    setIsPaying(false)
    // What the server can tell now needs no guess, but somebody else may have been first.
    if (outcome.isDone || (isPaid.current && outcome.ending === 'unknown')) celebrate()
    else tell(outcome)
  }
  return {...standing, isPaying, isCelebrating, pay, look}
}
