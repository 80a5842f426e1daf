import {AccountNote} from '#/people/AccountNote'
import {SectionHeading} from '#/ui/SectionHeading'

/** For members who signed in with Google: replaces the fields for e-mail address and password, which Google manages. */
export const GoogleNote = ({email}: {email: string}) => (
  <>
    <SectionHeading>You're signed in with Google 👍</SectionHeading>
    <AccountNote account={`${email} Google account`} isInThisApp />
  </>
)
