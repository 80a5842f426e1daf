import type {ScreenProps} from '#/core/routes'
import {useReturnToFormerApp} from '../useReturnToFormerApp'
import {Directory} from './Directory'
import {SwitchingApps} from './SwitchingApps'

/** The apps that somebody may join, and the passage from one app to another. */
export function VantiloJoin({route}: ScreenProps<'vantiloJoin'>) {
  const {navigateToApp, navigatedFromProfile, ...params} = route?.params ?? {}
  useReturnToFormerApp()

  return navigateToApp ? (
    <SwitchingApps app={navigateToApp} fullName={params.fullName} />
  ) : (
    <Directory comesFromAnApp={navigatedFromProfile} {...params} />
  )
}
