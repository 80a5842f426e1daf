import {useIsFocused} from '@react-navigation/native'
import type {ScreenProps} from '#/core/routes'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {useScreenView} from '#/ui/useScreenView'
import {SignOutLink} from '../SignOutLink'
import {useShowsBackButton} from '../useShowsBackButton'
import {PasscodeForm} from './PasscodeForm'

/** Asks for the passcode of a private app. */
export function JoinLockedApp({navigation, route}: ScreenProps<'joinLockedApp'>) {
  const {isForSignUp, fullName} = route?.params ?? {}
  const canGoBack = useShowsBackButton() || isForSignUp
  // Re-renders when the screen is shown again, since the user may have signed in meanwhile.
  useIsFocused()
  const isSignedIn = Rex.getLoginStatus()
  useScreenView('joinLockedApp')

  return (
    <PasscodeForm
      cannotNavigateBack={!canGoBack}
      subtitle={`${Rex.getConfig()?.names?.full || 'This'} is a private app. If you have their secret code, please enter it here to join.`}
      // The code in an invitation's link unlocks the app, too. During a sign-up, the user has usually tried that code
      // already, so the field starts empty.
      initialPasscode={isForSignUp ? '' : Database.invitationCodeInLink()}
      check={Database.tryToUnlockApp}
      onUnlock={() => (isForSignUp ? navigation.goBack() : navigation.push('welcome', {fullName}))}
    >
      {/* For members on a new device. Those who joined with an invitation don't know the passcode. */}
      {isSignedIn ? null : (
        <Button outline text="Log in" onPress={() => navigation.push('login', {isFromPasscodeScreen: true})} />
      )}
      {/* Members who were removed from this app start here, and may want to open another one. */}
      {canGoBack ? null : <Button outline text="Open Another App" onPress={() => navigation.push('vantiloJoin')} />}
      {isSignedIn ? <SignOutLink /> : null}
    </PasscodeForm>
  )
}
