import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useScreenView} from '#/ui/useScreenView'

/** On phones, the route `importUsers` shows only this note. In browsers, it opens `InviteUsers`. */
export function ImportUsers() {
  useScreenView('importUsersOnMobile')
  return (
    <ScreenContainer title="Invite Members">
      <HelpText text="Sorry! This screen only works on web 😕" />
    </ScreenContainer>
  )
}
