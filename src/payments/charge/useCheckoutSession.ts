import type {Charge} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

async function readSession(checkoutSessionID?: string) {
  if (!checkoutSessionID) return
  try {
    return (await Database.stripeConnectedAccountFetchCheckoutSession({checkoutSessionID})).session
  } catch (error) {
    console.log('Error fetching checkout session:', error)
  }
}

/** Loads the details of a purchase. If that fails, the payment is shown without them. */
export function useCheckoutSession(charge?: Charge) {
  const id = charge?.metadata?.checkoutSessionID
  const {value: session, isLoading} = useRead(() => readSession(id), [id])
  return {session, isLoading: isLoading && Boolean(id)}
}
