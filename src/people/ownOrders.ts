import {Database} from '#/services/Database'
import {School} from '#/services/School'

/** What the member bought in this app without an invoice. */
export async function fetchOwnOrders() {
  const orders = (await Database.fetchGlobalUser())?.commerce?.orders ?? {}
  return Object.values(orders).filter(({appID}) => appID === School.getDatabaseAppID())
}
