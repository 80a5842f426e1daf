import {openURLWhenKnown} from '#/core/openURL'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'

type Options = NonNullable<Parameters<typeof Database.stripeConnectedAccountCreateCustomerPortalSession>[0]>

const fetchAddress = async (options?: Options) =>
  (await Database.stripeConnectedAccountCreateCustomerPortalSession(options)).customerPortalSessionURL

const failure = (sentence = 'There was a problem opening your payment profile. Please try again.') => ({
  title: 'Error',
  sentence,
})

/** Where payers manage how they pay and what they subscribe to; false once they were told why it can't be opened. */
export const customerPortalURL = (options?: Options, sentence?: string) =>
  save(fetchAddress(options), failure(sentence))

/** Opens that page outside the app. To be called in the tap itself. */
export const openCustomerPortal = (options?: Options, sentence?: string) =>
  save(openURLWhenKnown(fetchAddress(options)), failure(sentence))
