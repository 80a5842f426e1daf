import {type ComponentRef, useRef} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import type {Invitation} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {buttonColor} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {useAccentColor} from '#/ui/background'
import {InputBox} from '#/ui/InputBox'
import {asTextOnWhite} from '#/ui/readable'
import type {TextInput} from '#/ui/TextInput'
import {TouchableLink} from '#/ui/TouchableLink'
import {useNavigation} from '#/ui/useNavigation'
import {AccountNote} from './AccountNote'
import {AuthScreenHeader, type AuthScreenHeaderProps} from './AuthScreenHeader'
import {isComplete, validateEmail, validatePassword} from './credentials'
import {type InputFieldOptions, SignUpFields} from './SignUpFields'

type Props = AuthScreenHeaderProps & {
  buttonText?: string
  email: string
  setEmail: (email: string) => void
  password: string
  setPassword: (password: string) => void
  /** If set, the form also asks for the name and the app's own questions. */
  inputFieldOptions?: InputFieldOptions
  isLoading?: boolean
  /** Called only if the form is complete and no request is pending. */
  onEmailAuth: () => void
  showForgotPassword?: boolean
  /** A web page for resetting the password, instead of the built-in screen. */
  forgotPasswordLink?: string
  showLoggedInMessage?: boolean
  /** The invitation that the user signs up with. Its e-mail address can't be changed. */
  userInvitation?: Invitation
  /** Hides the fields for e-mail and password. The caller still has to pass valid texts for both. */
  userIsAlreadyLoggedIn?: boolean
}

type Field = ComponentRef<typeof TextInput>

const {height} = Glob.get('dimensions')

/** The form for logging in and signing up. The caller keeps the input and sends the request. */
export function SignInForm({
  buttonText = 'Log in',
  email,
  setEmail,
  password,
  setPassword,
  inputFieldOptions,
  isLoading = false,
  onEmailAuth,
  showForgotPassword,
  forgotPasswordLink,
  showLoggedInMessage,
  userInvitation,
  userIsAlreadyLoggedIn,
  ...header
}: Props) {
  const navigation = useNavigation()
  const emailField = useRef<Field>(null)
  const passwordField = useRef<Field>(null)
  const isReady = isComplete(email, password, inputFieldOptions) && !isLoading
  const color = buttonColor()
  const accent = useAccentColor(color)

  const resetPassword = () => {
    Analytics.logEvent('touch_auth_forgotPassword')
    if (forgotPasswordLink) navigation.push('webNav', {title: 'Reset Password', url: forgotPasswordLink})
    else navigation.push('forgotPassword', {prefilledEmail: email})
  }

  return (
    <>
      <AuthScreenHeader {...header} />
      {inputFieldOptions ? <SignUpFields {...inputFieldOptions} onLeave={() => emailField.current?.focus()} /> : null}

      {userIsAlreadyLoggedIn ? null : (
        <>
          <InputBox
            placeholder="Email Address"
            icon="email"
            keyboardType="email-address"
            value={userInvitation?.email ? `${userInvitation.email} (from invitation)` : email}
            editable={!userInvitation?.email}
            onChangeText={setEmail}
            {...validateEmail(email)}
            inputRef={emailField}
            returnKeyType="next"
            onSubmitEditing={() => passwordField.current?.focus()}
          />
          <InputBox
            placeholder="Password"
            // The icon of a lock.
            icon="combokeeper"
            secure
            isNewPassword={inputFieldOptions !== undefined}
            value={password}
            onChangeText={setPassword}
            {...validatePassword(password)}
            inputRef={passwordField}
            returnKeyType="go"
            onSubmitEditing={() => {
              if (isReady) onEmailAuth()
            }}
          />
          {showForgotPassword ? (
            <TouchableLink
              type="button"
              text="Forgot password?"
              textStyle={styles.forgotPassword}
              onPress={resetPassword}
            />
          ) : null}
        </>
      )}

      {showLoggedInMessage ? (
        <AccountNote account={`"${Firebase.getUser()?.email}" account`} style={styles.account} />
      ) : null}

      {isLoading ? (
        <ActivityIndicator size="large" color={accent} accessibilityLabel="Loading" style={styles.spinner} />
      ) : (
        <Button
          text={buttonText}
          color={color}
          isIncomplete={!isReady}
          onPress={onEmailAuth}
          style={styles.button}
          textStyle={{fontWeight: 'bold'}}
        />
      )}
    </>
  )
}

const styles = StyleSheet.create({
  forgotPassword: {alignSelf: 'flex-end', paddingVertical: 10, color: asTextOnWhite('#868686')},
  account: {marginTop: 0.04 * height},
  button: {marginTop: 0.08 * height},
  // The same height as the button, which this replaces.
  spinner: {height: 50, marginTop: 0.08 * height, marginBottom: 5},
})
