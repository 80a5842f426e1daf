import {useEffect} from 'react'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'

/** Says on a phone where members can be brought over from elsewhere. */
export function ImportUsers({navigation}: ScreenProps<'importUsers'>) {
  useEffect(() => Analytics.logEvent('view_importUsersOnMobile'), [])
  return (
    <ScreenContainer navigation={navigation} title="Invite Members">
      <HelpText text="Sorry! This screen only works on web 😕" />
    </ScreenContainer>
  )
}
