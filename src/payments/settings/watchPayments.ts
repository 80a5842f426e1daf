import type {Listener} from '#/core/listening'
import type {CommerceConfig} from '#/data/commerce'
import {Database} from '#/services/Database'
import {forPaymentsAdmin} from '../forPaymentsAdmin'

type Account = Awaited<ReturnType<typeof Database.fetchStripeConnectedAccount>>

export type Payments = {config: CommerceConfig; account: Account | null}

/** Subscribes to the app's payment settings. Each change also reloads the state of the processor's account. */
export function watchPayments(show: Listener<unknown>) {
  let newest = 0
  let isShown = false
  const refused = (failure: Error) => {
    // What is already shown stays valid.
    if (!isShown) show.refused?.(failure)
  }
  const update = async (config: CommerceConfig) => {
    const number = ++newest
    try {
      const {accountID} = config.stripeConnect ?? {}
      const account = await forPaymentsAdmin(accountID ? Database.fetchStripeConnectedAccount() : Promise.resolve(null))
      if (number !== newest) return
      isShown = true
      show({config, account} satisfies Payments)
    } catch (failure) {
      if (number === newest) refused(failure as Error)
    }
  }
  const stop = Database.subscribeToCommerce(commerce => void update(commerce?.config ?? {}), refused)
  return Object.assign(
    () => {
      newest++
      stop()
    },
    {delivers: undefined as Payments | undefined},
  )
}
