import {type ComponentRef, useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import {isEmail} from '#/core/text'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {Text} from '#/ui/Text'
import type {TextInput} from '#/ui/TextInput'

type Props = {isLoading: boolean; onSubmit: (email: string, password: string) => void}

/** E-mail and password; the button wakes up once both can be right. */
export function SignInForm({isLoading, onSubmit}: Props) {
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const passwordField = useRef<ComponentRef<typeof TextInput>>(null)
  const ready = isEmail(email) && password.length >= 6 && !isLoading
  const submit = () => {
    if (ready) onSubmit(email, password)
  }

  return (
    <>
      <Text style={styles.title}>Log in</Text>
      <Text style={styles.subtitle}>Welcome back again!</Text>
      <InputBox
        placeholder="Email Address"
        icon="email"
        keyboardType="email-address"
        autoCapitalize="none"
        value={email}
        onChangeText={setEmail}
        isInvalid={email !== '' && !isEmail(email)}
        isValid={isEmail(email)}
        returnKeyType="next"
        onSubmitEditing={() => passwordField.current?.focus()}
      />
      <InputBox
        placeholder="Password"
        icon="combokeeper"
        secure
        autoCapitalize="none"
        value={password}
        onChangeText={setPassword}
        inputRef={passwordField}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
      {isLoading ? (
        <ActivityIndicator size="large" color={Glob.get('vantiloColor')} style={[styles.button, styles.spinner]} />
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
  button: {marginTop: 30},
  // As high as the button.
  spinner: {height: 50, marginBottom: 5},
})
