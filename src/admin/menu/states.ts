import {useState} from 'react'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useRead} from '#/ui/reading'
import type {PaymentsState, SchoolLink} from './sections'

async function readPaymentsState(): Promise<PaymentsState> {
  if (!(await Database.fetchCommerce())?.config?.stripeConnect?.accountID) return 'NOT_STARTED'
  // Whoever can't be asked just now may still be set up further.
  const account = await Database.fetchStripeConnectedAccount().catch(() => undefined)
  return account?.charges_enabled === true ? 'DONE' : 'IN_PROGRESS'
}

/** How far the app's account at the payment processor has come. */
export function usePayments() {
  const {value, failure, again} = useRead(readPaymentsState, [])
  const payments: PaymentsState = failure ? 'FAILED' : (value ?? 'LOADING')
  return {payments, checkPayments: () => void again()}
}

/** Whether the app is connected to a school at Wrenfield; an unknown answer is none. */
export function useSchoolLink() {
  const asked = useRead(Database.wfCheckIntegrationStatus, [])
  const [isChecking, setIsChecking] = useState(false)
  const checkSchool = async () => {
    setIsChecking(true)
    await asked.again()
    setIsChecking(false)
  }
  const status = asked.value?.status
  const known = status && status in Glob.get('wfIntegrationStatuses') ? status : 'NOT_CONNECTED'
  const school: SchoolLink = asked.isLoading || isChecking ? 'LOADING' : known
  return {school, checkSchool: () => void checkSchool()}
}
