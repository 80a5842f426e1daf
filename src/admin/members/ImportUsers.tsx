import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useScreenView} from '#/ui/useScreenView'

/** Tells people on phones that importing members only works in browsers. */
export function ImportUsers() {
  useScreenView('importUsersOnMobile')
  return (
    <ScreenContainer title="Invite Members">
      <HelpText text="Sorry! This screen only works on web 😕" />
    </ScreenContainer>
  )
}
