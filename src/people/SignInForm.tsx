import {useState} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import {isEmail} from '#/core/text'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'

type Props = {
  title?: string
  subtitle?: string
  isLoading: boolean
  onSubmit: (email: string, password: string) => void
}

/** E-mail and password; the button wakes up once both can be right. */
export function SignInForm({title = 'Log in', subtitle = 'Welcome back again!', isLoading, onSubmit}: Props) {
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const ready = isEmail(email) && password.length >= 6 && !isLoading
  const submit = () => {
    if (ready) onSubmit(email, password)
  }

  return (
    <>
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.subtitle}>{subtitle}</Text>
      <TextInput
        style={styles.input}
        placeholder="Email Address"
        placeholderTextColor="#C7C7CD"
        accessibilityLabel="Email Address"
        keyboardType="email-address"
        autoCapitalize="none"
        autoComplete="email"
        value={email}
        onChangeText={setEmail}
        returnKeyType="next"
      />
      <TextInput
        style={styles.input}
        placeholder="Password"
        placeholderTextColor="#C7C7CD"
        accessibilityLabel="Password"
        secureTextEntry
        autoCapitalize="none"
        autoComplete="current-password"
        value={password}
        onChangeText={setPassword}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
      {isLoading ? (
        <ActivityIndicator size="large" style={styles.button} />
      ) : (
        <Button
          text="Log in"
          color={Glob.get('vantiloColor')}
          disabled={!ready}
          onPress={submit}
          style={[styles.button, {opacity: ready ? 1 : 0.3}]}
          textStyle={{fontWeight: 'bold'}}
        />
      )}
    </>
  )
}

const styles = StyleSheet.create({
  title: {fontSize: 24, fontWeight: '700'},
  subtitle: {fontSize: 15, marginTop: 4, marginBottom: 20},
  input: {borderWidth: 1, borderColor: '#E4E4E4', borderRadius: 6, padding: 14, fontSize: 16, marginBottom: 12},
  button: {marginTop: 30},
})
