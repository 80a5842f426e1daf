import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useScreenView} from '#/ui/useScreenView'

/** Phones can't import members: this screen says that browsers can. */
export function ImportUsers() {
  useScreenView('importUsersOnMobile')
  return (
    <ScreenContainer title="Invite Members">
      <HelpText text="Sorry! This screen only works on web 😕" />
    </ScreenContainer>
  )
}
