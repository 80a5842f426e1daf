import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Invitation} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {withArticle} from '#/core/withArticle'
import {authBody} from '#/people/AuthScreenHeader'
import type {SignUpAnswers, SignUpQuestion} from '#/people/credentials'
import {FormFooterLink} from '#/people/FormFooterLink'
import {SignInForm} from '#/people/SignInForm'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {useDialog} from '#/ui/AlertModal'
import {buttonColor} from '#/ui/appColors'
import {askForGroups, enterHome} from '#/ui/enterHome'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {preloadScreen} from '#/ui/screenPreloads'
import {Text} from '#/ui/Text'
import {PrivacyAndTerms} from '../PrivacyAndTerms'
import {SignOutLink} from '../SignOutLink'
import {servicesWhile} from '../services'
import {type PasscodeScreen, wasRevoked} from './passcodeScreen'
import {signUp} from './signUp'
import {signUpInputs} from './signUpInputs'

type Answers = SignUpAnswers['customInputFieldsValues']

/** The answers before the user changes them: those that the invitation contains. */
function initialAnswers(questions: SignUpQuestion[], invitation: Invitation = {}): Answers {
  const values = invitation as Record<string, unknown>
  return Object.fromEntries(questions.map(({key}) => [key, typeof values[key] === 'string' ? values[key] : null]))
}

/** The form for joining an app. Users keep the account that they have from another app. */
export function Signup({navigation, route}: ScreenProps<'signup'>) {
  const showDialog = useDialog()
  const {fullName, accountType, userInvitation} = route?.params ?? {}
  const ownEmail = Firebase.getUser()?.email
  const [isSignedIn] = useState(Rex.getLoginStatus() && Boolean(ownEmail))
  const appID = School.getDatabaseAppID()
  const [previousInput] = useState(() => signUpInputs.get(appID))
  const [name, setName] = useState(fullName ?? previousInput?.name ?? '')
  const [year, setYear] = useState(userInvitation?.year ?? previousInput?.year ?? '')
  const [email, setEmail] = useState(userInvitation?.email || ownEmail || previousInput?.email || '')
  // Signed-in users aren't asked for a password, but the form requires one.
  const [password, setPassword] = useState(isSignedIn ? 'PLACEHOLDERPW' : (previousInput?.password ?? ''))
  const [answers, setAnswers] = useState(previousInput?.answers)
  const hasJoined = useRef(false)
  const storeInput = useEffectEvent(() => {
    if (hasJoined.current || isSignedIn) signUpInputs.delete(appID)
    else signUpInputs.set(appID, {name, year, email, password, answers})
  })
  useEffect(() => storeInput, [])
  const [isLoading, setIsLoading] = useState(false)
  const isSubmitting = useRef(false)

  const questions = useRead(() => Database.fetchUserAccountFields(), [])
  const {fields, fieldsArray = []} = questions.value ?? {}
  const currentAnswers = answers ?? initialAnswers(fieldsArray, userInvitation)

  const {names} = Rex.getConfig() ?? {}
  const color = asTextOnWhite(buttonColor())
  const type = accountType?.key ?? Rex.getUserType()

  const showAlert = (title: string) => {
    setIsLoading(false)
    showDialog({title})
  }

  const askForPasscode = (lockedScreen: PasscodeScreen) =>
    showDialog({
      ...(wasRevoked(userInvitation, {Database})
        ? {
            title: 'Your invitation was taken back',
            message: 'If you have the passcode, you can enter it and then sign up: what you typed stays.',
          }
        : {
            title: 'There is a new passcode 🔑',
            message:
              'It was changed while you filled this in. Please enter the new one, and then sign up: what you typed stays.',
          }),
      cancel: {text: 'Cancel'},
      confirm: {
        text: 'Enter passcode',
        // The sign-up form stays open below, with everything that was typed.
        onPress: () =>
          lockedScreen === 'joinLockedApp'
            ? navigation.push(lockedScreen, {isForSignUp: true})
            : navigation.push(lockedScreen, {accountType: {...accountType, key: type}, isForSignUp: true}),
      },
    })

  const submit = async () => {
    Analytics.logEvent('touch_signup_signupButton', {email})
    // `isLoading` doesn't tell whether an attempt is running: an alert during the attempt hides the spinner.
    if (!email || !password || isSubmitting.current) return
    isSubmitting.current = true
    setIsLoading(true)
    for (const screen of ['editUserGroups', 'root']) preloadScreen(screen)
    const {year: _, ...otherAnswers} = currentAnswers
    const person = {isSignedIn, name, email, password, year, answers: otherAnswers, type, invitation: userInvitation}
    try {
      // `servicesWhile` ends the attempt once the user has left this screen.
      const screen = await signUp(person, servicesWhile(navigation.isFocused), showAlert)
      if (screen === 'root' || screen === 'editUserGroups') {
        hasJoined.current = true
        // The next start will open this app.
        Database.saveLastApp(appID).catch(() => {})
        if (screen === 'root') enterHome(navigation)
        else askForGroups(navigation)
      } else {
        setIsLoading(false)
        if (screen) askForPasscode(screen)
      }
    } catch {
      // No error if the attempt ended because the user has left.
      if (navigation.isFocused()) showAlert('Something went wrong while reaching this app. Please try again.')
      else setIsLoading(false)
    }
    isSubmitting.current = false
  }

  return (
    <ScreenContainer backgroundColor="white" buttonColor={color} wait={questions} style={authBody}>
      <SignInForm
        title={isSignedIn ? 'Get started' : 'Create an account'}
        subtitle={`Join ${names?.full ?? ''} as ${withArticle(accountType?.title || accountType?.key || 'user').toLowerCase()}.`}
        buttonText={isSignedIn ? 'Join this app' : 'Sign up'}
        isLoading={isLoading}
        inputFieldOptions={{
          nameFieldIcon: accountType?.icon || 'person',
          name,
          setName,
          year,
          setYear,
          classYearRequired: Boolean(fields?.year && (fields.year.required || type === 'student' || type === 'alum')),
          customFieldsArray: fieldsArray,
          customInputFieldsValues: currentAnswers,
          setCustomInputFieldsValues: setAnswers,
        }}
        email={email}
        setEmail={setEmail}
        password={password}
        setPassword={setPassword}
        userIsAlreadyLoggedIn={isSignedIn}
        showLoggedInMessage={isSignedIn && !fullName}
        userInvitation={userInvitation}
        onEmailAuth={submit}
      />
      <View style={styles.terms}>
        <PrivacyAndTerms message="By joining this app, you agree to our" style={styles.termsText} />
      </View>
      {isSignedIn ? (
        <SignOutLink />
      ) : (
        <FormFooterLink
          style={{marginTop: 25}}
          onPress={() => {
            Analytics.logEvent('touch_signup_alreadyHaveAccountLogIn')
            navigation.push('login', {prefilledEmail: email})
          }}
        >
          Already have an account? <Text style={{fontWeight: 'bold', color}}>Log in</Text>
        </FormFooterLink>
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  terms: {marginTop: 30, padding: 12, borderRadius: 10, backgroundColor: '#f5f5f5'},
  termsText: {fontSize: 12, textAlign: 'center', color: palette.textMuted},
})
