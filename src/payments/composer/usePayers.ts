import {useEffect, useState} from 'react'
import type {AccountToBill} from '#/core/billing'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'

type Payer = {user: Member | null; hasDefaultPaymentMethod: boolean}

/** By user id. Payers who couldn't be loaded are missing. */
export type Payers = Record<string, Payer | undefined>

async function payerOf(userID: string): Promise<Payer> {
  const user = await Database.fetchUserByID(userID)
  const customer = await Database.stripeConnectedAccountFetchCustomer({userID, createCustomerIfDoesntExist: true})
  return {user, hasDefaultPaymentMethod: Boolean(customer.invoice_settings?.default_payment_method)}
}

async function payersOf(accounts: AccountToBill[]): Promise<Payers> {
  const ids = [...new Set(accounts.map(({userID}) => userID).filter(Boolean))]
  return Object.fromEntries(
    await Promise.all(ids.map(async id => [id, await payerOf(id).catch(() => undefined)] as const)),
  )
}

/**
 * Loads the payers of all accounts. If the first account's payer can't be loaded, this tries once more, since texts on
 * the screen contain this payer's name.
 */
export function usePayers(accounts: AccountToBill[]) {
  const [payers, setPayers] = useState<Payers>()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the accounts don't change while the screen is open.
  useEffect(() => {
    const load = async () => {
      const loaded = await payersOf(accounts)
      setPayers(loaded)
      const first = accounts[0]?.userID
      if (!first || loaded[first]?.user) return
      const payer = await payerOf(first)
      setPayers({...loaded, [first]: payer})
    }
    load().catch(error => console.warn('The payer could not be read', error))
  }, [])
  return payers
}
