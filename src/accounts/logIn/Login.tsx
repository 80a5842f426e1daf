import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {authBody} from '#/people/AuthScreenHeader'
import {FormFooterLink} from '#/people/FormFooterLink'
import {SignInForm} from '#/people/SignInForm'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {buttonColor} from '#/ui/appColors'
import {enterHome} from '#/ui/enterHome'
import {asTextOnWhite} from '#/ui/readable'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {preloadScreen} from '#/ui/screenPreloads'
import {Text} from '#/ui/Text'
import {useBusy} from '#/ui/useBusy'
import {build} from '#build/build'
import {servicesWhile} from '../services'
import {logIn} from './logIn'

/** Logs in to an app with an account of the platform, or with one at Wrenfield, the service of the connected school. */
export function Login({navigation, route}: ScreenProps<'login'>) {
  const showDialog = useDialog()
  const isPartner = route?.params?.sso === 'wrenfield'
  const [email, setEmail] = useState(route?.params?.prefilledEmail ?? '')
  const [password, setPassword] = useState('')
  const {names} = Rex.getConfig() ?? {}
  const accent = asTextOnWhite(buttonColor())

  const submit = useBusy(async () => {
    Analytics.logEvent('touch_login_loginButton', {email})
    preloadScreen('root')
    // `servicesWhile` ends the attempt if the user leaves this screen: `logIn` then rejects.
    const outcome = await logIn({email, password, isPartner}, servicesWhile(navigation.isFocused)).catch(() => null)
    if (!outcome || !navigation.isFocused()) return
    if (!outcome.screen) return showDialog(outcome.failure)
    if (outcome.screen === 'root') return enterHome(navigation)
    // The form stays below the next screen, and somebody else may go back to it.
    setPassword('')

    const isFromPasscodeScreen = route?.params?.isFromPasscodeScreen
    const passcodeHint = isFromPasscodeScreen ? ' with its passcode' : ''
    Util.alert('Logged in! 🙌', `Now you can join ${names?.nickname || 'this app'}${passcodeHint}.`, [{text: 'OK'}])
    if (isFromPasscodeScreen) navigation.goBack()
    else if (outcome.screen === 'welcome') navigation.push('welcome')
    else navigation.push(outcome.screen, outcome.params)
  })

  return (
    <ScreenContainer style={authBody}>
      <SignInForm
        {...(isPartner
          ? {
              topImage: Glob.get('wrenfieldLogoHorizontal'),
              title: 'Sign in',
              subtitle: "Enter the email and password for your Wrenfield account to sign in to your school's app.",
              buttonText: 'Sign in',
              forgotPasswordLink: build.wrenfieldPasswordResetURL,
            }
          : {subtitle: `Welcome back to ${names?.full || 'this app'}.`})}
        email={email}
        setEmail={setEmail}
        password={password}
        setPassword={setPassword}
        isLoading={submit.isBusy}
        onEmailAuth={submit.run}
        showForgotPassword
      />
      {isPartner ? (
        <Text style={styles.trouble}>
          Having trouble signing in?{'\n'}Email {build.supportEmail}
        </Text>
      ) : (
        <FormFooterLink
          onPress={() => {
            Analytics.logEvent('touch_login_dontHaveAccountSignUp')
            navigation.goBack()
          }}
        >
          Don't have an account yet? <Text style={{fontWeight: 'bold', color: accent}}>Sign up</Text>
        </FormFooterLink>
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  trouble: {marginTop: 40, padding: 5, textAlign: 'center', color: '#6b6b6b'},
})
