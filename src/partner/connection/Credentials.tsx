import {type ComponentRef, useRef, useState} from 'react'
import {StyleSheet} from 'react-native'
import {outcomeOf} from '#/core/outcomes'
import {isEmail} from '#/core/text'
import {validateEmail} from '#/people/credentials'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import type {TextInput} from '#/ui/TextInput'
import {TitledCard} from '#/ui/TitledCard'
import {useBusy} from '#/ui/useBusy'
import {dataSharingAgreement} from './agreement'

type School = {id: number; name: string}

/**
 * The form in which an admin of the school signs in at Wrenfield, and agrees that both services share the school's
 * data.
 */
export function Credentials({onStatusChange}: {onStatusChange: () => void}) {
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const [hasAgreed, setHasAgreed] = useState(false)
  /** The schools to choose from, if the admin has several. */
  const [schools, setSchools] = useState<School[]>([])
  const passwordField = useRef<ComponentRef<typeof TextInput>>(null)
  const isComplete = isEmail(email) && password !== '' && hasAgreed

  const connectWith = async (schoolID?: number) => {
    Analytics.logEvent('touch_wfIntegration_connect', {email})
    const now = new Date().toISOString()
    const connecting = Database.wfAuthenticate(email, password, dataSharingAgreement, now, schoolID)
    const schoolChoice = (await connecting.catch(() => null))?.schools
    if (schoolChoice) return setSchools(schoolChoice)
    const outcome = await outcomeOf(connecting)
    if (outcome.isDone) {
      Analytics.logEvent('success_wfIntegration_connect', {email})
      return onStatusChange()
    }
    const {message = '', ending} = outcome
    Analytics.logEvent('error_wfIntegration_connect', {email, error: message})
    Util.alert(message, ending === 'refused' ? 'Please check your email and password and try again.' : undefined)
    // If the response was lost, the app may be connected anyway, so the status is read again.
    if (ending === 'unknown') onStatusChange()
  }
  const connect = useBusy(() => connectWith())

  return (
    <>
      <TitledCard title="Connect Your Account">
        <Text style={styles.text}>
          Sign in to your Wrenfield account to automatically link it with Vantilo and unlock all your integration
          benefits.
        </Text>
      </TitledCard>
      <TitledCard title="Wrenfield Credentials">
        <InputBox
          placeholder="Email"
          icon="email"
          keyboardType="email-address"
          returnKeyType="next"
          value={email}
          {...validateEmail(email)}
          onChangeText={text => {
            setEmail(text)
            setSchools([])
          }}
          onSubmitEditing={() => passwordField.current?.focus()}
        />
        <InputBox
          secure
          placeholder="Password"
          // The icon of a lock.
          icon="combokeeper"
          returnKeyType="done"
          value={password}
          onChangeText={setPassword}
          inputRef={passwordField}
          onSubmitEditing={() => {
            if (isComplete) connect.run()
          }}
        />
        {isComplete && schools.length > 0 ? (
          <>
            <SectionHeading>Which school is this app for?</SectionHeading>
            {schools.map(({id, name}) => (
              <Button
                key={id}
                text={name}
                busyText="Connecting..."
                outline
                style={styles.connect}
                onPress={() => connectWith(id)}
              />
            ))}
          </>
        ) : (
          <Button
            text="Connect"
            busyText="Connecting..."
            disabled={!isComplete}
            isBusy={connect.isBusy}
            style={[styles.connect, !isComplete && styles.incomplete]}
            onPress={connect.run}
          />
        )}
        <SectionHeading>Data Sharing Agreement</SectionHeading>
        <Checkbox
          checked={hasAgreed}
          text={dataSharingAgreement}
          onChange={setHasAgreed}
          style={styles.agreement}
          textStyle={styles.agreementText}
        />
      </TitledCard>
    </>
  )
}

const styles = StyleSheet.create({
  text: {fontSize: 16, lineHeight: 23, color: palette.textBody},
  connect: {width: '100%', marginHorizontal: 0, marginTop: 20},
  incomplete: {opacity: 0.7},
  agreement: {alignItems: 'flex-start'},
  agreementText: {fontSize: 12, lineHeight: 17, color: '#5D5D5C'},
})
