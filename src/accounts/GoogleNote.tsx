import {AccountNote} from '#/people/AccountNote'
import {SectionHeading} from '#/ui/SectionHeading'

/** Replaces the fields that only Google can change. */
export const GoogleNote = ({email}: {email: string}) => (
  <>
    <SectionHeading>You're signed in with Google 👍</SectionHeading>
    <AccountNote account={`${email} Google account`} isInThisApp />
  </>
)
