import {Database} from '#/services/Database'
import {School} from '#/services/School'

/** What the member has bought in this app's shop (self-checkout). Bills from admins aren't included. */
export async function fetchOwnOrders() {
  const currentAppID = School.getDatabaseAppID()
  const orders = (await Database.fetchGlobalUser())?.commerce?.orders ?? {}
  return Object.values(orders).filter(({appID}) => appID === currentAppID)
}
