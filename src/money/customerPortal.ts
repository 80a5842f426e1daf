import {openURLWhenKnown} from '#/core/openURL'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'

type Options = NonNullable<Parameters<typeof Database.stripeConnectedAccountCreateCustomerPortalSession>[0]>

/** Address of the page on which payers manage how they pay, and what they pay again and again. */
export const customerPortalURL = async (options?: Options) =>
  (await Database.stripeConnectedAccountCreateCustomerPortalSession(options)).customerPortalSessionURL

/** Opens that page outside the app, and tells when it couldn't. To be called in the tap itself. */
export const openCustomerPortal = (
  options?: Options,
  sentence = 'There was a problem opening your payment profile. Please try again.',
) => save(openURLWhenKnown(customerPortalURL(options)), {title: 'Error', sentence})
