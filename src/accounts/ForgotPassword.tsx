import {useState} from 'react'
import {ActivityIndicator, Image, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {useBottomInset} from '#/device/insets'
import {signInFailure} from '#/people/signInFailure'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'
import {Touchable} from '#/ui/Touchable'
import {useAppPictureURL} from '#/ui/useAppPictureURL'
import {useBusy} from '#/ui/useBusy'
import {useScreenView} from '#/ui/useScreenView'
import {build} from '#build/build'
import envelope from '#resources/pictures/envelope.png'

function explain(error: unknown, email: string): [title: string, message?: string] {
  const {code, message} = signInFailure(error)
  switch (code) {
    case 'auth/invalid-email':
      return ['Invalid Email', `It looks like "${email}" is an invalid email.`]
    case 'auth/user-not-found':
      return [
        'No Account Found',
        `It looks like we don’t yet have an account registered for "${email}", which means you should be able to go back and create a new account using that email.`,
      ]
    case 'auth/network-request-failed':
    case 'auth/too-many-requests':
      return ['Uh oh! 😕', message]
    default:
      return [`Error: ${error}`]
  }
}

/** E-mails a link for setting a new password. */
export function ForgotPassword({navigation, route}: ScreenProps<'forgotPassword'>) {
  const [email, setEmail] = useState(route?.params?.prefilledEmail ?? '')
  const [wasSent, setWasSent] = useState(false)
  const logo = useAppPictureURL('logo')
  const paddingBottom = useBottomInset()
  const backgroundColor = Rex.getConfig()?.colors?.background || Glob.get('vantiloColor')
  const color = blackOrWhiteOn(backgroundColor)
  const faint = color === 'white' ? 'rgba(255, 255, 255, 0.5)' : 'rgba(0, 0, 0, 0.5)'

  // Analytics count this as a view of the log-in screen.
  useScreenView('login')

  const send = useBusy(async () => {
    if (!email) return
    Analytics.logEvent('touch_login_passwordResetViaEmail', {email})
    try {
      await Database.sendPasswordResetEmail(email)
      setWasSent(true)
      Util.alert(`Email sent to ${email}`, 'Make sure to check your spam folder too.')
    } catch (error) {
      Util.alert(...explain(error, email))
    }
  })

  return (
    <View style={[styles.screen, {backgroundColor}]}>
      <View style={styles.logo}>
        {logo ? <Image source={{uri: logo}} alt="" resizeMode="contain" style={StyleSheet.absoluteFill} /> : null}
      </View>
      <View style={styles.row}>
        <Image source={envelope} alt="" resizeMode="contain" tintColor={color} style={styles.envelope} />
        <TextInput
          value={email}
          onChangeText={setEmail}
          placeholder="Email"
          accessibilityLabel="Email"
          placeholderTextColor={faint}
          selectionColor={color}
          keyboardType="email-address"
          autoComplete="username"
          autoCorrect={false}
          autoCapitalize="none"
          returnKeyType="send"
          onSubmitEditing={send.run}
          style={[styles.field, {color}]}
        />
      </View>
      <View style={[styles.line, {backgroundColor: faint}]} />
      {send.isBusy ? (
        <ActivityIndicator size="large" color={color} accessibilityLabel="Loading" style={styles.button} />
      ) : (
        <Button
          text="Email me"
          disabled={!email}
          color={color}
          onPress={send.run}
          style={styles.button}
          textStyle={[styles.buttonText, {color: backgroundColor}]}
        />
      )}
      <Text style={[styles.hint, {color}]}>
        {wasSent
          ? "Didn't receive an email?\nWait a couple minutes, check your spam folder, and then text us:"
          : "We'll email you a link to reset your password."}
      </Text>
      {wasSent ? (
        <Button
          type="sms"
          text="Text us"
          options={{
            smsRecipient: build.supportPhoneNumber,
            smsContent: `Hi app team! Could you please send me a reset-password email? My email address is "${email}". Thanks!`,
          }}
          color="rgba(0,0,0,0.3)"
        />
      ) : null}
      <Touchable style={[styles.back, {paddingBottom}]} onPress={navigation.goBack}>
        <Text style={{color, fontSize: 0.024 * height}}>All done here?</Text>
        <Text style={{color, fontSize: 0.027 * height, fontWeight: 'bold'}}>Back to Log in!</Text>
      </Touchable>
    </View>
  )
}

const {width, height} = Glob.get('dimensions')
const logoSize = Glob.deviceHasTabletDimensions() ? 0.2 * height : 0.4 * width
const fieldWidth = 0.719 * width

const styles = StyleSheet.create({
  screen: {flex: 1, alignItems: 'center'},
  logo: {width: logoSize, height: logoSize, marginTop: 0.2 * height},
  row: {flexDirection: 'row', alignItems: 'center', marginTop: 0.03 * height},
  envelope: {width: 24, height: 24, marginRight: 8},
  field: {width: fieldWidth - 32, height: 0.059 * height, fontSize: 16},
  line: {width: fieldWidth, height: 1},
  button: {
    width: fieldWidth,
    height: 0.063 * height,
    minHeight: 0,
    marginTop: 0.022 * height,
    borderRadius: 0.075 * height,
  },
  buttonText: {fontSize: 0.035 * height, lineHeight: 0.045 * height},
  hint: {fontSize: 18, textAlign: 'center', margin: 15},
  back: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: 0.12 * height,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
