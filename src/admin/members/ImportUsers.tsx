import type {ScreenProps} from '#/core/routes'
import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useOpened} from '#/ui/useOpened'

/** Says on a phone where members can be brought over from elsewhere. */
export function ImportUsers({navigation}: ScreenProps<'importUsers'>) {
  useOpened('importUsersOnMobile')
  return (
    <ScreenContainer navigation={navigation} title="Invite Members">
      <HelpText text="Sorry! This screen only works on web 😕" />
    </ScreenContainer>
  )
}
