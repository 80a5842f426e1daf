import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {authBody} from '#/people/AuthScreenHeader'
import {FormFooterLink} from '#/people/FormFooterLink'
import {SignInForm} from '#/people/SignInForm'
import {Analytics} from '#/services/Analytics'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useBusy} from '#/ui/useBusy'
import {loginFailure} from './loginFailure'

const vantiloColor = Glob.get('vantiloColor')

/** Logs in to the platform before an app is chosen. */
export function VantiloLogin({navigation, route}: ScreenProps<'vantiloLogin'>) {
  const showDialog = useDialog()
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')

  const logIn = useBusy(async () => {
    Analytics.logEvent('touch_vantiloLogin_loginButton', {email})
    try {
      await Firebase.signIn(email, password)
      Rex.setLoginStatus(true)
      Analytics.setUserID()
      route?.params?.setLoggedInEmail?.(email)
      // The user may have gone back meanwhile: `replace` would then replace the screen that is open now.
      if (navigation.isFocused()) navigation.replace('vantiloJoin')
    } catch (error) {
      const {title, message} = loginFailure(error, email)
      Analytics.logEvent('error_vantiloLogin_loginFailed', {email, title, message})
      showDialog({title, message, confirm: {text: 'OK', color: vantiloColor}})
    }
  })

  return (
    <ScreenContainer backgroundColor="white" buttonColor={vantiloColor} style={authBody}>
      <SignInForm
        email={email}
        setEmail={setEmail}
        password={password}
        setPassword={setPassword}
        isLoading={logIn.isBusy}
        onEmailAuth={logIn.run}
        showForgotPassword
      />
      <FormFooterLink
        onPress={() => {
          Analytics.logEvent('touch_vantiloLogin_dontHaveAccountSignUp')
          navigation.goBack()
        }}
      >
        Don't have an account yet?{'\n'}
        <Text style={styles.goBack}>Go back</Text> and join a spot or make a spot.
      </FormFooterLink>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  goBack: {fontWeight: 'bold', color: vantiloColor},
})
