/*
 * Opens an app's payment account with the processor and gives users what they need to complete,
 * embed or view it. Creation stores the new account's id in the app's records, and the other
 * endpoints work on an account that already exists.
 */
import type {Endpoints} from '../contract.ts'
import {appNamesOf, hasPrivilege, mustBeEnabled, mustHavePrivilege} from '../privileges.ts'
import {paymentAccountIfMember, paymentAccountIfPaymentsAdmin, paymentAccountOf} from './access.ts'
import {identityTokenOf} from './events.ts'

/** Sets up an app's payment account. */
export const onboarding = {
  'stripe-create-connected-account'(call) {
    const {records, processor, caller, appID} = call
    // Both checks come before the lookup, so the id of an existing account is also withheld from
    // callers who fail them.
    mustHavePrivilege(call, 'Commerce')
    mustBeEnabled(call, 'commerceEnabled', 'Payments aren’t switched on for this app yet.')
    const existing = paymentAccountOf(call, appID)
    // A repeated request gets the existing id instead of opening a second account.
    if (existing) return {success: true, account: existing.id}
    // Without a full name, the nickname "Oaks" gives "Oaks"; with neither, the account is named
    // "This app".
    const {full, nickname = 'This app'} = appNamesOf(records, appID)
    const account = processor.open({appID, name: full ?? nickname, email: caller.email})
    records.update({[`/apps/${appID}/commerce/config/stripeConnect/accountID`]: account})
    return {success: true, account}
  },

  'stripe-create-connected-account-link': call => ({
    success: true,
    url: paymentAccountIfPaymentsAdmin(call).onboardingPage(identityTokenOf(call, call.caller.uid)),
  }),

  /** Returns the secret for the payment processor's embedded components. */
  'stripe-connected-account-create-account-session': call => ({
    success: true,
    client_secret: paymentAccountIfPaymentsAdmin(call).sessionSecret(),
  }),

  'stripe-fetch-connected-account'(call) {
    const {id, appID, charges_enabled, payouts_enabled, email, business_profile} = paymentAccountIfMember(call)
    const mayManage = hasPrivilege(call.records, appID, call.caller, 'Commerce')
    // Without the privilege, the spread of `false` adds nothing, so other members' replies lack
    // both fields.
    return {id, charges_enabled, payouts_enabled, ...(mayManage && {email, business_profile})}
  },
} satisfies Endpoints
