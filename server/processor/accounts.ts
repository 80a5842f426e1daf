import {accountAt, accountPath, type Books} from './store.ts'

/** The seller has filled in everything. A change of the app's own record makes it look at the account again. */
export const finishOnboarding = ({records, now}: Books, accountID: string) =>
  records.update({
    [`${accountPath(accountID)}/charges_enabled`]: true,
    [`${accountPath(accountID)}/payouts_enabled`]: true,
    [`/apps/${accountAt(records, accountID)?.appID}/commerce/changedAt`]: now().toISOString(),
  })
