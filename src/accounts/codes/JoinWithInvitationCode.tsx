import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {reasonOf} from '#/core/outcomes'
import type {Invitation} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {withThe} from '#/core/withArticle'
import {signOut} from '#/people/signOut'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {TouchableLink} from '#/ui/TouchableLink'
import {useBusy} from '#/ui/useBusy'
import {build} from '#build/build'
import {openSignUp} from '../openSignUp'
import {useShowsBackButton} from '../useShowsBackButton'
import {CodeForm} from './CodeForm'

const isRidgecombe = Glob.get('appIsRidgecombe')

/** Finds an invitation by the code that was e-mailed. People without an invitation can skip this. */
export function JoinWithInvitationCode({navigation, route}: ScreenProps<'joinWithInvitationCode'>) {
  const showDialog = useDialog()
  const {fullName, accountType} = route?.params ?? {}
  const [code, setCode] = useState(Database.knownInvitationCode)
  const {full = '', nickname = ''} = Rex.getConfig()?.names ?? {}

  const canGoBack = useShowsBackButton()

  /** Sends one request at a time, and shows an alert if it fails. */
  const request = useBusy(async (send: () => Promise<void>) => {
    try {
      await send()
    } catch (error) {
      Analytics.logEvent('error_joinWithInvitationCode_errorCheckingCode', {error: String(error)})
      Util.alert('Something went wrong, sorry!', reasonOf(error, 'Double-check your invitation code and try again.'))
    }
  })

  const continueToSignup = async (userInvitation?: Invitation) => {
    const type = userInvitation?.type
    const typeDetails = type ? await Database.fetchAccountTypeDetails(type) : null
    if (!navigation.isFocused()) return
    const selectedType = type && typeDetails ? {...typeDetails, key: type} : accountType
    openSignUp(selectedType, {fullName, userInvitation}, navigation.push)
  }

  const showResult = ({user, message}: {user?: Invitation | null; message?: string}) => {
    const ownEmail = Firebase.getUser()?.email
    if (!user) {
      Analytics.logEvent('action_joinWithInvitationCode_noInvitationFound')
      showDialog({
        title: 'No invitation found',
        message:
          message ||
          'Double-check the invitation code you entered, or reach out to the administrators of this app for more help.',
      })
    } else if (ownEmail && ownEmail.toLowerCase() !== user.email?.toLowerCase()) {
      Analytics.logEvent('action_joinWithInvitationCode_loggedInOtherEmail')
      showDialog({
        title: 'Invitation found for a different email',
        message: `You're currently signed in with ${ownEmail}, but the invitation code you entered is for ${user.email}. To redeem your invitation, sign out of this app and then join it again with that same code ("${code}").`,
        cancel: {text: 'Cancel'},
        confirm: {text: 'Sign out', onPress: () => void signOut()},
      })
    } else {
      Analytics.logEvent('action_joinWithInvitationCode_foundInvitation')
      showDialog({
        title: `Welcome${user.firstName ? `, ${user.firstName}` : ''}! 👋`,
        message: `We found an invitation for ${user.email}.\n\nLet's finish setting up your account.`,
        cancel: {text: 'Cancel'},
        confirm: {text: 'Continue', onPress: () => request.run(() => continueToSignup(user))},
      })
    }
  }

  const findInvitation = async () => {
    Analytics.logEvent('action_joinWithInvitationCode_checkingPasscode')
    showResult(await Database.getUserFromInvitationCode(code))
  }

  const explainCode = () => {
    Analytics.logEvent('touch_joinWithInvitationCode_explainInvitationCode')
    showDialog({
      title: 'Finding Your Invitation Code',
      message: `If you received an invitation, you can find it by searching your email for a message sent to you from ${build.notificationSender}. Or you can search for the phrase "You've been invited to join ${withThe(nickname || full)} app". Make sure to check your spam folder too.\n\nIf you haven't received an invitation, feel free to select the "Join without code" option below. Or, if you've logged into any other Vantilo app before, you can select the "I've logged in before" option.`,
    })
  }

  return (
    <CodeForm
      cannotNavigateBack={!canGoBack}
      title={isRidgecombe ? 'Enter member invitation code' : 'Enter invitation code (optional)'}
      subtitle={
        isRidgecombe
          ? `You should have received this code by email from Ridgecombe within 48 hours of purchasing. If you haven't received the code, reach out to ${build.ridgecombeEmail}.`
          : `If you received an invitation code from ${full}, please enter it here.`
      }
      placeholder="Invitation code"
      isInCapitals
      code={code}
      setCode={setCode}
      buttonText="Next"
      isChecking={request.isBusy}
      onSubmit={() => request.run(findInvitation)}
      hint={
        <TouchableLink
          type="button"
          text="How do I find my invitation code?"
          textStyle={styles.explain}
          onPress={explainCode}
        />
      }
    >
      <View style={styles.divider} />
      <Button
        text={isRidgecombe ? 'Join as a visitor' : 'Join without code'}
        outline={isRidgecombe}
        onPress={() => {
          Analytics.logEvent('touch_joinWithInvitationCode_createAccount')
          request.run(() => continueToSignup())
        }}
      />
      <Button
        text="I've logged in before"
        outline
        onPress={() => {
          Analytics.logEvent('touch_joinWithInvitationCode_loggedInBefore')
          navigation.push('login')
        }}
      />
      {isRidgecombe ? (
        <Button
          text="Buy a pass"
          outline
          onPress={() => {
            Analytics.logEvent('touch_joinWithInvitationCode_buyARGCPass')
            navigation.push('webNav', {title: 'Buy a Pass', url: build.ridgecombePassSalesURL})
          }}
        />
      ) : null}
    </CodeForm>
  )
}

const styles = StyleSheet.create({
  explain: {alignSelf: 'flex-end', paddingVertical: 10},
  divider: {width: 100, height: 1, alignSelf: 'center', marginVertical: 20, backgroundColor: '#ddd'},
})
