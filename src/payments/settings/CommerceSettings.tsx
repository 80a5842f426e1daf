import {useState} from 'react'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {useLive} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {save} from '#/ui/save'
import {useRequestProcessorSession} from '../useRequestProcessorSession'
import {PaymentsIntro} from './PaymentsIntro'
import {PaymentsOverview} from './PaymentsOverview'
import {subscribeToPaymentSettings} from './subscribeToPaymentSettings'

const errorMessage = "We couldn't reach your Stripe account. Please try again."

/** Connects the app to the payment processor, and sets the fees and discounts for payers. */
export function CommerceSettings() {
  const payments = useLive(subscribeToPaymentSettings, [])
  const [page, setPage] = useState<string | null>(null)
  // Only the request is required. Nothing here uses the session.
  useRequestProcessorSession()

  const accountID = payments.value?.config.stripeConnect?.accountID

  /** Opens the processor's page on which the account is set up. Creates the account if there is none. */
  const configure = async () => {
    Analytics.logEvent('touch_commerceSettings_stripeConfiguration')
    const id = accountID ?? (await createAccount())
    if (!id) return
    Analytics.logEvent('action_commerceSettings_stripeAccountFetched', {accountID: id})
    const link = await save(Database.createStripeConnectedAccountLink(), {errorMessage})
    if (!link) return
    Analytics.logEvent('action_commerceSettings_stripeAccountLinkFetched', {url: link.url, error: link.error})
    setPage(link.url ?? null)
  }

  return (
    <ScreenContainer
      title="Vantilo Payments"
      backgroundColor={Glob.get('vantiloColor')}
      buttonColor="white"
      wait={payments}
      footer={page ? <BottomSheetModal url={page} onClose={() => setPage(null)} /> : null}
    >
      {payments.value?.account?.charges_enabled ? (
        <PaymentsOverview config={payments.value.config} account={payments.value.account} onConfigure={configure} />
      ) : (
        <PaymentsIntro hasAccount={Boolean(accountID)} onConfigure={configure} />
      )}
    </ScreenContainer>
  )
}

async function createAccount() {
  const reply = await save(Database.createStripeConnectedAccount(), {errorMessage})
  if (!reply) return
  Analytics.logEvent('action_commerceSettings_stripeAccountCreated', {account: reply.account, error: reply.error})
  return reply.account
}
