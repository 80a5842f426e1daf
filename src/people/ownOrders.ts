import {Database} from '#/services/Database'
import {School} from '#/services/School'

/** The member's self-checkout orders in this app, which have no invoice. */
export async function fetchOwnOrders() {
  const orders = (await Database.fetchGlobalUser())?.commerce?.orders ?? {}
  return Object.values(orders).filter(({appID}) => appID === School.getDatabaseAppID())
}
