import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useRead} from '#/ui/reading'
import type {PaymentsState, SchoolLink} from './sections'

/** How far the app's account at the payment processor has come. */
export async function readPaymentsState(): Promise<PaymentsState> {
  if (!(await Database.fetchCommerce())?.config?.stripeConnect?.accountID) return 'NOT_STARTED'
  // Who can't be asked just now may still be set up further.
  const account = await Database.fetchStripeConnectedAccount().catch(() => undefined)
  return account?.charges_enabled === true ? 'DONE' : 'IN_PROGRESS'
}

/** Whether the app is connected to a school at Wrenfield; an unknown answer is none. */
export function useSchoolLink() {
  const asked = useRead(Database.wfCheckIntegrationStatus, [])
  const statuses = Glob.get('wfIntegrationStatuses')
  const status = asked.value?.status
  const school: SchoolLink = status && status in statuses ? status : 'NOT_CONNECTED'
  return {school: asked.isLoading ? ('LOADING' as const) : school, checkSchool: () => void asked.again()}
}
