import {accountAt, accountPath, type Books} from './store.ts'

/** The seller told all that is needed. The app looks at the account again when its own record of payments changes. */
export const finishOnboarding = ({records, now}: Books, accountID: string) =>
  records.update({
    [`${accountPath(accountID)}/charges_enabled`]: true,
    [`${accountPath(accountID)}/payouts_enabled`]: true,
    [`/apps/${accountAt(records, accountID)?.appID}/commerce/changedAt`]: now().toISOString(),
  })
