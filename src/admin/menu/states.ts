import {RefusedError} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useRead} from '#/ui/reading'
import {useBusy} from '#/ui/useBusy'
import type {PaymentSetupState, SchoolConnectionState} from './sections'

async function readPaymentsState(): Promise<PaymentSetupState> {
  if (!(await Database.fetchCommerce())?.config?.stripeConnect?.accountID) return 'NOT_STARTED'
  const account = await Database.fetchStripeConnectedAccount().catch(error => {
    // If the payment processor refuses access to the account, its setup can still be continued.
    if (error instanceof RefusedError) return undefined
    throw error
  })
  return account?.charges_enabled === true ? 'DONE' : 'IN_PROGRESS'
}

/** How far the setup of the app's payment account is. */
export function usePaymentSetup() {
  const {value, failure, refetchSilently} = useRead(readPaymentsState, [])
  const payments: PaymentSetupState = failure ? 'FAILED' : (value ?? 'LOADING')
  return {payments, checkPayments: () => void refetchSilently()}
}

/** The state of the app's connection to a school at Wrenfield. Unknown states count as not connected. */
export function useSchoolConnection() {
  const reading = useRead(Database.wfCheckIntegrationStatus, [])
  const check = useBusy(reading.refetch)
  const status = reading.value?.status
  const connection = status && status in Glob.get('wfIntegrationStatuses') ? status : 'NOT_CONNECTED'
  const school: SchoolConnectionState =
    reading.isLoading || check.isBusy ? 'LOADING' : reading.failure ? 'FAILED' : connection
  return {school, checkSchool: check.run}
}
