import {useRef, useState} from 'react'
import {type Failure, outcomeOf} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {haptics} from '#/device/haptics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {failureOf, type Standing, standingOf} from './standing'

function tell({ending, message}: Failure) {
  if (ending === 'unknown') Util.alert('Did it work? 🤔', message)
  else if (ending === 'unsent') Util.alert('Payment Error', message)
  else Util.alert('Payment Failed', message || 'There was an error processing your payment.')
}

/** Pays one bill, also when its screen is closed meanwhile. */
export function usePayment(invoice: Invoice, onPaymentSuccess?: () => void) {
  const [standing, setStanding] = useState(() => standingOf(invoice))
  const [isPaying, setIsPaying] = useState(false)
  const [isCelebrating, setIsCelebrating] = useState(false)
  const isPaid = useRef(invoice.status === 'paid')
  const before = useRef<Promise<Standing | undefined>>(undefined)

  const show = (next: Standing) => {
    // An answer that comes late may be older than the payment.
    if (isPaid.current) return
    setStanding(next)
    isPaid.current = next.status === 'paid'
    if (isPaid.current) onPaymentSuccess?.()
  }
  /** It may have been paid or canceled elsewhere, or charged by itself. */
  const look = async () => {
    const now = standingOf((await Database.stripeConnectedAccountFetchInvoice(invoice.id)).invoice)
    show(now)
    return now
  }
  /** To be called before its payer confirms: what was refused until then isn't what comes of that. */
  const prepare = () => {
    before.current = look().catch(() => undefined)
  }

  const celebrate = () => {
    haptics.success()
    setIsCelebrating(true)
    setTimeout(() => setIsCelebrating(false), 3000)
  }
  /** The bill itself may tell what nobody answered. */
  const lookInto = async (failure: Failure) => {
    if (failure.ending === 'unsent') return failure
    const earlier = await before.current
    return failureOf(failure, earlier, await look().catch(() => undefined))
  }
  /** Settles when it is known how it went. */
  const pay = async () => {
    setIsPaying(true)
    const outcome = await outcomeOf(Database.stripeConnectedAccountPayInvoice({invoiceId: invoice.id}))
    if (outcome.isDone) show({status: 'paid'})
    const failure = outcome.isDone ? undefined : await lookInto(outcome)
    setIsPaying(false)
    // Refused although it is paid: somebody else was first, which the page shows.
    if (!failure || (isPaid.current && failure.ending === 'unknown')) celebrate()
    else if (!isPaid.current) tell(failure)
  }
  return {...standing, isPaying, isCelebrating, prepare, pay, look}
}
