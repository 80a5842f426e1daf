import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useOpened} from '#/ui/useOpened'

/** Phones can't import members: this screen says that browsers can. */
export function ImportUsers() {
  useOpened('importUsersOnMobile')
  return (
    <ScreenContainer title="Invite Members">
      <HelpText text="Sorry! This screen only works on web 😕" />
    </ScreenContainer>
  )
}
