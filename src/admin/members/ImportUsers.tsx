import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useOpened} from '#/ui/useOpened'

/** Says on a phone where members can be brought over from elsewhere. */
export function ImportUsers() {
  useOpened('importUsersOnMobile')
  return (
    <ScreenContainer title="Invite Members">
      <HelpText text="Sorry! This screen only works on web 😕" />
    </ScreenContainer>
  )
}
