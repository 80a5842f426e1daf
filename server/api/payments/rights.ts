import {type Customer, customerOf, type Shop, shopOf} from '../../processor/store.ts'
import {idIn} from '../body.ts'
import {type Call, Refusal} from '../contract.ts'
import {holds, mustBeMember, mustHold, type Signed} from '../rights.ts'

/*
 * Who may do what. A record is only ever looked up below the account of the app that the request names: anybody can
 * make an app and manage the payments there.
 */

/** For what visitors may see too. */
export function shopIn(call: Call<'databaseAppID'>): Shop {
  const shop = shopOf(call.records, idIn(call, 'databaseAppID'))
  if (!shop) throw new Refusal('This app takes no payments yet.')
  return shop
}

/** Everything of the account, and all customers. */
export function asOwner(call: Signed<'databaseAppID'>): Shop {
  mustHold(call, idIn(call, 'databaseAppID'), 'Commerce')
  return shopIn(call)
}

/** What every member may know: whether the app takes payments, and what it sells. */
export function asMember(call: Signed<'databaseAppID'>): Shop {
  mustBeMember(call, idIn(call, 'databaseAppID'))
  return shopIn(call)
}

export type Payer = Shop & {
  isOwner: boolean
  /** The caller's own one, if there is any. */
  customer: Customer | null
  /** Whether the caller may see what belongs to this customer. */
  sees(customerID: string): boolean
}

/** For bills and what belongs to them: members see their own, and owners everybody's. */
export function asPayer(call: Signed<'databaseAppID'>): Payer {
  const shop = asMember(call)
  const isOwner = holds(call.records, shop.appID, call.caller, 'Commerce')
  const customer = customerOf(call.records, shop, call.caller.uid)
  return {...shop, isOwner, customer, sees: customerID => isOwner || customerID === customer?.id}
}
