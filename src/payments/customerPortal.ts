import {openURLWhenKnown} from '#/core/openURL'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'

type Options = NonNullable<Parameters<typeof Database.stripeConnectedAccountCreateCustomerPortalSession>[0]>

const fetchURL = async (options?: Options) =>
  (await Database.stripeConnectedAccountCreateCustomerPortalSession(options)).customerPortalSessionURL

const failure = (errorMessage = 'There was a problem opening your payment profile. Please try again.') => ({
  title: 'Error',
  errorMessage,
})

/**
 * URL of the customer portal, the processor's page on which payers manage their payment methods and subscriptions. If
 * it can't be loaded, the user sees the error, and the result is false.
 */
export const customerPortalURL = (options?: Options, errorMessage?: string) =>
  save(fetchURL(options), failure(errorMessage))

/**
 * Opens the customer portal in the browser. Call this directly in the press handler, since browsers block tabs that
 * open later.
 */
export const openCustomerPortal = (options?: Options, errorMessage?: string) =>
  save(openURLWhenKnown(fetchURL(options)), failure(errorMessage))
