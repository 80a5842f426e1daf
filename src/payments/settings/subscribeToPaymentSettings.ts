import type {Listener, LiveSubscription} from '#/core/listening'
import type {CommerceConfig} from '#/data/commerce'
import {Database} from '#/services/Database'
import {rejectUnlessPaymentsAdmin} from '../rejectUnlessPaymentsAdmin'

type Account = Awaited<ReturnType<typeof Database.fetchStripeConnectedAccount>>

export type PaymentSettings = {config: CommerceConfig; account: Account | null}

/**
 * Subscribes to the app's payment settings. Each change also reloads the app's account at the payment processor. The
 * result unsubscribes. Its type also tells `useLive` what the listener gets.
 */
export function subscribeToPaymentSettings(onChange: Listener<unknown>): LiveSubscription<PaymentSettings> {
  let lastRequest = 0
  let hasValue = false
  const onFailure = (failure: Error) => {
    // Values that are already shown stay visible.
    if (!hasValue) onChange.refused?.(failure)
  }
  const update = async (config: CommerceConfig) => {
    const request = ++lastRequest
    try {
      const {accountID} = config.stripeConnect ?? {}
      const account = await rejectUnlessPaymentsAdmin(
        accountID ? Database.fetchStripeConnectedAccount() : Promise.resolve(null),
      )
      if (request !== lastRequest) return
      hasValue = true
      onChange({config, account} satisfies PaymentSettings)
    } catch (failure) {
      if (request === lastRequest) onFailure(failure as Error)
    }
  }
  const unsubscribe = Database.subscribeToCommerce(commerce => void update(commerce?.config ?? {}), onFailure)
  return () => {
    lastRequest++
    unsubscribe()
  }
}
