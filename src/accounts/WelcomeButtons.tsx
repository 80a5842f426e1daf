import {useIsFocused} from '@react-navigation/native'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {isSchoolConnected} from '#/people/connectedSchool'
import {fetchOfferedTypes} from '#/people/offeredTypes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {buttonColor} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {useTextColor} from '#/ui/background'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {useNavigation} from '#/ui/useNavigation'
import {openSignUp} from './openSignUp'

type Props = {fullName?: string; canGoBack: boolean}

/** Buttons for joining and logging in. They depend on whether the app has pending invitations. */
export function WelcomeButtons({fullName, canGoBack}: Props) {
  const navigation = useNavigation()
  const types = useRead(fetchOfferedTypes, [])
  const invitations = useRead(() => Database.checkIfPendingUserInvitationsExist(), [])
  const school = useRead(isSchoolConnected, [])
  const textColor = useTextColor()
  // Re-renders when the screen is shown again, since the user may have signed in meanwhile.
  useIsFocused()
  const isSignedIn = Rex.getLoginStatus()
  const ownInvitation = useRead(async () => isSignedIn && Database.checkIfInvited(), [isSignedIn])

  const {welcomeScreenButton, wrenfieldIntegrationEnabled, wrenfieldConfig} = Rex.getConfig() ?? {}
  const color = buttonColor()
  const onWhite = {fontWeight: 'bold', color: asTextOnWhite(color)} as const
  const {text = '', url = ''} = welcomeScreenButton ?? {}

  // If reading fails, people can join as if there were no invitations.
  const hasPendingInvitations = invitations.value === true
  const offersSignUp = !isSignedIn && !hasPendingInvitations
  const showsPartner = Boolean(wrenfieldIntegrationEnabled && !wrenfieldConfig?.ssoDisabled && school.value)
  const showsLink = text !== '' && url !== ''
  // Users whom this app has removed start here and can't go back. If the build contains many apps (`appIsVantilolike`),
  // they may be members of others.
  const showsOtherApps = isSignedIn && !canGoBack && Glob.get('appIsVantilolike')
  const buttonCount = [true, offersSignUp, showsPartner, showsLink, showsOtherApps].filter(Boolean).length

  const join = () => {
    Analytics.logEvent(offersSignUp ? 'touch_welcome_createAccount' : 'touch_welcome_join')
    // The user may have entered the invitation's code before logging in.
    const userInvitation = Database.enteredInvitation()
    const [type, ...others] = types.value ?? []
    const invitedType = types.value?.find(({key}) => key === userInvitation?.type)
    const accountType = invitedType ?? (others.length === 0 ? type : undefined)
    // Signed-in users who are invited must enter their code first. Otherwise they would join without their privileges.
    // `knownInvitationCode` is from the link in the invitation, or was entered as the passcode of a private app.
    const mustEnterCode = !userInvitation && (ownInvitation.value === true || Database.knownInvitationCode() !== '')
    if (hasPendingInvitations && (!isSignedIn || mustEnterCode))
      navigation.push('joinWithInvitationCode', {fullName, accountType})
    else openSignUp(accountType, {fullName, userInvitation}, navigation.push)
  }

  return (
    <View style={[styles.buttons, {flex: showsPartner ? 1.5 : 1, minHeight: 65 * buttonCount}]}>
      {invitations.isLoading || ownInvitation.isLoading ? (
        <ActivityIndicator size="large" color={textColor} accessibilityLabel="Loading" />
      ) : (
        <>
          {showsPartner ? (
            <Button
              text={'Sign in with\nWrenfield'}
              multiline
              icon="wrenfield-logo-circle"
              color="white"
              textStyle={[onWhite, {fontSize: 18}]}
              style={{paddingHorizontal: 0}}
              onPress={() => {
                Analytics.logEvent('touch_welcome_signInWithWF')
                navigation.push('login', {sso: 'wrenfield'})
              }}
            />
          ) : null}
          <Button text={offersSignUp ? 'Create account' : 'Join'} color="white" textStyle={onWhite} onPress={join} />
          {offersSignUp ? (
            <Button
              text="Log in"
              color={color}
              textStyle={{fontWeight: 'bold'}}
              onPress={() => {
                Analytics.logEvent('touch_welcome_logIn')
                navigation.push('login')
              }}
            />
          ) : null}
          {showsLink ? (
            <Button
              text={text}
              small
              flat
              color="white"
              textStyle={onWhite}
              onPress={() => navigation.push('webNav', {title: text, url})}
            />
          ) : null}
          {showsOtherApps ? (
            <Button
              text="Open another app"
              small
              flat
              color="white"
              textStyle={onWhite}
              onPress={() => navigation.push('vantiloJoin')}
            />
          ) : null}
        </>
      )}
    </View>
  )
}

const styles = StyleSheet.create({buttons: {width: '100%', justifyContent: 'center'}})
