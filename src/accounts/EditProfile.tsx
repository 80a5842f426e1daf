import {useState} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {isEmail} from '#/core/text'
import {alertIfRemoved} from '#/people/alertIfRemoved'
import {fetchOfferedTypes} from '#/people/offeredTypes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {InputBox} from '#/ui/InputBox'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {saveOrKeep} from '#/ui/save'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {GoogleNote} from './GoogleNote'
import {useGoogleSignIn} from './useGoogleSignIn'
import {useNewAccountType} from './useNewAccountType'

const textIn = (record: object, key: string) => {
  const value: unknown = Reflect.get(record, key)
  return value === undefined || value === null ? null : String(value)
}

/** The name is shown in posts and chats, and the e-mail address is used for signing in. */
function whatIsMissing(profile: Member, changed: string[]) {
  if (!fullName(profile)) return 'Please enter your name'
  const email = profile.email?.trim() ?? ''
  return changed.includes('email') && !isEmail(email) ? `"${email}" isn't an email address` : null
}

/** The member's name, e-mail address, answers to the app's questions, and account type. */
export function EditProfile({route}: ScreenProps<'editProfile'>) {
  const member = useRead(() => Database.fetchAllUserData(), [])
  const questions = useRead(async () => (await Database.fetchUserAccountFields()).fieldsArray, [])
  const types = useRead(fetchOfferedTypes, [])
  const hasGoogle = useGoogleSignIn(member.value?.email)
  const showDialog = useDialog()

  const [typed, setTyped] = useState<Record<string, string>>({})
  const [isSaving, setIsSaving] = useState(false)
  const stored = member.value ?? {}
  const profile = {...stored, ...typed}
  // Only changed fields are stored: others may have been changed on another device.
  const changed = Object.keys(typed).filter(key => typed[key] !== (textIn(stored, key) ?? ''))
  useAskBeforeLeaving(changed.length > 0 && !isSaving)

  const change = (key: string, value: string) => setTyped(others => ({...others, [key]: value}))
  const type = textIn(profile, 'type')
  const newType = useNewAccountType({
    types: types.value,
    stored: textIn(stored, 'type'),
    type,
    onHomeChanged: route?.params?.checkRefresh,
  })

  const store = async () => {
    const [firstName, lastName, email] = ['firstName', 'lastName', 'email'].map(
      key => textIn(profile, key)?.trim() ?? '',
    )
    const answers = Object.fromEntries((questions.value ?? []).map(({key}) => [key, textIn(profile, key)]))
    const properties = {first_name: firstName, last_name: lastName, email, ...answers}
    const fields: Record<string, unknown> = {...answers, firstName, lastName, type, email}
    Analytics.setUserProperties(properties)
    Analytics.logEvent('touch_editProfile_saveChanges', properties)

    const saving = saveOrKeep(Database.writeUserData(Object.fromEntries(changed.map(key => [key, fields[key]]))))
    newType.offerItsHome(saving)
    const ending = await saving
    if (!ending) return showDialog(null)
    const show = (changes: object) => member.setValue(now => ({...now, ...changes}))
    if (ending === 'kept') return show(typed)
    if (changed.includes('email') && Firebase.getUser()?.email?.toLowerCase() !== email?.toLowerCase()) {
      // An alert has said that only the e-mail address wasn't changed. The field shows the stored one again.
      const {email: _, ...others} = typed
      show(others)
      return setTyped(others)
    }
    show(typed)
    if (!newType.isNew) showDialog({title: 'Account details updated 👍'})
  }

  const submit = async () => {
    const missing = whatIsMissing(profile, changed)
    if (missing) return showDialog({title: missing})
    setIsSaving(true)
    // Saving would make a removed member join again.
    if (stored.email && (await alertIfRemoved())) return
    if (await newType.unlock()) await store()
    setIsSaving(false)
  }

  const field = (
    key: string,
    header?: string,
    more?: {maxLength?: number; keyboardType?: 'numeric' | 'email-address'},
  ) => (
    <InputBox
      key={key}
      openStyle
      header={header}
      value={textIn(profile, key)}
      onChangeText={text => change(key, text)}
      {...more}
    />
  )

  return (
    <ScreenContainer title="Edit Profile" wait={[member, questions, types]} style={styles.body}>
      {hasGoogle ? <GoogleNote email={member.value?.email ?? ''} /> : null}
      {field('firstName', 'First Name', {maxLength: 20})}
      {field('lastName', 'Last Name')}
      {hasGoogle ? null : field('email', 'Email', {maxLength: 254, keyboardType: 'email-address'})}
      {questions.value?.map(({key, title}) =>
        field(key, title, key === 'year' ? {maxLength: 4, keyboardType: 'numeric'} : {}),
      )}
      <Dropdown
        header="Account Type"
        flexibleWidth
        items={types.value?.map(({key, title}) => ({value: key, text: title ?? key}))}
        value={type}
        onSelect={key => change('type', key)}
      />
      {newType.passcodeField}
      {isSaving ? (
        <ActivityIndicator size="large" color="gray" accessibilityLabel="Saving" style={styles.below} />
      ) : (
        <Button text="Save Changes" onPress={submit} style={styles.below} />
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  // The first field has its own margin.
  body: {paddingTop: 6},
  below: {marginTop: 40},
})
