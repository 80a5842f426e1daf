import type {ScreenProps} from '#/core/routes'
import {useRestoreAppOnBack} from '../useRestoreAppOnBack'
import {Directory} from './Directory'
import {SwitchingApps} from './SwitchingApps'

/** Lists the apps that users can join, or opens the one in `navigateToApp` directly. */
export function VantiloJoin({route}: ScreenProps<'vantiloJoin'>) {
  const {navigateToApp, navigatedFromProfile, ...params} = route?.params ?? {}
  useRestoreAppOnBack()

  return navigateToApp ? (
    <SwitchingApps app={navigateToApp} fullName={params.fullName} />
  ) : (
    <Directory comesFromAnApp={navigatedFromProfile} {...params} />
  )
}
